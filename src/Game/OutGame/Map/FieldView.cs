using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>
/// Draws a map: its ground, the spots on it and the roads between them. Subclasses decide what a tap on a spot opens, and what is shown on arrival.
/// </summary>
public abstract partial class FieldView : SimpleViewBase
{
    Place _root = null!;
    MapCharacterView _mapCharacterView = null!;
    MapScrollView _mapScrollView = null!;
    Image _mapColorFilter = null!;
    float _delayCoefficient = .45f;

    /// <summary>The difference between the height of a spot on the map and its height in the world.</summary>
    float _fieldOffsetY;

    public MapView? MapView { get; private set; }
    protected IReadOnlyList<MapNode> Nodes { get; private set; } = [];
    protected MapCharacterView Character => _mapCharacterView;

    /// <summary>Whether only the current spot can be tapped, as in the tutorial.</summary>
    protected virtual bool OnlyCurrentCanBeTapped => false;

    /// <summary>Called when a spot is tapped.</summary>
    protected abstract void Open(MapNode node);

    /// <param name="folder">The folder with the layouts of such maps.</param>
    /// <param name="spots">The prefix for the names of the spots' templates.</param>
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
        // NPCs come first, so that they are behind the other spots and don't take their taps.
        foreach (var node in Nodes.OrderBy(node => node.NodeType != NodeKind.NPC))
        {
            node.View = Node.Create("Node", places);
            node.View.Place.LocalPosition = node.Position;
        }
        MapView.Setup(road, Nodes, _delayCoefficient, _mapCharacterView, OnlyCurrentCanBeTapped, spots, Open);
        // ShowArrival does this again, but a frame later, and no loading screen covers the map when the player comes from a draw.
        if (Nodes.FirstOrDefault(node => node.IsCurrent) is { } current) LookAt(current);
        await Wait.Frame(Node.Life);
    }

    static Node CreateLayer(Node map, string name, string sortLayer, int order)
    {
        var layer = Node.Create(name, map);
        var group = layer.Add<SortGroup>();
        group.SortLayer = sortLayer;
        group.Order = order;
        return layer;
    }

    /// <summary>
    /// How much larger the parts of the ground are drawn, in world units: two pixels on each side, as seams would show
    /// at some window sizes. The width grows as well as the height, as pictures keep their aspect ratio.
    /// </summary>
    internal static readonly Vector2 Overlap = new(.04f);

    /// <summary>Creates the ground from parts that are stacked vertically.</summary>
    /// <returns>Their total height.</returns>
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
        // The area below the map shows a reflection of its lowest part, as the footer in front of it can be hidden for a moment.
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

    /// <summary>In world units.</summary>
    const float FooterHeight = 1.1f;

    /// <summary>Places the bottom of the map above the footer, so that its buttons never cover the lowest stages.</summary>
    void PlaceField(float height)
    {
        var top = MapCameraHolder.Instance.MapCamera?.ToWorld(Camera.Screen).Y ?? 0;
        _fieldOffsetY = height * .5f - top + FooterHeight;
        Place.Position = new(0, _fieldOffsetY, 0);
        _mapScrollView.SetScrollTapAreaHeight(height + FooterHeight);
    }

    protected void LookAt(MapNode node) => _mapScrollView.SetForceScrollPosition(node.Position.Y + _fieldOffsetY);

    /// <summary>Allows taps and swipes, after everything has been shown.</summary>
    protected void EnableSpots()
    {
        foreach (var view in MapView?.Nodes ?? []) view.SetEnable(true);
        _mapScrollView.SetSwipe(true);
    }

    /// <summary>Plays the story of a character on the map.</summary>
    protected Task PlayStoryOf(MapNode node) => StoryPlayer.PlayOverSceneAsync(node.StoryPath, StoryPosition.Middle, Node.Life);
}
