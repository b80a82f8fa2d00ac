using System.Numerics;
using System.Text.Json;
using static Ostra.NumberText;

namespace Ostra.Stores;

public sealed record GroundEntry(string SpriteName, Vector3 Position, Vector3 Rotation, Vector3 Scale, float Width, float Height);
public sealed record EffectEntry(string SpriteName, Vector3 Position, Vector3 Rotation, Vector3 Scale, string SortingLayer,
    int SortingOrder);

/// <summary>
/// How a map is drawn: its ground, the positions of its spots, and the roads between them. In the
/// file, each section consists of columns of strings. Sections with a missing column are ignored.
/// </summary>
public sealed partial class MapLayout
{
    public List<GroundEntry> Ground { get; } = [];
    public List<EffectEntry> Effects { get; } = [];
    public List<Vector3> Nodes { get; } = [];
    /// <summary>The road from each spot to the next.</summary>
    public List<IReadOnlyList<Vector3>> Roads { get; } = [];
    public List<Vector3> NpcNodes { get; } = [];

    /// <param name="name">Such as "Normal/map_001". If the file is missing or damaged, the map can still be used, without its layout.</param>
    public void Load(string name)
    {
        if (AppServices.ResourceProvider?.LoadOnScene<string>("MapJson/" + name, Scenes.Active.Name) is not { } text) return;
        try
        {
            Read(text);
        }
        catch (Exception damaged) when (damaged is JsonException or FormatException or InvalidOperationException)
        {
            Log.Error($"the layout {name} can't be read: {damaged.Message}");
        }
    }

    public void Read(string json)
    {
        using var document = JsonDocument.Parse(json);
        var root = document.RootElement;
        if (Columns(root, "Ground", "Sprite", "Position", "Rotation", "Scale", "Width", "Height") is { } ground)
            Ground.AddRange(Rows(ground)
                .Select(row => new GroundEntry(row[0], ParseVector(row[1]), ParseVector(row[2]), ParseVector(row[3]), Real(row[4]),
                    Real(row[5]))));
        if (Columns(root, "Effect", "Sprite", "Position", "Rotation", "Scale", "SortingLayer", "Order") is { } effects)
            Effects.AddRange(Rows(effects).Select(row =>
                new EffectEntry(row[0], ParseVector(row[1]), ParseVector(row[2]), ParseVector(row[3]), row[4], Int(row[5]))));
        Nodes.AddRange(Positions(root, "Node"));
        NpcNodes.AddRange(Positions(root, "NPCNode"));
        if (root.TryGetProperty("Road", out var road) && road.TryGetProperty("Position", out var lines))
        {
            var roads = lines.ValueKind == JsonValueKind.Object ? lines.EnumerateObject().Select(line => line.Value) : lines.EnumerateArray();
            Roads.AddRange(roads.Select(ParseRoad));
        }
    }

    static IReadOnlyList<Vector3> ParseRoad(JsonElement points) =>
        [.. points.EnumerateArray().Select(point => ParseVector(point.GetString()!))];

    /// <summary>Parses "x,y,z". Returns the origin if there are fewer than three numbers.</summary>
    public static Vector3 ParseVector(string text) =>
        text.Split(',') is [var x, var y, var z, ..] ? new(Real(x), Real(y), Real(z)) : Vector3.Zero;

    static IEnumerable<Vector3> Positions(JsonElement root, string section) =>
        Columns(root, section, "Position") is [var positions] ? positions.Select(ParseVector) : [];

    static List<string>[]? Columns(JsonElement root, string section, params IReadOnlyList<string> names)
    {
        if (!root.TryGetProperty(section, out var table) || !names.All(name => table.TryGetProperty(name, out _))) return null;
        return [.. names.Select(name => table.GetProperty(name).EnumerateArray().Select(cell => cell.GetString()!).ToList())];
    }

    static IEnumerable<string[]> Rows(List<string>[] columns) =>
        Enumerable.Range(0, columns.Min(column => column.Count)).Select(row => columns.Select(column => column[row]).ToArray());
}
