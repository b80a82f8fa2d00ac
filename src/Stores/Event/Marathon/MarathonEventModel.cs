using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The town run that the player takes part in.</summary>
public sealed class MarathonEventModel : LazySingleton<MarathonEventModel>
{
    public PlayerMarathonRecord? CurrentPlayerMarathon { get; private set; }
    /// <summary>0 while the player takes part in none.</summary>
    public int CurrentMarathonId => CurrentPlayerMarathon?.MarathonId ?? 0;
    /// <summary>It is run once more, without rankings.</summary>
    public bool IsRevival { get; private set; }
    public bool CanReceiveRankingReward { get; private set; }
    public int MovieRewardCharacterId { get; private set; }
    public int MovieRewardPieceColor { get; private set; }

    /// <summary>With the one that is on now.</summary>
    public void Initialize()
    {
        if (MarathonMasterAPI.GetOpenMarathonEntities().FirstOrDefault(row => !row.IsRevival) is { } open) Initialize(open.MarathonId);
    }

    public void Initialize(int marathonId)
    {
        if (MarathonMasterAPI.GetMarathonEntity(marathonId) is not { } marathon) return;
        IsRevival = marathon.IsRevival;
        CanReceiveRankingReward = marathon.CanReceiveRankingReward;
        MovieRewardCharacterId = marathon.MovieRewardChara != 0 ? marathon.MovieRewardChara
            : BoxGachaAPI.GetMainPrizeCharacterId(marathon.BoxGachaId);
        MovieRewardPieceColor = CharacterMasterAPI.GetCharacterBattleEntity(MovieRewardCharacterId)?.PieceColor ?? 0;
        CurrentPlayerMarathon = MarathonAPI.GetOrCreate(marathonId);
    }
}
