using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Ostra.OutGame.Map;
using Ostra.Stores;

namespace Ostra.Debugging;

/// <summary>Edits the layout of the visible map.</summary>
sealed class MapLayoutEditor : Component
{
    /// <summary>The height of the part of the screen that the debug panel leaves free, in interface units. Only taps there add to the road.</summary>
    const float FreeHeight = 490;
    static readonly JsonSerializerOptions IndentedJson = new() { WriteIndented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    MapView _map = null!;
    MapNode[] _spots = [];
    Node _roads = null!;

    /// <summary>Null while there is no map, or it isn't drawn yet.</summary>
    public static MapLayoutEditor? Current
    {
        get
        {
            var maps = Scenes.All.SelectMany(scene => scene.Roots).Select(root => root.Below<FieldView>()?.MapView);
            if (maps.FirstOrDefault(map => map is { Nodes.Count: > 0 }) is not { } shown) return null;
            return shown.Node.Get<MapLayoutEditor>() ?? shown.Node.Add<MapLayoutEditor>();
        }
    }

    public int SpotCount => _spots.Length;
    public int? DrawnRoad { get; set; }

    protected override void OnCreate()
    {
        _map = Node.Get<MapView>()!;
        _spots = [.. _map.Nodes.Select(view => view.GetMapNode())];
        _roads = Node.Create("roads", Node);
        foreach (var spot in _spots)
        {
            var road = Node.Create("road", _roads).Add<PointPosition>();
            foreach (var point in spot.Path) road.AddPoint(point);
        }
    }

    public Vector3 SpotAt(int spot) => _spots[spot].View!.Place.LocalPosition;
    public void MoveSpot(int spot, Vector3 to) => _spots[spot].View!.Place.LocalPosition = to;

    PointPosition Road(int spot) => _roads.Children[spot].Get<PointPosition>()!;

    protected override void OnUpdate()
    {
        if (DrawnRoad is not { } spot) return;
        if (!Input.WentDown || Input.Position.Y > FreeHeight) return;
        if (MapCameraHolder.Instance.MapCamera is not { } camera) return;
        var point = Place.ToLocal(camera.ToWorld(Input.Position));
        Road(spot).AddPoint(point);
        Node.Run(() => _map.ShowRoadAnime([point]));
    }

    public void ClearRoad(int spot)
    {
        Road(spot).ClearList();
        foreach (var step in Layer("Road")!.Children.ToArray()) step.Destroy();
        for (var i = 0; i < SpotCount; i++)
        {
            var points = Road(i).PointPosList;
            Node.Run(() => _map.ShowRoadAnime(points));
        }
    }

    Node? Layer(string name) => Node.Children.FirstOrDefault(layer => layer.Name == name);

    /// <summary>Returns the layout as the text of its file.</summary>
    public string Export()
    {
        // In the file, positions are relative to the middle of the map, and its parts don't overlap. On the screen they do, to hide the seams.
        var field = Node.Above<FieldView>()!.Place;
        var at = field.Position;
        var ground = Layer("Ground")!;
        var document = new JsonObject();
        field.Position = default;
        Stretch(-FieldView.Overlap);
        try
        {
            MapLayout.ExportGround(document, ground);
            if (Layer("Effect") is { } effects) MapLayout.ExportEffects(document, effects);
            ExportSpots(document, "Node", _spots.Where(spot => spot.NodeType != NodeKind.NPC));
            ExportSpots(document, "NPCNode", _spots.Where(spot => spot.NodeType == NodeKind.NPC));
            MapLayout.ExportRoadSection(document, _roads);
        }
        finally
        {
            Stretch(FieldView.Overlap);
            field.Position = at;
        }
        return document.ToJsonString(IndentedJson);

        void Stretch(Vector2 by)
        {
            foreach (var part in ground.All<Picture>()) part.Size += by;
        }
    }

    static void ExportSpots(JsonObject document, string section, IEnumerable<MapNode> spots)
    {
        var root = Node.Create(section);
        foreach (var spot in spots) Node.Create("spot", root).Place.Position = spot.View!.Place.Position;
        MapLayout.ExportPositionSection(document, section, root);
        root.Destroy();
    }
}
