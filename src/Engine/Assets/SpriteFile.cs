using SkiaSharp;

namespace Engine;

/// <summary>
/// The format of sprites in a pack. The first byte says which of these forms follows:
/// <code>
/// 1 Picture: a single sprite.
///     float   width, height, pivot x, pivot y, pixels per unit
///     float   border: left, top, right, bottom
///     float   edge: left, top, right, bottom
///     int32   number of polygons in the outline; for each: int32 number of points, and float x, y of each point
///     bytes   the serialized SKPicture, up to the end
/// 2 Alias: the sprite at another path, under this one's name.
///     string  path
/// 3 Sheet: several sprites.
///     int32   number of sprites; for each: string name, string path
/// 4 Words: a picture with English text painted on it, and the translations (see PaintedWords).
///     int32   number of texts; for each:
///       float   left, top, right, bottom, and the nine values of the matrix Transform
///       uint32  the colours Side and Light
///       int32   number of translations; for each: string language code, string text
///     int32   length of the next field in bytes
///     bytes   the serialized SKPicture without the texts
///     bytes   the picture with the English texts, in form 1 including its first byte
/// </code>
/// </summary>
public static class SpriteFile
{
    /// <summary>Packs that were written by another version are created again.</summary>
    public const int Version = 3;

    const byte PictureForm = 1, AliasForm = 2, SheetForm = 3, WordsForm = 4;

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

    /// <param name="withoutWords">The same picture without its words.</param>
    public static byte[] WriteWords(Sprite sprite, SKPicture withoutWords, IReadOnlyCollection<PaintedWords> words) => Write(WordsForm, writer =>
    {
        writer.Write(words.Count);
        foreach (var (place, turn, side, light, texts) in words)
        {
            foreach (var number in (float[])[place.Left, place.Top, place.Right, place.Bottom, .. turn.Values]) writer.Write(number);
            writer.Write(side.Bits);
            writer.Write(light.Bits);
            writer.Write(texts.Count);
            foreach (var (language, text) in texts)
            {
                writer.Write(language);
                writer.Write(text);
            }
        }
        using var drawing = withoutWords.Serialize();
        writer.Write((int)drawing.Size);
        writer.Write(drawing.AsSpan());
        writer.Write(Write(sprite));
    });

    public static byte[] WriteAlias(string path) => Write(AliasForm, writer => writer.Write(path));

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
            case WordsForm:
                return [ReadWords(name, path, data, reader)];
            case AliasForm:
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

    static Sprite ReadWords(string name, string path, byte[] data, BinaryReader reader)
    {
        var words = new PaintedWords[reader.ReadInt32()];
        for (var i = 0; i < words.Length; i++)
        {
            var numbers = new float[13];
            for (var j = 0; j < numbers.Length; j++) numbers[j] = reader.ReadSingle();
            var side = ColorOf(reader.ReadUInt32());
            var light = ColorOf(reader.ReadUInt32());
            var texts = new Dictionary<string, string>();
            for (var left = reader.ReadInt32(); left > 0; left--) texts[reader.ReadString()] = reader.ReadString();
            words[i] = new(new(numbers[0], numbers[1], numbers[2], numbers[3]), new() { Values = numbers[4..] }, side, light, texts);
        }
        var pictureLength = reader.ReadInt32();
        var pictureStart = (int)reader.BaseStream.Position;
        reader.BaseStream.Position += pictureLength;
        if (reader.ReadByte() != PictureForm) throw new InvalidDataException($"{name} has words, but no picture");
        var sprite = ReadPicture(name, path, data, reader);
        var language = TextTables.Language.Code();
        if (!words.All(word => word.Texts.ContainsKey(language))) return sprite;
        return sprite.WithPicture(PaintedWords.Write(() => DeserializePicture(name, data.AsSpan(pictureStart, pictureLength)), words, language));
    }

    static Color ColorOf(uint bits) => new((bits >> 16 & 255) / 255f, (bits >> 8 & 255) / 255f, (bits & 255) / 255f, (bits >> 24) / 255f);

    static SKPicture DeserializePicture(string name, ReadOnlySpan<byte> data) =>
        SKPicture.Deserialize(data) ?? throw new InvalidDataException($"the drawing of {name} cannot be read");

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
        return new Sprite(name, size, new Lazy<SKPicture>(() => DeserializePicture(name, data.AsSpan(start))))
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
