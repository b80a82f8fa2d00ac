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
        const string Head = "head";
        const int CorrectionOffset = 8;   // the place in "head" of the number that brings the sum of the whole font to a fixed value
        tables.Single(table => table.Name == Head).Content.AsSpan(CorrectionOffset, 4).Clear();
        var font = new MemoryStream();
        Write(font, kind, 4);
        Write(font, tables.Count, 2);
        foreach (var hint in HintsForSearch(tables.Count, 16)) Write(font, hint, 2);
        var at = 12 + 16 * tables.Count;
        var head = 0;
        foreach (var (name, content) in tables)
        {
            if (name == Head) head = at;
            var tag = BinaryPrimitives.ReadInt32BigEndian(Encoding.ASCII.GetBytes(name));
            font.Write(Numbers(4, [tag, (int)Sum(content), at, content.Length]));
            at += (content.Length + 3) / 4 * 4;
        }
        foreach (var (_, content) in tables)
        {
            font.Write(content);
            while (font.Length % 4 != 0) font.WriteByte(0);
        }
        var whole = font.ToArray();
        BinaryPrimitives.WriteUInt32BigEndian(whole.AsSpan(head + CorrectionOffset), 0xB1B0AFBA - Sum(whole));
        return whole;
    }

    /// <summary>Returns the checksum of a table: the sum of its 32-bit numbers.</summary>
    static uint Sum(byte[] table)
    {
        var sum = 0u;
        for (var i = 0; i < table.Length; i++) sum += (uint)table[i] << (24 - i % 4 * 8);
        return sum;
    }

    /// <summary>Returns three numbers that the format stores before a sorted list, for a binary search.</summary>
    static int[] HintsForSearch(int count, int size)
    {
        var steps = BitOperations.Log2((uint)count);
        return [size << steps, steps, size * count - (size << steps)];
    }

    /// <summary>
    /// Writes the table "cmap", which assigns glyphs to letters. It has them twice: in the format for all of
    /// Unicode, and in the older one for the letters up to U+FFFE, without which Windows refuses the font.
    /// </summary>
    /// <param name="glyphs">Sorted by letter.</param>
    public static byte[] WriteCharacterMap(IEnumerable<(int Letter, ushort Glyph)> glyphs)
    {
        var all = glyphs.ToArray();
        var old = WriteOldMap([.. all.Where(pair => pair.Letter < 0xFFFF)]);
        const int HeaderLength = 20;
        return [.. Numbers(2, [0, 2, 3, 1]), .. Numbers(4, [HeaderLength]), .. Numbers(2, [3, 10]), .. Numbers(4, [HeaderLength + old.Length]), .. old,
            .. Numbers(2, [12, 0]), .. Numbers(4, [16 + 12 * all.Length, 0, all.Length]),
            .. Numbers(4, [.. all.SelectMany(pair => (int[])[pair.Letter, pair.Letter, pair.Glyph])])];
    }

    /// <summary>Writes the older format, which has one entry for several letters if both they and their glyphs follow each other.</summary>
    static byte[] WriteOldMap((int Letter, ushort Glyph)[] glyphs)
    {
        var runs = new List<(int First, int Last, int Delta)>();
        foreach (var (letter, glyph) in glyphs)
            if (runs is [.., var run] && run.Last == letter - 1 && run.Delta == glyph - letter) runs[^1] = run with { Last = letter };
            else runs.Add((letter, letter, glyph - letter));
        runs.Add((0xFFFF, 0xFFFF, 1));  // ends the list
        var length = 16 + 8 * runs.Count;
        if (length > ushort.MaxValue) throw new InvalidDataException($"the font has too many letters for Windows: their list takes {length} bytes of 65535");
        return Numbers(2, [4, length, 0, 2 * runs.Count, .. HintsForSearch(runs.Count, 2), .. runs.Select(run => run.Last), 0,
            .. runs.Select(run => run.First), .. runs.Select(run => run.Delta), .. new int[runs.Count]]);
    }

    /// <param name="style">Such as "Bold". Without it, the game ends under Wine when it loads the font.</param>
    public static byte[] WriteName(string family, string style)
    {
        const int FamilyName = 1, StyleName = 2, FullName = 4;
        var whole = $"{family} {style}";
        (int Kind, int Start, int Length)[] parts =
            [(FamilyName, 0, family.Length), (StyleName, family.Length + 1, style.Length), (FullName, 0, whole.Length)];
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
