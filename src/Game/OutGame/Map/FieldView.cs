using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>
/// Draws a map: its ground, the spots on it and the roads between them. What the spots lead to, and what is told on arrival, each
/// map knows itself.
/// </summary>
public abstract partial class FieldView : SimpleViewBase
{
    Place _root = null!;
    MapCharacterView _mapCharacterView = null!;
    MapScrollView _mapScrollView = null!;
    Image _mapColorFilter = null!;
    float _delayCoefficient = .45f;

    /// <summary>From a spot's own height to that in the world.</summary>
    float _fieldOffsetY;

    public MapView? MapView { get; private set; }
    protected IReadOnlyList<MapNode> Nodes { get; private set; } = [];
    protected MapCharacterView Character => _mapCharacterView;

    /// <summary>In the first steps there is only one way to go.</summary>
    protected virtual bool OnlyCurrentCanBeTapped => false;

    /// <summary>A spot was tapped.</summary>
    protected abstract void Open(MapNode node);

    /// <param name="folder">Where the drawings of such maps lie.</param>
    /// <param name="spots">What the names of its spots' templates begin with.</param>
    protected async Task BuildField(MapFieldData field, string folder, string spots)
    {
        Nodes = field.Nodes;
        var layout = new MapLayout();
        layout.Load($"{folder}/map_{field.ResourceMapId:D3}");
        _mapColorFilter.Color = ZQColorUtility.GetColorFromCode(field.FilterColor);
        var map = Node.Create($"map_{field.MapId:D3}", _root.Node);
        MapView = map.Add<MapView>();
        var road = CreateLayer(map, "Road", "Ground", 10);
        var height = CreateGround(layout, CreateLayer(map, "Ground", "Ground", 0), CreateLayer(map, "Reflection", "Ground", -1));
        PlaceField(height);
        var places = CreateLayer(map, "NodeArea", "CharaDown", 0);
        // Whoever stands beside a road doesn't take its taps.
        foreach (var node in Nodes.OrderBy(node => node.NodeType != NodeKind.NPC))
        {
            node.View = Node.Create("Node", places);
            node.View.Place.LocalPosition = node.Position;
        }
        MapView.Setup(road, Nodes, _delayCoefficient, _mapCharacterView, OnlyCurrentCanBeTapped, spots, Open);
        await Wait.Frame(Node.Life);
    }

    static Node CreateLayer(Node map, string name, string sortLayer, int order)
    {
        var layer = Node.Create(name, map);
        var group = layer.Add<SortGroup>();
        (group.SortLayer, group.Order) = (sortLayer, order);
        return layer;
    }

    /// <summary>
    /// Two pixels on either side, or the seams would show at some sizes of the window. In width too: a picture keeps its shape.
    /// </summary>
    internal static readonly Vector2 Overlap = new(.04f);

    /// <summary>The parts of the ground lie one above the other.</summary>
    /// <returns>Their height.</returns>
    static float CreateGround(MapLayout layout, Node ground, Node below)
    {
        var height = 0f;
        foreach (var row in layout.Ground)
        {
            var picture = Node.Create(row.SpriteName, ground).Add<Picture>();
            picture.Place.LocalPosition = row.Position;
            picture.Place.LocalAngles = row.Rotation;
            picture.Place.LocalScale = row.Scale;
            picture.Sprite = ResourceLoader.LoadMapFieldSprite(row.SpriteName);
            picture.Size = new Vector2(row.Width, row.Height) + Overlap;
            height += row.Height * MathF.Abs(row.Scale.Y);
        }
        // Behind the footer, which may be away for a moment, the lowest part goes on as its own reflection.
        if (layout.Ground.MinBy(row => row.Position.Y) is { } lowest)
        {
            var reflection = Node.Create("reflection", below).Add<Picture>();
            reflection.Place.LocalPosition = lowest.Position - new Vector3(0, lowest.Height * MathF.Abs(lowest.Scale.Y), 0);
            reflection.Place.LocalAngles = lowest.Rotation;
            reflection.Place.LocalScale = lowest.Scale * new Vector3(1, -1, 1);
            reflection.Sprite = ResourceLoader.LoadMapFieldSprite(lowest.SpriteName);
            reflection.Size = new Vector2(lowest.Width, lowest.Height) + Overlap;
        }
        return height;
    }

    /// <summary>In units of the world.</summary>
    const float FooterHeight = 1.1f;

    /// <summary>The foot of the map stands on the footer, so that no key covers the lowest roads for good.</summary>
    void PlaceField(float height)
    {
        var top = MapCameraHolder.Instance.MapCamera?.ToWorld(Camera.Screen).Y ?? 0;
        _fieldOffsetY = height * .5f - top + FooterHeight;
        Place.Position = new(0, _fieldOffsetY, 0);
        _mapScrollView.SetScrollTapAreaHeight(height + FooterHeight);
    }

    protected void LookAt(MapNode node) => _mapScrollView.SetForceScrollPosition(node.Position.Y + _fieldOffsetY);

    /// <summary>Nothing is tapped or swiped before everything has been shown.</summary>
    protected void EnableSpots()
    {
        foreach (var view in MapView?.Nodes ?? []) view.SetEnable(true);
        _mapScrollView.SetSwipe(true);
    }

    /// <summary>Somebody on the map has a word to say.</summary>
    protected Task TellStoryOf(MapNode node) => StoryTelling.TellInBetweenAsync(node.StoryPath, StoryPosition.Middle, Node.Life);
}
