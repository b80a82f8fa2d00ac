using System.Buffers.Binary;
using System.Text;
using SkiaSharp;

namespace Packer;

/// <summary>
/// Makes a small font of a large one with PostScript outlines: only some letters stay. Glyphs keep their numbers, so that widths and
/// all else in the font go on fitting.
/// </summary>
static class FontCutter
{
    // Enough to draw; what only typesetters want stays out. In the order that the format asks for.
    static readonly string[] Tables = ["CFF ", "OS/2", "cmap", "head", "hhea", "hmtx", "maxp", "name", "post"];

    /// <summary>"OTTO".</summary>
    const int PostScript = 0x4f54544f;

    const byte EmptyOutline = 14;
    const int Charset = 15, Outlines = 17, Private = 18, Long = 1200, Parts = Long + 36, PartOfGlyph = Long + 37;

    public static byte[] Cut(SKTypeface face, IEnumerable<int> letters)
    {
        using var whole = new SKFont(face);
        var glyphs = letters.Order().Select(letter => (Letter: letter, Glyph: whole.GetGlyph(letter)))
            .Where(pair => pair.Glyph != 0).ToArray();
        return FontFile.Join(PostScript, [.. Tables.Select(name => (name, name switch
        {
            "CFF " => CutOutlines(TableOf(face, name), [.. glyphs.Select(pair => pair.Glyph)]),
            "cmap" => FontFile.WriteLetters(glyphs),
            _ => TableOf(face, name),
        }))]);
    }

    static byte[] TableOf(SKTypeface face, string name) => face.GetTableData(BinaryPrimitives.ReadUInt32BigEndian(Encoding.ASCII.GetBytes(name)));

    static byte[] CutOutlines(byte[] font, HashSet<ushort> kept)
    {
        var top = new PieceList(font, new PieceList(font, font[2]).End);
        var all = new PieceList(font, ValueOf(font, top, Outlines));
        var few = new MemoryStream();
        FontFile.Write(few, all.Count, 2);
        FontFile.Write(few, 4, 1);
        var at = 1;
        for (var glyph = 0; glyph <= all.Count; glyph++)
        {
            FontFile.Write(few, at, 4);
            if (glyph < all.Count) at += kept.Contains((ushort)glyph) ? all[glyph + 1] - all[glyph] : 1;
        }
        for (var glyph = 0; glyph < all.Count; glyph++)
            if (kept.Contains((ushort)glyph)) few.Write(font, all[glyph], all[glyph + 1] - all[glyph]);
            else few.WriteByte(EmptyOutline);

        byte[] cut = [.. font.AsSpan(0, all.Start), .. few.ToArray(), .. font.AsSpan(all.End)];
        var way = cut.Length - font.Length;
        top = new(cut, top.Start);
        MoveOffsets(cut, top, all.Start, way, Charset, Parts, PartOfGlyph);
        MoveOffsets(cut, new(cut, ValueOf(cut, top, Parts)), all.Start, way, Private);
        return cut;
    }

    /// <summary>What lay behind the outlines lies elsewhere now.</summary>
    static void MoveOffsets(byte[] font, PieceList settings, int behind, int way, params int[] operators)
    {
        for (var i = 0; i < settings.Count; i++)
            foreach (var (name, at) in ReadSettings(font, settings[i], settings[i + 1]).ToArray())
                if (operators.Contains(name) && NumberAt(font, at) is var offset && offset > behind)
                    BinaryPrimitives.WriteInt32BigEndian(font.AsSpan(at + 1), offset + way);
    }

    static int ValueOf(byte[] font, PieceList settings, int name) =>
        NumberAt(font, ReadSettings(font, settings[0], settings[1]).First(setting => setting.Operator == name).Number);

    /// <summary>In two bytes or four. What lies behind the outlines is so far away that it always takes four.</summary>
    static int NumberAt(byte[] font, int at) => font[at] switch
    {
        28 => BinaryPrimitives.ReadInt16BigEndian(font.AsSpan(at + 1)),
        29 => BinaryPrimitives.ReadInt32BigEndian(font.AsSpan(at + 1)),
        _ => 0,
    };

    /// <summary>Each operator with the place of the last number before it.</summary>
    static IEnumerable<(int Operator, int Number)> ReadSettings(byte[] font, int at, int end)
    {
        var number = at;
        while (at < end)
        {
            var code = font[at];
            if (code < 22)
            {
                yield return (code == 12 ? Long + font[at + 1] : code, number);
                at += code == 12 ? 2 : 1;
                continue;
            }
            number = at;
            at += code switch { 28 => 3, 29 => 5, 30 => 1, >= 247 => 2, _ => 1 };
            // A broken number ends with four set bits.
            while (code == 30 && (font[at++] & 15) != 15) { }
        }
    }

    /// <summary>Pieces of any length one after another, and before them how many there are and where each begins.</summary>
    readonly record struct PieceList(byte[] Font, int Start)
    {
        public int Count => Font[Start] << 8 | Font[Start + 1];
        public int End => Count == 0 ? Start + 2 : this[Count];

        public int this[int piece]
        {
            get
            {
                int width = Font[Start + 2], offset = 0;
                foreach (var part in Font.AsSpan(Start + 3 + piece * width, width)) offset = offset << 8 | part;
                return Start + 2 + (Count + 1) * width + offset;
            }
        }
    }
}
