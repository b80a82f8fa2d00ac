using System.Buffers.Binary;
using System.Text;
using SkiaSharp;

namespace Packer;

/// <summary>
/// Creates a small font from a large one with PostScript outlines (CFF), by keeping only some
/// letters. Glyphs keep their numbers, so that widths and everything else in the font still fit.
/// </summary>
static class FontCutter
{
    // Only what is needed for drawing, without the tables for typesetting. The format requires this order.
    static readonly string[] Tables = ["CFF ", "OS/2", "cmap", "head", "hhea", "hmtx", "maxp", "name", "post"];

    /// <summary>"OTTO", the signature of fonts with PostScript outlines.</summary>
    const int PostScriptSignature = 0x4f54544f;

    /// <summary>The operator that ends an outline. Alone, it is an empty outline.</summary>
    const byte EndChar = 14;

    // Operators of the dictionaries in the table. Those that take two bytes follow an escape.
    const int Charset = 15, CharStrings = 17, Private = 18, Escape = 1200, FdArray = Escape + 36, FdSelect = Escape + 37;

    public static byte[] Cut(SKTypeface face, IEnumerable<int> letters)
    {
        using var whole = new SKFont(face);
        var glyphs = letters.Order().Select(letter => (Letter: letter, Glyph: whole.GetGlyph(letter)))
            .Where(pair => pair.Glyph != 0).ToArray();
        return FontFile.Join(PostScriptSignature, [.. Tables.Select(name => (name, ContentOf(name)))]);

        byte[] ContentOf(string table) => table switch
        {
            "CFF " => CutCff(TableOf(face, table), [.. glyphs.Select(pair => pair.Glyph)]),
            "cmap" => FontFile.WriteCharacterMap(glyphs),
            _ => TableOf(face, table),
        };
    }

    static byte[] TableOf(SKTypeface face, string name) => face.GetTableData(BinaryPrimitives.ReadUInt32BigEndian(Encoding.ASCII.GetBytes(name)));

    static byte[] CutCff(byte[] font, HashSet<ushort> kept)
    {
        var top = new CffIndex(font, new CffIndex(font, font[2]).End);
        var all = new CffIndex(font, ValueOf(font, top, CharStrings));
        var outlines = new MemoryStream();
        FontFile.Write(outlines, all.Count, 2);
        FontFile.Write(outlines, 4, 1);
        var at = 1;
        for (var glyph = 0; glyph <= all.Count; glyph++)
        {
            FontFile.Write(outlines, at, 4);
            if (glyph < all.Count) at += kept.Contains((ushort)glyph) ? all[glyph + 1] - all[glyph] : 1;
        }
        for (var glyph = 0; glyph < all.Count; glyph++)
            if (kept.Contains((ushort)glyph)) outlines.Write(font, all[glyph], all[glyph + 1] - all[glyph]);
            else outlines.WriteByte(EndChar);

        byte[] cut = [.. font.AsSpan(0, all.Start), .. outlines.ToArray(), .. font.AsSpan(all.End)];
        var shift = cut.Length - font.Length;
        top = new(cut, top.Start);
        MoveOffsets(cut, top, all.Start, shift, Charset, FdArray, FdSelect);
        MoveOffsets(cut, new(cut, ValueOf(cut, top, FdArray)), all.Start, shift, Private);
        return cut;
    }

    /// <summary>Corrects the offsets of everything that is stored after the outlines, and so has moved.</summary>
    static void MoveOffsets(byte[] font, CffIndex dictionary, int outlinesStart, int shift, params int[] operators)
    {
        for (var i = 0; i < dictionary.Count; i++)
            foreach (var (name, at) in ReadDictionary(font, dictionary[i], dictionary[i + 1]).ToArray())
            {
                if (!operators.Contains(name)) continue;
                var offset = NumberAt(font, at);
                if (offset > outlinesStart) BinaryPrimitives.WriteInt32BigEndian(font.AsSpan(at + 1), offset + shift);
            }
    }

    static int ValueOf(byte[] font, CffIndex dictionary, int name) =>
        NumberAt(font, ReadDictionary(font, dictionary[0], dictionary[1]).First(setting => setting.Operator == name).Number);

    /// <summary>Reads a number of two or four bytes. Offsets beyond the outlines are so large that they always have four.</summary>
    static int NumberAt(byte[] font, int at) => font[at] switch
    {
        28 => BinaryPrimitives.ReadInt16BigEndian(font.AsSpan(at + 1)),
        29 => BinaryPrimitives.ReadInt32BigEndian(font.AsSpan(at + 1)),
        _ => 0,
    };

    /// <summary>Returns each operator with the position of the last number before it.</summary>
    static IEnumerable<(int Operator, int Number)> ReadDictionary(byte[] font, int at, int end)
    {
        var number = at;
        while (at < end)
        {
            var code = font[at];
            if (code < 22)
            {
                yield return (code == 12 ? Escape + font[at + 1] : code, number);
                at += code == 12 ? 2 : 1;
                continue;
            }
            number = at;
            at += code switch { 28 => 3, 29 => 5, 30 => 1, >= 247 => 2, _ => 1 };
            if (code != 30) continue;
            // A real number ends with four set bits.
            while ((font[at] & 15) != 15) at++;
            at++;
        }
    }

    /// <summary>An INDEX, as the format calls it: a list of byte ranges, with their count and offsets stored before them.</summary>
    readonly record struct CffIndex(byte[] Font, int Start)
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
