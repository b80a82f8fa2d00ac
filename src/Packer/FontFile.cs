using System.Buffers.Binary;
using System.Numerics;
using System.Text;

namespace Packer;

/// <summary>Writes the parts that fonts have in common, whatever the format of their outlines.</summary>
static class FontFile
{
    /// <param name="kind">The signature of the outline format.</param>
    /// <param name="tables">In the order that the format requires.</param>
    public static byte[] Join(int kind, IReadOnlyList<(string Name, byte[] Content)> tables)
    {
        var font = new MemoryStream();
        Write(font, kind, 4);
        Write(font, tables.Count, 2);
        var steps = BitOperations.Log2((uint)tables.Count);
        foreach (var hint in (int[])[16 << steps, steps, 16 * tables.Count - (16 << steps)]) Write(font, hint, 2);   // hints for a binary search
        var at = 12 + 16 * tables.Count;
        var all = new MemoryStream();
        foreach (var (name, content) in tables)
        {
            foreach (var number in (int[])[BinaryPrimitives.ReadInt32BigEndian(Encoding.ASCII.GetBytes(name)), 0, at + (int)all.Length, content.Length])
                Write(font, number, 4);
            all.Write(content);
            while (all.Length % 4 != 0) all.WriteByte(0);
        }
        all.WriteTo(font);
        return font.ToArray();
    }

    /// <summary>Writes the table "cmap", which assigns glyphs to letters: in the format for all of Unicode, with one group per letter.</summary>
    public static byte[] WriteCharacterMap(IEnumerable<(int Letter, ushort Glyph)> glyphs)
    {
        var all = glyphs.ToArray();
        return [.. Numbers(2, [0, 1, 3, 10]), .. Numbers(4, [12]), .. Numbers(2, [12, 0]), .. Numbers(4, [16 + 12 * all.Length, 0, all.Length]),
            .. Numbers(4, [.. all.SelectMany(pair => (int[])[pair.Letter, pair.Letter, pair.Glyph])])];
    }

    /// <param name="style">Such as "Bold". Without it, the game ends under Wine when it loads the font.</param>
    public static byte[] WriteName(string family, string style)
    {
        const int Family = 1, Style = 2, Whole = 4;
        var whole = $"{family} {style}";
        (int Kind, int Start, int Length)[] parts =
            [(Family, 0, family.Length), (Style, family.Length + 1, style.Length), (Whole, 0, whole.Length)];
        return
        [
            .. Numbers(2, [0, parts.Length, 6 + 12 * parts.Length]),
            .. Numbers(2, [.. parts.SelectMany(part => (int[])[3, 1, 0x409, part.Kind, 2 * part.Length, 2 * part.Start])]),
            .. Encoding.BigEndianUnicode.GetBytes(whole),
        ];
    }

    /// <summary>Writes each number with this many bytes, the highest first.</summary>
    public static byte[] Numbers(int bytes, int[] numbers)
    {
        var stream = new MemoryStream();
        foreach (var number in numbers) Write(stream, number, bytes);
        return stream.ToArray();
    }

    public static void Write(Stream stream, int number, int bytes)
    {
        for (var shift = 8 * (bytes - 1); shift >= 0; shift -= 8) stream.WriteByte((byte)(number >> shift));
    }
}
