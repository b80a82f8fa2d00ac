using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The lists of missions, the number of rewards to collect, and all actions that advance missions.</summary>
public sealed partial class MissionStore : LazySingleton<MissionStore>, IRefreshedStore
{
    /// <summary>Two days, less a second. After a longer pause, the player's login streak begins again.</summary>
    const long LongestPauseSeconds = 172799;

    static readonly string[] CharacterLevels =
        [MissionKeys.CharacterLevel, MissionKeys.CharacterLlimitBreak, MissionKeys.CharacterSkillLevel, MissionKeys.CharacterAwakening];
    static readonly string[] CardLevels = [MissionKeys.SupportCardLevel, MissionKeys.SupportCardLlimitBreak];

    readonly ReactiveProperty<int> _dailyReceivableCount = new(), _mainReceivableCount = new();
    readonly ReactiveProperty<IReadOnlyDictionary<int, int>> _limitedReceivableCounts = new(new Dictionary<int, int>());
    readonly ReactiveProperty<bool> _hasLimitedMissions = new();
    readonly Dictionary<MissionCategory, List<MissionItemDto>> _missions = Enum.GetValues<MissionCategory>()
        .ToDictionary(category => category, _ => new List<MissionItemDto>());

    bool _isCountScheduled;

    public IReadOnlyList<MissionItemDto> DailyMissions => _missions[MissionCategory.Daily];
    public IReadOnlyList<MissionItemDto> MainMissions => _missions[MissionCategory.Main];
    public IReadOnlyList<MissionItemDto> LimitedMissions => _missions[MissionCategory.Limited];

    /// <summary>The campaign missions that were complete when the screen was opened, except those for fuel and some tickets.</summary>
    public IReadOnlyList<MissionItemDto> CompletedLimitedMissions { get; private set; } = [];
    public IReadOnlyList<LimitedMissionGroupDto> LimitedMissionHeaders { get; private set; } = [];
    public ReadOnlyReactiveProperty<int> DailyReceivableCount => _dailyReceivableCount;
    public ReadOnlyReactiveProperty<int> MainReceivableCount => _mainReceivableCount;

    /// <summary>The number of rewards to collect, by campaign.</summary>
    public ReadOnlyReactiveProperty<IReadOnlyDictionary<int, int>> LimitedReceivableCounts => _limitedReceivableCounts;
    public ReadOnlyReactiveProperty<bool> HasLimitedMissions => _hasLimitedMissions;
    public Signal<(MissionCategory Category, int LimitedMissionId)> MissionListChanged { get; } = new();
    public Signal<Unit> CompletedMissionsShown { get; } = new();
    public int TotalReceivableCount =>
        _dailyReceivableCount.Value + _mainReceivableCount.Value + _limitedReceivableCounts.Value.Values.Sum();
    public Observable<int> TotalReceivable =>
        _dailyReceivableCount.CombineLatest(_mainReceivableCount, _limitedReceivableCounts, (_, _, _) => TotalReceivableCount);

    /// <summary>The scene from which the missions were opened.</summary>
    public string SceneText { get; set; } = "";

    /// <summary>
    /// Assigns new missions and counts the login if a day has begun, and then builds the lists.
    /// If the master data has no missions for the new day, neither counts the login nor builds the lists.
    /// </summary>
    public void Initialize()
    {
        PlayerMissionAPI.SyncMainMissions(MissionAPI.GetAvailableMainMissionEntities(), MissionAPI.GetMainMissionDetailEntities());
        foreach (var campaign in MissionAPI.GetAvailableLimitedMissionEntities())
        {
            var patterns = IdLists.Parse(campaign.PatternIds);
            PlayerMissionAPI.SyncLimitedMissions(campaign.LimitedMissionId, MissionAPI.GetLimitedMissionPatternEntities(patterns),
                MissionAPI.GetLimitedMissionDetailEntities(patterns));
        }
        if (DateAPI.IsDailyMissionDue() && !BeginDay()) return;

        // Missions that are added later start with what the player has already reached.
        PlayerMissionAPI.RaiseProgressTo(MissionKeys.PlayerLevel, StatusAPI.GetLevel());
        PlayerMissionAPI.RaiseProgressTo(MissionKeys.Friend, AccountAPI.GetFriendCount());
        var laps = MapLapAPI.CountAllClearStoriesShown(CountryType.Japan);
        if (PlayerMissionAPI.FindMainMissionByKey(MissionKeys.ClearAllStage) is { } all && all.Progress < laps)
            PlayerMissionAPI.SetProgressByKey(MissionKeys.ClearAllStage, laps);
        Refresh();
    }

    /// <summary>Prepares the missions' own screen.</summary>
    public void Open(MissionCategory category, int limitedMissionId)
    {
        CompletedLimitedMissions = FindCompletedLimitedMissions();
        if (!CompletedLimitedMissions.Any(mission => mission.IsClaimable)) PlayerMissionAPI.RetireEndedLimitedMissions();
        Initialize();
        MissionListChanged.Publish((category, limitedMissionId));
    }

    static List<MissionItemDto> FindCompletedLimitedMissions()
    {
        var open = PlayerMissionAPI.OpenCampaigns();
        return [.. MissionLists.Limited(row => row.Progress >= row.ProgressMax).Where(mission => mission.ItemDto.Type switch
        {
            // These are of no use when the event is over.
            ItemType.ChallengeTicket or ItemType.Gasoline => false,
            // While the campaign is open, these are collected from its list.
            ItemType.GachaTicket => !open.Contains(mission.LimitedMissionId),
            _ => true,
        })];
    }

    static bool BeginDay()
    {
        if (!PlayerMissionAPI.AddDailyMissions(MissionAPI.GetCurrentDailyMissionEntities(),
            MissionAPI.GetCurrentDailyMissionDetailEntities())) return false;
        RecordStore.Instance.InTransaction(() =>
        {
            var elapsed = DateAPI.StampDailyMissionUpdate();
            PlayerMissionAPI.AddProgressByKey(MissionKeys.AllLoginCount);
            PlayerMissionAPI.AddProgressByKey(MissionKeys.SyncAllLoginCount);
            if (elapsed > LongestPauseSeconds) PlayerMissionAPI.SetProgressByKey(MissionKeys.ContinueLoginCount, 1);
            else PlayerMissionAPI.AddProgressByKey(MissionKeys.ContinueLoginCount);
            StatusAPI.IncrementLoginCount();
        });
        return true;
    }

    public void Refresh()
    {
        foreach (var category in Enum.GetValues<MissionCategory>()) List(category);
        Count();
        _hasLimitedMissions.Value = LimitedMissions.Count > 0;
    }

    void IStore.Recount() => Refresh();

    void List(MissionCategory category) => _missions[category] = category switch
    {
        MissionCategory.Daily => MissionLists.Daily(),
        MissionCategory.Main => MissionLists.Main(),
        _ => ListOpenCampaigns(),
    };

    /// <summary>
    /// Lists the missions of open campaigns. Ended campaigns don't count for the badge: their rewards are received when the missions' screen is opened.
    /// </summary>
    static List<MissionItemDto> ListOpenCampaigns()
    {
        var open = PlayerMissionAPI.OpenCampaigns();
        return MissionLists.Limited(row => open.Contains(row.LimitedMissionId));
    }

    void Count()
    {
        _dailyReceivableCount.Value = DailyMissions.Count(mission => mission.IsClaimable);
        _mainReceivableCount.Value = MainMissions.Count(mission => mission.IsClaimable);
        _limitedReceivableCounts.Value = LimitedMissions.Where(mission => mission.IsClaimable).CountBy(mission => mission.LimitedMissionId)
            .ToDictionary();
        LimitedMissionHeaders = [.. MissionLists.Headers(campaign => _limitedReceivableCounts.Value.GetValueOrDefault(campaign))];
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<MissionDoneMessage>(OnDone);
        bus.Register<MarkMissionSeenAction>(OnSeen);
        bus.Register<CountMissionActionAction>(OnCountAction);
        bus.Register<ShowCompletedMissionsAction>(OnShowCompleted);
        // No screen publishes these actions at present.
        bus.Register<AddMissionProgressAction>(OnAdd);
        bus.Register<AddMissionProgressExAction>(OnLevelUp);
        bus.Register<AddMissionProgressEx2Action>(OnOwnLevelUp);
        bus.Register<RaiseMissionProgressAction>(OnRaise);
        bus.Register<ReceiveMissionAction>(OnReceive);
        bus.Register<RecordLimitedMissionReceiptAction>(OnRecordReceipt);
        bus.Register<SaveMissionsAction>(action => PlayerMissionAPI.SaveMissions(action.Category));
    }

    /// <summary>
    /// Refreshes the lists in the next frame: only once for all missions that were completed, and after the change that completed them has been saved.
    /// </summary>
    void OnDone(MissionDoneMessage message)
    {
        if (_isCountScheduled) return;
        _isCountScheduled = true;
        Observable.NextFrame().Subscribe(_ =>
        {
            _isCountScheduled = false;
            Refresh();
        });
    }

    void OnAdd(AddMissionProgressAction action) =>
        PlayerMissionAPI.AddProgressByKey(action.Event.Key, action.Event.Subject, action.Event.Count);
    void OnRaise(RaiseMissionProgressAction action) =>
        PlayerMissionAPI.SetProgressByKey(action.Event.Key, action.Event.Count, action.Event.Subject);

    void OnLevelUp(AddMissionProgressExAction action)
    {
        var risen = action.Event;
        if (CharacterLevels.Contains(risen.Key) || CardLevels.Contains(risen.Key))
            PlayerMissionAPI.AddUpgradeProgress(risen.Key, risen.Subject, risen.ReachedLevel, risen.CurrentLevel);
    }

    void OnOwnLevelUp(AddMissionProgressEx2Action action)
    {
        var risen = action.Event;
        if (CharacterLevels.Contains(risen.Key))
            PlayerMissionAPI.AddSpecificUpgradeProgress(risen.Key, risen.Subject, risen.ReachedLevel, risen.CurrentLevel);
    }

    void OnShowCompleted(ShowCompletedMissionsAction action)
    {
        if (CompletedLimitedMissions.Any(mission => mission.IsClaimable)) CompletedMissionsShown.Publish();
    }

    void OnSeen(MarkMissionSeenAction action)
    {
        var id = action.Mission.MissionDetailId;
        switch (action.Mission.Category)
        {
            case MissionCategory.Daily: PlayerMissionAPI.SetDailyNew(id, false); break;
            case MissionCategory.Main: PlayerMissionAPI.SetMainNew(id, false); break;
            case MissionCategory.Limited: PlayerMissionAPI.SetLimitedNew(action.Mission.LimitedMissionId, id, false); break;
        }
        Replace(action.Mission, line => line with { IsNew = false });
    }

    void OnCountAction(CountMissionActionAction action)
    {
        var mission = action.Mission;
        Replace(mission, line => line with { CurrentCount = line.CurrentCount + 1 });
        if (mission.RewardType == MissionRewardType.Video) PlayerMissionAPI.AddProgressByKey(MissionKeys.RewardVideoAd);
        if (action.Key == MissionKeys.TwitterPost)
            PlayerMissionAPI.AddProgressByKey(MissionKeys.TwitterPost, new((int)mission.Category, mission.MissionDetailId));
        Count();
        MissionListChanged.Publish((mission.Category, mission.LimitedMissionId));
    }

    void OnReceive(ReceiveMissionAction action)
    {
        var mission = action.Mission;
        MarkReceived(mission, action.SendLog);
        // Rebuild the list: the next mission is unlocked now, and the lists of campaigns don't contain locked ones.
        List(mission.Category);
        Count();
        MissionListChanged.Publish((mission.Category, mission.LimitedMissionId));
    }

    void OnRecordReceipt(RecordLimitedMissionReceiptAction action)
    {
        if (action.Mission.Category != MissionCategory.Limited) return;
        MarkReceived(action.Mission, sendLog: true);
        // Update the list, so that the reward isn't offered again. MissionListChanged isn't published, because the screen would switch to the campaigns.
        List(MissionCategory.Limited);
        Count();
    }

    static void MarkReceived(MissionItemDto mission, bool sendLog)
    {
        var id = mission.MissionDetailId;
        var now = TimeUtility.FormatDate(TimeUtility.NowSeconds);
        switch (mission.Category)
        {
            case MissionCategory.Daily: PlayerMissionAPI.SetDailyReceived(id, true, now, sendLog); break;
            case MissionCategory.Main: PlayerMissionAPI.SetMainReceived(id, true, now, sendLog); break;
            case MissionCategory.Limited: PlayerMissionAPI.SetLimitedReceived(mission.LimitedMissionId, id, true, now, sendLog); break;
        }
    }

    void Replace(MissionItemDto mission, Func<MissionItemDto, MissionItemDto> change)
    {
        var lines = _missions[mission.Category];
        var place = lines.FindIndex(line =>
            line.MissionDetailId == mission.MissionDetailId && line.LimitedMissionId == mission.LimitedMissionId);
        if (place >= 0) lines[place] = change(lines[place]);
    }
}
