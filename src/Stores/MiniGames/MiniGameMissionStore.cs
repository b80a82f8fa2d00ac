using Shared.Utility;

namespace Ostra.Stores;

public sealed record InitializeMiniGameMissionAction(MissionCategory Tab);

public sealed record SaveMiniGameMissionTabAction(MissionCategory Tab);
public sealed record MarkMiniGameMissionShownAction(MissionItemDto Mission);
public sealed record TrackMiniGameMissionEventAction(MissionProgressEvent Event);

/// <summary>Marks a mission's reward as received.</summary>
/// <param name="IsAll">Only decides whether the receipt is logged, despite the name.</param>
public sealed record ReceiveMiniGameMissionRewardAction(MissionItemDto Mission, bool IsAll);

public enum MiniGameUnavailableReason { Unknown = 0, NonTargetBaseData = 1, Maintenance = 2 }

/// <summary>The missions of one mini-game, for their screen and for the game that advances them.</summary>
public sealed class MiniGameMissionStore : LazySingleton<MiniGameMissionStore>, IStore
{
    readonly MissionRewardReceiver _rewardReceiver = new(RewardOf);
    readonly ReactiveProperty<int> _dailyClaimableCount = new(), _mainClaimableCount = new();

    public int MiniGameId { get; private set; }
    public MiniGameBaseEntity? Master { get; private set; }
    public List<MissionItemDto> DailyMissions { get; private set; } = [];
    public List<MissionItemDto> MainMissions { get; private set; } = [];
    public ReadOnlyReactiveProperty<int> DailyClaimableCount => _dailyClaimableCount;
    public ReadOnlyReactiveProperty<int> MainClaimableCount => _mainClaimableCount;
    public int TotalClaimableCount => _dailyClaimableCount.Value + _mainClaimableCount.Value;
    public Signal<MiniGameMissionSummaryDto> HeaderShown { get; } = new();
    public Signal<MiniGameUnavailableReason> Unavailable { get; } = new();
    public Signal<MissionCategory> MissionListChanged { get; } = new();

    /// <summary>The scene from which the missions' screen was opened.</summary>
    public string SourceSceneName { get; set; } = "";

    public void Initialize(int miniGameId)
    {
        MiniGameId = miniGameId;
        Master = MiniGameMasterAPI.GetMiniGameEntity(miniGameId);
        if (Master is null) return;
        MiniGameMissionBuilder.PrepareMainMissions();
        MiniGameMissionBuilder.PrepareDailyMissions();
        Reload();
    }

    /// <summary>Prepares the missions' own screen. If the mini-game doesn't exist, the player goes back.</summary>
    public void Open(int miniGameId)
    {
        Initialize(miniGameId);
        if (Master is null) SceneNavigator.GoBack(new MiniGameTopSceneContext());
    }

    public void Reload()
    {
        if (Master is null) return;
        var game = (MiniGameType)Master.MiniGameType;
        DailyMissions = MiniGameMissionBuilder.BuildMissionList(MissionCategory.Daily, game, Master.PatternId);
        MainMissions = MiniGameMissionBuilder.BuildMissionList(MissionCategory.Main, game, Master.MainMissionGroupId);
        Count();
    }

    void IStore.Recount() => Reload();

    void Count()
    {
        _dailyClaimableCount.Value = DailyMissions.Count(mission => mission.IsClaimable);
        _mainClaimableCount.Value = MainMissions.Count(mission => mission.IsClaimable);
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<InitializeMiniGameMissionAction>(OnOpenTab);
        bus.Register<MarkMiniGameMissionShownAction>(OnShown);
        // No screen publishes these actions at present.
        bus.Register<SaveMiniGameMissionTabAction>(action => MiniGameMissionAPI.SaveMissions(action.Tab));
        bus.Register<TrackMiniGameMissionEventAction>(OnTrack);
        bus.Register<ReceiveMiniGameMissionRewardAction>(OnReceive);
    }

    void OnOpenTab(InitializeMiniGameMissionAction action)
    {
        if (Master is not { IsMaintenance: false })
        {
            Unavailable.Publish(Master is null ? MiniGameUnavailableReason.NonTargetBaseData : MiniGameUnavailableReason.Maintenance);
            return;
        }
        var type = (MiniGameType)Master.MiniGameType;
        var row = MiniGameAPI.Find(Master.MiniGameId, (MiniGameType)Master.MiniGameType);
        HeaderShown.Publish(new(type, MiniGameId, row?.BestScore ?? 0, (row?.CurrentStageNumber ?? 0) - 1, Master.Title,
            Master.MissionHeaderImageName, action.Tab));
    }

    void OnTrack(TrackMiniGameMissionEventAction action) =>
        MiniGameMissionAPI.AddProgressByKey(action.Event.Key, action.Event.Subject, action.Event.Count);

    List<MissionItemDto> ListOf(MissionCategory category) =>
        category switch { MissionCategory.Main => MainMissions, MissionCategory.Daily => DailyMissions, _ => [] };

    static void Replace(List<MissionItemDto> lines, Predicate<MissionItemDto> which, Func<MissionItemDto, MissionItemDto> change)
    {
        var place = lines.FindIndex(which);
        if (place >= 0) lines[place] = change(lines[place]);
    }

    void OnShown(MarkMiniGameMissionShownAction action)
    {
        var id = action.Mission.MissionDetailId;
        var category = action.Mission.Category;
        if (ListOf(category).Find(line => line.MissionDetailId == id) is not { IsNew: true }) return;
        Replace(ListOf(category), line => line.MissionDetailId == id, line => line with { IsNew = false });
        if (category == MissionCategory.Main) MiniGameMissionAPI.SetMainNew(id, false);
        else MiniGameMissionAPI.SetDailyNew(id, false);
    }

    /// <summary>Receives the rewards of the finished ones among these missions.</summary>
    /// <param name="missions">Returns the missions. Called again after their rewards were received, as these can unlock further missions.</param>
    public Task<ReceivedMissionRewards> ReceiveAsync(Func<IEnumerable<MissionItemDto>> missions) =>
        _rewardReceiver.ReceiveAsync(missions, mission => OnReceive(new(mission, IsAll: true)));

    static RewardEntry RewardOf(MissionItemDto mission)
    {
        var route = mission.Category == MissionCategory.Main ? RewardRoute.MiniGameMissionMainReward : RewardRoute.MiniGameMissionDailyReward;
        return RewardEntryFactory.Create(mission.ItemDto, new(route, [(int)mission.Category, mission.MissionDetailId]), mission.ValidateId,
            item => RequestCounter.Name(RewardKeyFactory.ForMiniGameMissionReward(mission.Category, mission.MissionDetailId, item),
                DateAPI.Get()!.LastUpdateMiniGameDailyMissionTime));
    }

    void OnReceive(ReceiveMiniGameMissionRewardAction action)
    {
        var id = action.Mission.MissionDetailId;
        var category = action.Mission.Category;
        var now = TimeUtility.FormatDate(TimeUtility.NowSeconds);
        if (category == MissionCategory.Main) MiniGameMissionAPI.SetMainReceived(id, true, now, action.IsAll);
        if (category == MissionCategory.Daily) MiniGameMissionAPI.SetDailyReceived(id, true, now, action.IsAll);
        // Save now, so that the player can't receive the reward again after leaving.
        MiniGameMissionAPI.SaveMissions(category);
        Replace(ListOf(category), line => line.MissionDetailId == id, line => line with { IsReceived = true });
        Replace(ListOf(category), line => line.UnlockMissionDetailId == id, line => line with { IsActive = true });
        Count();
        MissionListChanged.Publish(category);
    }
}
