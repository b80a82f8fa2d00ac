using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>
/// Builds the map: its ground, the spots on it and the roads between them. Then it shows what has happened since the player was
/// here last, and opens what the spots lead to.
/// </summary>
public partial class MapFieldView : SimpleViewBase
{
    Place _root = null!;
    MapCharacterView _mapCharacterView = null!;
    MapScrollView _mapScrollView = null!;
    Image _mapColorFilter = null!;
    float _delayCoefficient = .45f;
    IReadOnlyList<MapNode> _nodes = [];

    /// <summary>From a spot's own height to that in the world.</summary>
    float _fieldOffsetY;

    public MapView? MapView { get; private set; }
    protected IReadOnlyList<MapNode> Nodes => _nodes;
    protected MapCharacterView Character => _mapCharacterView;

    /// <summary>In the first steps there is only one way to go.</summary>
    protected virtual bool OnlyCurrentCanBeTapped => false;

    public override void Setup()
    {
        var map = MapStore.Instance;
        map.FieldDataLoaded.Take(1).Subscribe(field => Node.Run(() => BuildField(field))).AddTo(this);
        map.ProgressUpdated.Take(1).Subscribe(progress => Node.Run(() => PresentProgress(progress))).AddTo(this);
        map.SecretStageUnlocked.Take(1).Subscribe(isUnlocked => Node.Run(() => EnableNodes(isUnlocked))).AddTo(this);
        // Two quick taps can ask for the details twice before the first ones are there.
        map.StageDetailReady.Where(_ => !PopupProvider.Instance.HasPopup).Subscribe(ShowStageDetailPopup).AddTo(this);
        map.SkillDetailReady.Subscribe(ShowEnemyStatusPopup).AddTo(this);
        map.RankProgressReady.Subscribe(ShowBonusStagePopup).AddTo(this);
        map.NewCountryNotice.Subscribe(ShowCountryUnlockPopup).AddTo(this);
    }

    async Task BuildField(MapFieldData field)
    {
        _nodes = field.Nodes;
        var layout = new MapLayout();
        layout.Load($"Normal/map_{field.ResourceMapId:D3}");
        _mapColorFilter.Color = ZQColorUtility.GetColorFromCode(field.FilterColor);
        var map = Node.Create($"map_{field.MapId:D3}", _root.Node);
        MapView = map.Add<MapView>();
        var road = CreateLayer(map, "Road", "Ground", 10);
        var height = CreateGround(layout, CreateLayer(map, "Ground", "Ground", 0));
        PlaceField(height);
        var spots = CreateLayer(map, "NodeArea", "CharaDown", 0);
        foreach (var node in _nodes)
        {
            node.View = Node.Create("Node", spots);
            node.View.Place.LocalPosition = node.Position;
        }
        MapView.Setup(road, _nodes, _delayCoefficient, _mapCharacterView, OnlyCurrentCanBeTapped);
        await Wait.Frame(Node.Life);
        EventBus.Instance.Publish(new RefreshMapProgressAction());
    }

    static Node CreateLayer(Node map, string name, string sortLayer, int order)
    {
        var layer = Node.Create(name, map);
        var group = layer.Add<SortGroup>();
        (group.SortLayer, group.Order) = (sortLayer, order);
        return layer;
    }

    /// <summary>The parts of the ground lie one above the other.</summary>
    /// <returns>Their height.</returns>
    static float CreateGround(MapLayout layout, Node ground)
    {
        var height = 0f;
        foreach (var row in layout.Ground)
        {
            var picture = Node.Create(row.SpriteName, ground).Add<Picture>();
            (picture.Place.LocalPosition, picture.Place.LocalAngles, picture.Place.LocalScale) = (row.Position, row.Rotation, row.Scale);
            picture.Sprite = ResourceLoader.LoadMapFieldSprite(row.SpriteName);
            picture.Size = new(row.Width, row.Height);
            height += row.Height * MathF.Abs(row.Scale.Y);
        }
        return height;
    }

    /// <summary>The foot of the map stands on the lower edge of the screen.</summary>
    void PlaceField(float height)
    {
        var top = MapCameraHolder.Instance.MapCamera?.ToWorld(Camera.Screen).Y ?? 0;
        _fieldOffsetY = height * .5f - top;
        Place.Position = new(0, _fieldOffsetY, 0);
        _mapScrollView.SetScrollTapAreaHeight(height);
    }
}
