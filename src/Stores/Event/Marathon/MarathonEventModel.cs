using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The marathon that the player takes part in. Players know it as the Town Run.</summary>
public sealed class MarathonEventModel : LazySingleton<MarathonEventModel>
{
    public PlayerMarathonRecord? CurrentPlayerMarathon { get; private set; }
    /// <summary>0 while the player takes part in none.</summary>
    public int CurrentMarathonId => CurrentPlayerMarathon?.MarathonId ?? 0;
    /// <summary>Whether this is a rerun, which has no rankings.</summary>
    public bool IsRevival { get; private set; }
    public bool CanReceiveRankingReward { get; private set; }
    public int MovieRewardCharacterId { get; private set; }
    public int MovieRewardPieceColor { get; private set; }

    /// <summary>Loads the event that is running now, unless it is a rerun.</summary>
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
