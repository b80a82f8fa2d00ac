#if DEBUG
using System.Globalization;
using System.Numerics;
using System.Text.Json.Nodes;

namespace Ostra.Stores;

/// <summary>This part: lets developers export what is in a scene as a layout. A section is left out if its root is empty.</summary>
public sealed partial class MapLayout
{
    /// <param name="root">The node with the pictures of the ground.</param>
    public static void ExportGround(JsonObject document, Node root) => ExportSprites(document, "Ground", root, ["Width", "Height"],
        static picture =>
        {
            var size = picture.Size ?? picture.Sprite!.BodySize / picture.Sprite.PixelsPerUnit;
            return [Text(size.X), Text(size.Y)];
        });

    public static void ExportEffects(JsonObject document, Node root) =>
        ExportSprites(document, "Effect", root, ["SortingLayer", "Order"], static picture => [picture.SortLayer ?? "", Text(picture.Order)]);

    /// <param name="section">The section for the spots or for the people.</param>
    /// <param name="root">The node with a child for each of them.</param>
    public static void ExportPositionSection(JsonObject document, string section, Node root)
    {
        if (root.Children.Count > 0)
            document[section] = new JsonObject { ["Position"] = Column(root.Children.Select(child => Text(child.Place.Position))) };
    }

    /// <param name="root">Has a child with a <see cref="PointPosition"/> for each spot.</param>
    public static void ExportRoadSection(JsonObject document, Node root)
    {
        if (root.Children.Count == 0) return;
        var lines = root.Children.Select((child, i) => KeyValuePair.Create<string, JsonNode?>(Text(i),
            Column((child.Get<PointPosition>()?.PointPosList ?? []).Select(Text))));
        document["Road"] = new JsonObject { ["Position"] = new JsonObject(lines) };
    }

    static void ExportSprites(JsonObject document, string section, Node root, string[] ownColumns, Func<Picture, string[]> ownCells)
    {
        Picture[] pictures = [.. root.All<Picture>(inactive: true).Where(picture => picture.Sprite is not null)];
        if (pictures.Length == 0) return;
        var table = new JsonObject
        {
            ["Sprite"] = Column(pictures.Select(picture => Path.GetFileName(picture.Sprite!.Name))),
            ["Position"] = Column(pictures.Select(picture => Text(picture.Place.Position))),
            ["Rotation"] = Column(pictures.Select(picture => Text(picture.Place.Angles))),
            ["Scale"] = Column(pictures.Select(picture => Text(picture.Place.LocalScale))),
        };
        foreach (var (i, column) in ownColumns.Index()) table[column] = Column(pictures.Select(picture => ownCells(picture)[i]));
        document[section] = table;
    }

    static JsonArray Column(IEnumerable<string> cells) => [.. cells.Select(cell => JsonValue.Create(cell))];

    // Rounding hides floating-point errors. At 100 pixels per unit, five decimals are precise to a thousandth of a pixel.
    static string Text(float number) => MathF.Round(number, 5).ToString(CultureInfo.InvariantCulture);
    static string Text(Vector3 at) => $"{Text(at.X)},{Text(at.Y)},{Text(at.Z)}";
}
#endif
