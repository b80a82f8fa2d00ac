using SkiaSharp;

namespace Engine;

/// <summary>
/// How a sprite lies in a pack. The first byte tells the form:
/// <code>
/// 1 picture  floats width height pivotX pivotY pixelsPerUnit, border (left top right bottom), edge (the same),
///            int32 count of polygons, each int32 count of points and their floats x y,
///            the rest is the drawing as SKPicture writes it
/// 2 another  string path: the sprite there, under the name of this path
/// 3 sheet    int32 count, then for each sprite: string name, string path
/// </code>
/// </summary>
public static class SpriteFile
{
    /// <summary>Packs with another number are made anew.</summary>
    public const int Version = 1;

    const byte PictureForm = 1, OtherForm = 2, SheetForm = 3;

    public static byte[] Write(Sprite sprite)
    {
        var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(PictureForm);
        foreach (var number in (float[])
                 [
                     sprite.Size.X, sprite.Size.Y, sprite.Pivot.X, sprite.Pivot.Y, sprite.PixelsPerUnit,
                     sprite.Border.Left, sprite.Border.Top, sprite.Border.Right, sprite.Border.Bottom,
                     sprite.Edge.Left, sprite.Edge.Top, sprite.Edge.Right, sprite.Edge.Bottom,
                 ])
            writer.Write(number);
        writer.Write(sprite.Outline.Length);
        foreach (var shape in sprite.Outline)
        {
            writer.Write(shape.Length);
            foreach (var point in shape)
            {
                writer.Write(point.X);
                writer.Write(point.Y);
            }
        }
        using var drawing = sprite.Picture.Serialize();
        writer.Write(drawing.AsSpan());
        return stream.ToArray();
    }

    public static byte[] WriteOther(string path) => Write(OtherForm, writer => writer.Write(path));

    public static byte[] WriteSheet(IReadOnlyCollection<(string Name, string Path)> sprites) => Write(SheetForm, writer =>
    {
        writer.Write(sprites.Count);
        foreach (var (name, path) in sprites)
        {
            writer.Write(name);
            writer.Write(path);
        }
    });

    /// <summary>The sprites of a path: one, or all of a sheet in their order.</summary>
    internal static Sprite[] Read(string path, byte[] data)
    {
        var name = path[(path.LastIndexOf('/') + 1)..];
        using var reader = new BinaryReader(new MemoryStream(data));
        switch (reader.ReadByte())
        {
            case PictureForm:
                return [ReadPicture(name, path, data, reader)];
            case OtherForm:
                return Assets.Load<Sprite>(reader.ReadString()) is { } other ? [other.Named(name)] : [];
            case SheetForm:
                var sprites = new List<Sprite>();
                for (var left = reader.ReadInt32(); left > 0; left--)
                {
                    var spriteName = reader.ReadString();
                    if (Assets.Load<Sprite>(reader.ReadString()) is { } sprite) sprites.Add(sprite.Named(spriteName));
                }
                return [.. sprites];
            default:
                throw new InvalidDataException($"{path} is no sprite");
        }
    }

    static Sprite ReadPicture(string name, string path, byte[] data, BinaryReader reader)
    {
        var size = ReadPoint();
        var pivot = ReadPoint();
        var pixelsPerUnit = reader.ReadSingle();
        var border = ReadEdges();
        var edge = ReadEdges();
        var outline = new Vector2[ReadCount(4)][];
        for (var i = 0; i < outline.Length; i++)
        {
            outline[i] = new Vector2[ReadCount(8)];
            for (var j = 0; j < outline[i].Length; j++) outline[i][j] = ReadPoint();
        }
        var start = (int)reader.BaseStream.Position;
        return new Sprite(name, size, new Lazy<SKPicture>(() => SKPicture.Deserialize(data.AsSpan(start))
            ?? throw new InvalidDataException($"the drawing of {name} cannot be read")))
        {
            Path = path, Pivot = pivot, PixelsPerUnit = pixelsPerUnit, Border = border, Edge = edge, Outline = outline,
        };

        int ReadCount(int bytesEach)
        {
            var count = reader.ReadInt32();
            if (count < 0 || count > (data.Length - reader.BaseStream.Position) / bytesEach)
                throw new InvalidDataException($"{name} has a broken outline");
            return count;
        }

        Vector2 ReadPoint() => new(reader.ReadSingle(), reader.ReadSingle());
        Edges ReadEdges() => new(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());
    }

    static byte[] Write(byte form, Action<BinaryWriter> content)
    {
        var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(form);
        content(writer);
        return stream.ToArray();
    }
}
