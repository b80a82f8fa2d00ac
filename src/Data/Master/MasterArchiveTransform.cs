using System.Globalization;
using System.Numerics;
using System.Text;
using Shared.Utility;

namespace Ostra.Data;

/// <summary>
/// Scrambles and unscrambles the text of master archives: every UTF-16 code unit is XORed with a
/// 7-bit key. As this never changes how many bytes a character takes in UTF-8, it is done in place.
/// </summary>
public static class MasterArchiveTransform
{
    static readonly byte Key = byte.Parse(Deployment.Get("master.scramble"), CultureInfo.InvariantCulture) is < 0x80 and var key
        ? key
        : throw new FormatException("master.scramble must be a number below 128");

    public static void Apply(Span<byte> text)
    {
        while (text.Length > 0)
        {
            var plain = text.IndexOfAnyInRange((byte)0x80, (byte)0xff);
            if (plain < 0) plain = text.Length;
            ScrambleAscii(text[..plain]);
            text = text[plain..];
            if (text.Length > 0) text = text[ScrambleCharacter(text)..];
        }
    }

    static void ScrambleAscii(Span<byte> text)
    {
        var keys = new Vector<byte>(Key);
        for (; text.Length >= Vector<byte>.Count; text = text[Vector<byte>.Count..]) (new Vector<byte>(text) ^ keys).CopyTo(text);
        foreach (ref var unit in text) unit ^= Key;
    }

    /// <summary>Scrambles a character of several bytes, and returns its length in bytes.</summary>
    static int ScrambleCharacter(Span<byte> text)
    {
        if (Rune.DecodeFromUtf8(text, out var rune, out var length) != System.Buffers.OperationStatus.Done)
            throw new InvalidDataException("a master archive doesn't hold UTF-8 text");
        Span<char> units = stackalloc char[2];
        units = units[..rune.EncodeToUtf16(units)];
        foreach (ref var unit in units) unit ^= (char)Key;
        Encoding.UTF8.GetBytes(units, text);
        return length;
    }
}
