using Ostra.Data;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The town run that the player takes part in. This file: which one it is, and the player's points.</summary>
public sealed partial class MarathonEventModel : LazySingleton<MarathonEventModel>
{
    readonly ReactiveProperty<long> _eventPoint = new();

    public PlayerMarathonRecord? CurrentPlayerMarathon { get; private set; }
    /// <summary>0 while the player takes part in none.</summary>
    public int CurrentMarathonId => CurrentPlayerMarathon?.MarathonId ?? 0;
    public ReadOnlyReactiveProperty<long> EventPoint => _eventPoint;
    /// <summary>It is run once more, without rankings.</summary>
    public bool IsRevival { get; private set; }
    public bool CanReceiveRankingReward { get; private set; }
    public int MovieRewardCharacterId { get; private set; }
    public int MovieRewardPieceColor { get; private set; }
    public Signal<MarathonEventResultDto> StageResultReady { get; } = new();

    /// <summary>With the one that is on now.</summary>
    public void Initialize()
    {
        if (MarathonMasterAPI.GetOpenMarathonEntities().FirstOrDefault(row => !row.IsRevival) is { } open) Initialize(open.MarathonId);
    }

    public void Initialize(int marathonId)
    {
        if (MarathonMasterAPI.GetMarathonEntity(marathonId) is not { } marathon) return;
        (IsRevival, CanReceiveRankingReward) = (marathon.IsRevival, marathon.CanReceiveRankingReward);
        MovieRewardCharacterId = marathon.MovieRewardChara != 0 ? marathon.MovieRewardChara : BoxGachaAPI.GetMainPrizeCharacterId(marathon.BoxGachaId);
        MovieRewardPieceColor = CharacterMasterAPI.GetCharacterBattleEntity(MovieRewardCharacterId)?.PieceColor ?? 0;
        MarathonAPI.GetOrCreate(marathonId);
        RefreshPlayerMarathon(marathonId);
    }

    public void RegisterActions()
    {
        var bus = EventBus.Instance;
        bus.RegisterAsync<MarathonApplyStageResultAction>(HandleStageResultAsync);
        bus.Register<MarathonAddEventPointAction>(OnAddPoints);
        bus.Register<MarathonCountMovieRewardAction>(OnMovieWatched);
    }

    public void RefreshPlayerMarathon(int marathonId)
    {
        CurrentPlayerMarathon = MarathonAPI.Find(marathonId);
        _eventPoint.Value = CurrentPlayerMarathon?.MarathonPoint ?? 0;
    }

    void OnAddPoints(MarathonAddEventPointAction action)
    {
        if (CurrentPlayerMarathon is null) return;
        var (id, points, route) = action;
        MarathonAPI.AddPoints(id, points);
        RefreshPlayerMarathon(id);
        ActionLog.Send(ActionLogType.AcquireEventPoint, FormattableString.Invariant($"{id},{points},{_eventPoint.Value},{route.Type},{route.SuffixText}"));
    }
}
