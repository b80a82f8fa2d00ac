using System.Buffers.Binary;
using System.Numerics;
using System.Text;

namespace Packer;

/// <summary>What fonts with outlines of either kind have in common.</summary>
static class FontFile
{
    /// <param name="kind">Of the outlines.</param>
    /// <param name="tables">By name, in the order that the format asks for.</param>
    public static byte[] Join(int kind, IReadOnlyList<(string Name, byte[] Content)> tables)
    {
        var font = new MemoryStream();
        Write(font, kind, 4);
        Write(font, tables.Count, 2);
        var steps = BitOperations.Log2((uint)tables.Count);
        foreach (var hint in (int[])[16 << steps, steps, 16 * tables.Count - (16 << steps)]) Write(font, hint, 2);   // for a search among them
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

    /// <summary>Which glyph each letter has: one group a letter, in the form for all of Unicode.</summary>
    public static byte[] WriteLetters(IEnumerable<(int Letter, ushort Glyph)> glyphs)
    {
        var all = glyphs.ToArray();
        return [.. Numbers(2, [0, 1, 3, 10]), .. Numbers(4, [12]), .. Numbers(2, [12, 0]), .. Numbers(4, [16 + 12 * all.Length, 0, all.Length]),
            .. Numbers(4, [.. all.SelectMany(pair => (int[])[pair.Letter, pair.Letter, pair.Glyph])])];
    }

    public static byte[] WriteName(string name)
    {
        const int Family = 1, Whole = 4;
        var text = Encoding.BigEndianUnicode.GetBytes(name);
        return [.. Numbers(2, [0, 2, 30, .. ((int[])[Family, Whole]).SelectMany(part => (int[])[3, 1, 0x409, part, text.Length, 0])]), .. text];
    }

    /// <summary>Each in so many bytes, the highest first.</summary>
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
