using Shared.Utility;

namespace Ostra.Stores;

/// <summary>What the map of a marathon shows on arrival, in this order: opening, story, ending, and the story before the boss.</summary>
/// <param name="CurrentStageId">The stage that was played.</param>
/// <param name="StayStageId">Where the leader stands now.</param>
/// <param name="StoryPath">Empty for none.</param>
/// <param name="IsBossBattleStory">Whether the story is told in front of the boss.</param>
public sealed record MarathonMapState(int CurrentStageId, int StayStageId, int LeaderCharacterId, bool NeedsOpening, bool NeedsEnding,
    string StoryPath, bool IsBossBattleStory);

/// <summary>A stage whose details are about to be shown.</summary>
public sealed record MarathonStageDetail(StageKey Stage, string Label, string Title);

/// <summary>The map of a marathon. There is one for each district, and this is the one in which the player is.</summary>
public sealed partial class MarathonMapModel : LazySingleton<MarathonMapModel>, IStore
{
    /// <summary>The map layouts are the same for all marathons.</summary>
    const int FirstLayout = 20_010;

    MarathonDetailEntity? _district;
    int _currentStage, _stayStage, _leader;

    public Signal<MapFieldData> MapLoaded { get; } = new();
    public Signal<MarathonMapState> MapStateChanged { get; } = new();
    public Signal<Unit> FieldShown { get; } = new();
    public Signal<MarathonStageDetail> StageDetailRequested { get; } = new();
    public Signal<(bool IsOpen, string OpenDate)> NextMapChecked { get; } = new();
    public Signal<MarathonMenuDto> MenuInfoReady { get; } = new();

    public int EventId { get; private set; }
    public int DetailId => _district?.MarathonDetailId ?? 0;
    public int MapNumber => MarathonMasterAPI.GetAreaNumber(DetailId);
    /// <summary>The districts that were open when the player came.</summary>
    public IReadOnlyList<int> DetailIds { get; private set; } = [];

    public void RegisterActions(EventBus bus)
    {
        bus.Register<MarathonRefreshMapStateAction>(_ => MapStateChanged.Publish(BuildMapState()));
        bus.Register<MarathonMapStateShownAction>(_ => FieldShown.Publish());
        bus.Register<MarathonFirstClearShownAction>(_ => MarathonAPI.SetFirstClearStage(EventId, false));
        bus.Register<MarathonShowStageDetailAction>(action => OpenStageDetail(action.StageId, action.Level));
        bus.Register<MarathonOpenMenuAction>(_ => MenuInfoReady.Publish(MarathonMenu.Build(EventId, DetailId)));
        bus.Register<MarathonOpenBossStageAction>(action => OpenBossStage(action.DetailId));
        bus.Register<MarathonCheckNextMapAction>(_ => RequestNextMap());
        bus.Register<MarathonSelectMapAction>(action => SelectMap(action.DetailId));
        bus.Register<MarathonFirstStorySeenAction>(_ => MarathonAPI.MarkOpeningShown(EventId));
        bus.Register<MarathonClearStorySeenAction>(_ => MarathonAPI.MarkEndingShown(EventId));
        bus.Register<MarathonStorySeenAction>(action => MarkShown(action.StoryPath));
    }

    /// <summary>Loads the map of the district in which the player is, and publishes it.</summary>
    /// <param name="stageId">The stage just played; 0 when the player comes from elsewhere.</param>
    public void Load(int stageId, bool isCleared, bool isRankUp, int eventId, IReadOnlyList<int> detailIds)
    {
        EventId = eventId;
        DetailIds = detailIds;
        if (MarathonAPI.GetOrCreate(eventId) is not { } player) return;
        MarathonStageAPI.DeleteFinished();
        MarathonStageAPI.Initialize(eventId);
        MarathonStoryAPI.RegisterStories(eventId);
        _stayStage = player.StayMarathonStageId;
        _district = MarathonMasterAPI.GetMarathonDetailEntityOfStage(eventId, _stayStage);
        if (_district is null)
        {
            Log.Error($"no district of marathon {eventId} has stage {_stayStage}");
            return;
        }
        _leader = DeckAPI.GetCurrentLeader()?.ChracterSlot ?? 0;
        var isFirstClear = player.IsFirstClearStage;
        if (isFirstClear) _currentStage = FindCleared();
        else _currentStage = stageId != 0 ? stageId : _stayStage;

        var layout = FirstLayout + MapNumber;
        var nodes = MarathonMapNodes.Build(eventId, DetailId, layout, _stayStage, _leader);
        var drawing = new MapLayout();
        drawing.Load($"Marathon/map_{layout}");
        MapNodes.ApplyLayout(drawing, nodes);
        if (nodes.Find(node => node.StageId == _currentStage) is { } current)
            current.Appearance = MapNodes.EffectOf(isFirstClear, isRankUp: stageId > 0 && isCleared && isRankUp);
        MapNodes.MarkNewlyUnlocked(nodes);
        MapLoaded.Publish(new(DetailId, _currentStage, layout, _district.FilterColor, nodes));
    }

    /// <summary>
    /// Returns the stage that was cleared for the first time: the one before the furthest, or the furthest itself
    /// if it is a beaten boss. Also moves the player to the furthest stage, even if they last played an older one.
    /// </summary>
    int FindCleared()
    {
        _stayStage = FindFurthest(DetailId) ?? _stayStage;
        MarathonAPI.SetStayStage(EventId, _stayStage);
        return MarathonStageAPI.FindHighestLevel(EventId, _stayStage) is { ClearCount: < 1, StageLevel: <= 1 } ? _stayStage - 1 : _stayStage;
    }

    int? FindFurthest(int detailId) => MarathonMapAPI.GetMapNodeEntitiesOfDetail(detailId)
        .LastOrDefault(node => MarathonStageAPI.Find(EventId, node.MarathonStageId) is not null)?.MarathonStageId;

    // What the player sees on arrival

    MarathonMapState BuildMapState()
    {
        var player = MarathonAPI.Find(EventId);
        var (story, isBattle) = ChooseStory();
        return new(_currentStage, _stayStage, _leader, player is { IsShowOpening: false },
            player is { IsShowEnding: false } && IsLastBossCleared(), story, isBattle);
    }

    bool IsLastBossCleared() =>
        MarathonMasterAPI.GetMarathonDetailEntities(EventId, includeOutOfPeriod: true) is [.., var last]
        && MarathonStageAPI.IsBossCleared(EventId, last.MarathonDetailId, 1);

    /// <summary>
    /// Chooses a story that the player hasn't seen yet. There is one for entering the district,
    /// one in front of its boss, one after the first victory, and some for later victories.
    /// </summary>
    (string Path, bool IsBattle) ChooseStory()
    {
        if (FindArrivalStory() is { Length: > 0 } arrival) return (arrival, false);
        if (MarathonMapAPI.GetLastMapNodeEntityOfType(DetailId, NodeKind.Boss) is not { } boss
            || MarathonStageAPI.Find(EventId, boss.MarathonStageId) is not { } met) return ("", false);
        if (met.ClearCount < 1) return (UnlessShown(MarathonStoryMasterAPI.GetBattleStoryPath(EventId, DetailId)), true);
        if (UnlessShown(MarathonStoryMasterAPI.GetClearStoryPath(EventId, DetailId)) is { Length: > 0 } victory) return (victory, false);
        var beaten = MarathonStageAPI.GetStages(EventId).LastOrDefault(row => row.StageId == boss.MarathonStageId && row.ClearCount > 0);
        return (beaten is null ? "" : UnlessShown(MarathonStoryMasterAPI.GetStageStoryPath(boss.MarathonStageId, beaten.StageLevel)), false);
    }

    /// <summary>Returns the story for entering the district. Empty once the district's first stage is cleared.</summary>
    string FindArrivalStory()
    {
        if (MarathonMapAPI.GetFirstMapNodeEntityOfDetail(DetailId) is not { } first) return "";
        if (MarathonStageAPI.Find(EventId, first.MarathonStageId) is not { ClearCount: < 1 }) return "";
        return UnlessShown(MarathonStoryMasterAPI.GetAreaStoryPath(EventId, DetailId));
    }

    /// <summary>
    /// Marks a story as seen. If it is the story before the boss battle, also marks
    /// the story that is played when the player taps the locked boss.
    /// </summary>
    void MarkShown(string path) => RecordStore.Instance.InTransaction(() =>
    {
        MarathonStoryAPI.MarkShown(EventId, path);
        if (path == MarathonStoryMasterAPI.GetBattleStoryPath(EventId, DetailId))
            MarathonStoryAPI.MarkShown(EventId, MarathonStoryMasterAPI.GetBossStoryPath(EventId, DetailId));
    });

    static string UnlessShown(string path) => path.Length == 0 || MarathonStoryAPI.IsShown(path) ? "" : path;

    // Stages

    public void OpenStageDetail(int stageId, int level)
    {
        if (MarathonMapAPI.GetMapNodeEntityOfStage(stageId) is not { } spot
            || MarathonStageAPI.FindHighestLevel(EventId, stageId) is not { } reached) return;
        var title = MarathonMasterAPI.GetMarathonDetailEntity(spot.MarathonDetailId)?.Name ?? "";
        StageDetailRequested.Publish(new(new(StageType.Marathon, stageId, EventId,
            level == 0 ? reached.StageLevel : Math.Min(level, reached.StageLevel)), MarathonMapNodes.LabelOf(spot), title));
    }

    void OpenBossStage(int detailId)
    {
        if (MarathonMapAPI.GetLastMapNodeEntityOfType(detailId, NodeKind.Boss) is { } boss) OpenStageDetail(boss.MarathonStageId, level: 0);
    }

    // Districts

    /// <summary>The player goes on to the next district, if it is open.</summary>
    public void RequestNextMap()
    {
        if (MarathonMasterAPI.GetMarathonDetailEntity(DetailId + 1) is not { } next) return;
        var first = MarathonMapAPI.GetMapNodeEntitiesOfDetail(next.MarathonDetailId)
            .FirstOrDefault(node => node.NodeType == (int)NodeKind.Normal);
        var isOpen = first is not null && TimeUtility.IsWithinPeriod(next.StartDate, next.EndDate);
        if (isOpen)
            RecordStore.Instance.InTransaction(() =>
            {
                // A district that was added by an update hasn't been unlocked yet, because it didn't exist when the boss before it was beaten.
                if (MarathonStageAPI.IsBossCleared(EventId, DetailId, 1)) MarathonStageAPI.UnlockNextDetail(EventId, DetailId);
                MarathonAPI.SetStayStage(EventId, first!.MarathonStageId);
            });
        NextMapChecked.Publish((isOpen, isOpen ? "" : TimeUtility.FormatDateTime(next.StartDate, withZone: true)));
    }

    /// <summary>
    /// Moves the player to the furthest stage that they have reached in this district. If the map
    /// hasn't shown the effect for a first clear yet, it won't be shown any more.
    /// </summary>
    public void SelectMap(int detailId)
    {
        MarathonAPI.SetFirstClearStage(EventId, false);
        if (FindFurthest(detailId) is { } furthest) MarathonAPI.SetStayStage(EventId, furthest);
    }
}
