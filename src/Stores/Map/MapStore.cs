using Ostra.InGame;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// The state of the map scene: where the player is, the spots of the map, and everything that can be chosen or
/// shown there. Initialize sets it up whenever the player comes to the map; all actions work with that state.
/// </summary>
public sealed partial class MapStore : LazySingleton<MapStore>, IStore
{
    const int FirstStage = 1001, FirstMap = 101;

    readonly ReactiveProperty<MapAreaTitle?> _areaTitle = new();
    readonly ReactiveProperty<string> _noticeWord = new("");
    readonly ReactiveProperty<bool> _shopAppealExpanded = new();
    int _currentStage, _frontierStage, _leader;
    bool _isFirstClearPending;
    IMapData? _map;
    IAreaMapData? _area;

    public ReadOnlyReactiveProperty<MapAreaTitle?> AreaTitle => _areaTitle;

    /// <summary>The current notice of the training grounds.</summary>
    public ReadOnlyReactiveProperty<string> NoticeWord => _noticeWord;
    public ReadOnlyReactiveProperty<bool> ShopAppealExpanded => _shopAppealExpanded;
    public Signal<MapFieldData> FieldDataLoaded { get; } = new();

    /// <summary>The map is decorated for an event.</summary>
    public Signal<EditionBaseEntity> RaidEventResourceLoaded { get; } = new();

    /// <summary>Stories that are only available for a limited time, and that the player hasn't watched.</summary>
    public IReadOnlyList<LimitedStoryDto> MapNotices { get; set; } = [];

    /// <summary>What clearing a whole lap of this country gives.</summary>
    public IReadOnlyList<CountryLapClearRewardItemEntity> LapRewards { get; set; } = [];

    public MapFieldData? FieldData { get; private set; }
    public CountryType CurrentCountry { get; private set; } = CountryType.Japan;
    public bool IsFirstBossCleared { get; private set; }
    public int AreaId => _area?.AreaId ?? 0;

    /// <summary>The scene from which the player has come to the map.</summary>
    public string FromScene { get; private set; } = "";

    /// <summary>
    /// Whether everything on the map has been loaded, which takes a while with a slow connection. Popups that open automatically wait for that.
    /// </summary>
    public bool IsComplete { get; set; }

    /// <summary>Whether offers for a cleared stage were shown on this visit to the map. Other offers then wait for the next visit.</summary>
    public bool HasOffered { get; set; }

    /// <summary>The music of the event for which the map is decorated. Empty for the map's own music.</summary>
    public string MapBgmPath { get; private set; } = "";

    int MapId => _map?.MapId ?? 0;
    int Lap => _area?.LapCount ?? 1;

    /// <param name="stageId">The stage just played, or a stage of the map to which the player travels; otherwise 0.</param>
    public void Initialize(int stageId, bool isCleared, bool isRankImproved, string fromScene)
    {
        FromScene = fromScene;
        IsComplete = HasOffered = false;
        (CurrentCountry, _currentStage) = stageId > 0 ? (CountryUtility.CountryOf(stageId), stageId) : FindPlayer();
        var node = MapMasterAPI.GetStage(_currentStage);
        if (node is null)
        {
            // The master data no longer contains the stage.
            (CurrentCountry, _currentStage) = (CountryType.Japan, FindStageInFirstCountry());
            node = MapMasterAPI.GetStage(_currentStage);
        }
        // If the player has left for another map during the celebration, it isn't repeated.
        _isFirstClearPending = StatusMapAPI.IsFirstClearNormalStage(CurrentCountry)
            && (isCleared || node?.MapId == StatusMapAPI.Get(CurrentCountry)?.StayMapId);
        // A celebration that is still pending is shown now, even if the player has just lost a battle on another stage.
        if (_isFirstClearPending && !isCleared && node is not null && FindCleared(node.MapId) is { } cleared)
        {
            _currentStage = cleared.StageId;
            node = cleared;
        }

        IsFirstBossCleared = StageAPI.IsCountryFirstBossCleared(CurrentCountry);
        _map = node is null ? null : MapMasterAPI.GetMap(node.MapId);
        _area = _map is null ? null : MapMasterAPI.GetArea(_map.AreaId);
        _leader = DeckAPI.GetAll() is [var first, ..] ? first.ChracterSlot : 0;
        _frontierStage = MapAPI.GetMapRecord(MapId)?.StageId ?? _currentStage;
        if (_map is null || _area is null)
        {
            Log.Error($"no map for stage {_currentStage}");
            return;
        }
        RecordStore.Instance.InTransaction(() =>
        {
            StatusMapAPI.SetStayMap(CurrentCountry, MapId);
            StatusMapAPI.SetFirstClearNormalStage(CurrentCountry, _isFirstClearPending);
            StatusAPI.SetStayCountryId((int)CurrentCountry);
        });
        _areaTitle.Value = new(1 + MapMasterAPI.IndexOfAreaInLap(Lap, _area), _area.AreaName, _map.MapName);
        var nodes = BuildNodes(_map);
        if (nodes.Find(spot => spot.StageId == _currentStage) is { } current)
            current.Appearance = MapNodes.EffectOf(_isFirstClearPending, isRankUp: stageId > 0 && isCleared && isRankImproved);
        MapNodes.MarkNewlyUnlocked(nodes);
        Tell(nodes);
    }

    List<MapNode> BuildNodes(IMapData map)
    {
        var nodes = MapNodes.Build(new(map, _frontierStage, _leader));
        var layout = new MapLayout();
        layout.Load($"Normal/map_{map.ResourceMapId:D3}");
        MapNodes.ApplyLayout(layout, nodes);
        return nodes;
    }

    void Tell(IReadOnlyList<MapNode> nodes)
    {
        RefreshNoticeWord();
        // These must be set before the field is drawn, because its view reads them.
        MapNotices = LimitedStoryLister.ListOpenStories(isWatched: false);
        LapRewards = MapMasterAPI.GetLapRewards(CurrentCountry);
        var edition = LimitedEditionAPI.GetCurrentEdition();
        // The tutorial always has the map's own music.
        MapBgmPath = StatusAPI.IsTutorialFinished() ? edition?.BgmMapPath ?? "" : "";
        FieldData = new(MapId, _currentStage, _map!.ResourceMapId, _map.FilterColor, nodes);
        FieldDataLoaded.Publish(FieldData);
        if (edition is not null) RaidEventResourceLoaded.Publish(edition);
        _shopAppealExpanded.Value = StatusAPI.GetIsExpandedShopAppeal();
    }

    /// <summary>Updates the notice of the training grounds. After an event, it points to the event's rewards, as long as the player has points left.</summary>
    public void RefreshNoticeWord()
    {
        var hasPointsLeft = EventBanners.Get()
            .Any(home => home.State != EventPhase.Open && EventPoints.Of(home.Kind, home.EventId).CurrentValue > 0);
        _noticeWord.Value = hasPointsLeft ? LocalizedText.Get("training-stage-ended-event-banner") : TrainingStageMasterAPI.GetNoticeWord();
    }

    /// <summary>Returns the country where the player was last, with their last stage there, or else its first one.</summary>
    static (CountryType Country, int Stage) FindPlayer()
    {
        var country = StatusAPI.GetStayCountry();
        if (StatusMapAPI.Get(country) is { } stay && MapAPI.GetMapRecord(stay.StayMapId) is { } reached) return (country, reached.StageId);
        if (MapMasterAPI.GetStages(1, country) is [var first, ..]) return (country, first.StageId);
        StatusMapAPI.SetStayMap(CountryType.Japan, FirstMap);
        return (CountryType.Japan, FirstStage);
    }

    /// <summary>Returns the player's last stage in the first country, or else its first one.</summary>
    static int FindStageInFirstCountry() =>
        MapAPI.GetMapRecord(StatusMapAPI.Get(CountryType.Japan)?.StayMapId ?? FirstMap)?.StageId ?? FirstStage;

    /// <summary>
    /// Returns the stage whose first clear is still to be celebrated: the bonus stage if it
    /// is cleared, because it comes last, or else the last stage that the player has cleared.
    /// </summary>
    static IMapNodeData? FindCleared(int mapId)
    {
        var bonus = MapMasterAPI.GetStagesOfMap(mapId)
            .FirstOrDefault(node => (NodeKind)node.NodeType == NodeKind.Secret && StageAPI.IsStageCleared(node.StageId));
        if (bonus is not null) return bonus;
        var reached = MapMasterAPI.GetStage(MapAPI.GetMapRecord(mapId)?.StageId ?? 0);
        return IsNotPlayedYet(reached) ? MapMasterAPI.GetStage(reached!.StageId - 1) : reached;
    }

    /// <summary>
    /// Whether the player has reached this stage, but not cleared it. After a first clear, the player's record already contains the next stage.
    /// </summary>
    static bool IsNotPlayedYet(IMapNodeData? node) => node is not null && (NodeKind)node.NodeType switch
    {
        NodeKind.Normal => true,
        NodeKind.Boss => !StageAPI.IsStageCleared(node.StageId),
        _ => false,
    };

    /// <summary>Counts the normal and boss stages of a map: all, those cleared, and those with rank S.</summary>
    static (int Stages, int Cleared, int RankS) CountStages(int mapId)
    {
        var stages = MapMasterAPI.GetStagesOfMap(mapId).Where(node => (NodeKind)node.NodeType is NodeKind.Normal or NodeKind.Boss).ToList();
        var played = stages.Select(node => StageAPI.GetStage(node.StageId)).OfType<IPlayerStageRecord>().ToList();
        return (stages.Count, played.Count(stage => stage.ClearCount > 0), played.Count(stage => stage.ClearRank == (int)ScoreRank.S));
    }
}
