using Ostra.InGame;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// The home map: where the player stands, the spots around them, and everything that can be chosen or is told there. Entering
/// the map sets it up anew; its messages work on what that found.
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

    /// <summary>What the training grounds have to say today.</summary>
    public ReadOnlyReactiveProperty<string> NoticeWord => _noticeWord;
    public ReadOnlyReactiveProperty<bool> ShopAppealExpanded => _shopAppealExpanded;
    public Signal<MapFieldData> FieldDataLoaded { get; } = new();

    /// <summary>The map is dressed up for an event.</summary>
    public Signal<EditionBaseEntity> RaidEventResourceLoaded { get; } = new();

    /// <summary>Stories of limited time that the player hasn't watched.</summary>
    public IReadOnlyList<LimitedStoryDto> MapNotices { get; set; } = [];

    /// <summary>What clearing a whole lap of this country gives.</summary>
    public IReadOnlyList<CountryLapClearRewardItemEntity> LapRewards { get; set; } = [];

    public MapFieldData? FieldData { get; private set; }
    public CountryType CurrentCountry { get; private set; } = CountryType.Japan;
    public bool IsFirstBossCleared { get; private set; }
    public int AreaId => _area?.AreaId ?? 0;

    /// <summary>Where the map was entered from.</summary>
    public string FromScene { get; private set; } = "";

    /// <summary>All that belongs to the map has come, which takes a while on a bad line. What it tells by itself waits for that.</summary>
    public bool IsComplete { get; set; }

    /// <summary>Something was put on sale before the player's eyes since they came here. That is enough for once.</summary>
    public bool HasOffered { get; set; }

    /// <summary>Music of the event that dresses the map; empty for its own.</summary>
    public string MapBgmPath { get; private set; } = "";

    int MapId => _map?.MapId ?? 0;
    int Lap => _area?.LapCount ?? 1;

    /// <param name="stageId">The stage just played; 0 when the player comes from elsewhere.</param>
    public void Initialize(int stageId, bool isCleared, bool isRankImproved, string fromScene)
    {
        FromScene = fromScene;
        IsComplete = HasOffered = false;
        _currentStage = stageId;
        CurrentCountry = stageId > 0 ? CountryUtility.CountryOf(stageId) : FindPlayer();
        var node = MapMasterAPI.GetStage(_currentStage) ?? FindWayBack();
        // Whoever has left in the middle of the celebration for another district has seen enough of it.
        _isFirstClearPending = StatusMapAPI.IsFirstClearNormalStage(CurrentCountry)
            && (isCleared || node?.MapId == StatusMapAPI.Get(CurrentCountry)?.StayMapId);
        // Others come back to it, also from another try that they have lost.
        if (_isFirstClearPending && !isCleared && node is not null && FindCleared(node.MapId) is { } cleared)
            (_currentStage, node) = (cleared.StageId, cleared);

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
            current.Appearance = _isFirstClearPending ? NodeEffect.FirstClear
                : stageId > 0 && isCleared && isRankImproved ? NodeEffect.RankUp : NodeEffect.None;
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
        // Before the field is drawn: its view asks for them.
        MapNotices = LimitedStoryLister.ListOpenStories(isWatched: false);
        LapRewards = MapMasterAPI.GetLapRewards(CurrentCountry);
        var edition = LimitedEditionAPI.GetCurrentEdition();
        // The first steps have the music that they always had.
        MapBgmPath = StatusAPI.IsTutorialFinished() ? edition?.BgmMapPath ?? "" : "";
        FieldData = new(MapId, _currentStage, _map!.ResourceMapId, _map.FilterColor, nodes);
        FieldDataLoaded.Publish(FieldData);
        if (edition is not null) RaidEventResourceLoaded.Publish(edition);
        _shopAppealExpanded.Value = StatusAPI.GetIsExpandedShopAppeal();
    }

    /// <summary>The way to the prizes of an event that is over leads over the training grounds, until its points are lost.</summary>
    public void RefreshNoticeWord() => _noticeWord.Value = EventBanners.Get()
        .Any(home => home.State != EventPhase.Open && EventPoints.Of(home.Kind, home.EventId).CurrentValue > 0)
        ? LocalizedText.Get("training-stage-ended-event-banner") : TrainingStageMasterAPI.GetNoticeWord();

    /// <summary>In the country and on the map where the player was last, else at its beginning.</summary>
    CountryType FindPlayer()
    {
        var country = StatusAPI.GetStayCountry();
        if (StatusMapAPI.Get(country) is { } stay && MapAPI.GetMapRecord(stay.StayMapId) is { } reached) _currentStage = reached.StageId;
        else if (MapMasterAPI.GetStages(1, country) is [var first, ..]) _currentStage = first.StageId;
        else
        {
            _currentStage = FirstStage;
            StatusMapAPI.SetStayMap(CountryType.Japan, FirstMap);
            return CountryType.Japan;
        }
        return country;
    }

    /// <summary>For a stage that the master data no longer has.</summary>
    IMapNodeData? FindWayBack()
    {
        CurrentCountry = CountryType.Japan;
        _currentStage = MapAPI.GetMapRecord(StatusMapAPI.Get(CountryType.Japan)?.StayMapId ?? FirstMap)?.StageId ?? FirstStage;
        return MapMasterAPI.GetStage(_currentStage);
    }

    /// <summary>
    /// What is still to be celebrated there: the bonus stage, which is cleared last, or else the one before that which the player has reached.
    /// </summary>
    static IMapNodeData? FindCleared(int mapId)
    {
        var bonus = MapMasterAPI.GetStagesOfMap(mapId)
            .FirstOrDefault(node => (NodeKind)node.NodeType == NodeKind.Secret && StageAPI.IsStageCleared(node.StageId));
        if (bonus is not null) return bonus;
        var reached = MapMasterAPI.GetStage(MapAPI.GetMapRecord(mapId)?.StageId ?? 0);
        return IsNotPlayedYet(reached) ? MapMasterAPI.GetStage(reached!.StageId - 1) : reached;
    }

    /// <summary>After a first clear the player's record is a stage further than what should be celebrated.</summary>
    static bool IsNotPlayedYet(IMapNodeData? node) => node is not null && (NodeKind)node.NodeType switch
    {
        NodeKind.Normal => true,
        NodeKind.Boss => !StageAPI.IsStageCleared(node.StageId),
        _ => false,
    };

    /// <summary>Normal and boss stages of a map with what the player reached there.</summary>
    static (int Stages, int Cleared, int RankS) CountStages(int mapId)
    {
        var stages = MapMasterAPI.GetStagesOfMap(mapId).Where(node => (NodeKind)node.NodeType is NodeKind.Normal or NodeKind.Boss).ToList();
        var played = stages.Select(node => StageAPI.GetStage(node.StageId)).OfType<IPlayerStageRecord>().ToList();
        return (stages.Count, played.Count(stage => stage.ClearCount > 0), played.Count(stage => stage.ClearRank == (int)ScoreRank.S));
    }
}
