using System.Globalization;
using System.Numerics;
using System.Text;
using Shared.Utility;

namespace Ostra.Data;

/// <summary>
/// Master archives hold scrambled text: every UTF-16 unit is combined with a key of seven bits. That never changes how
/// many bytes a character takes, so the text is turned in place; a second time turns it back.
/// </summary>
public static class MasterArchiveTransform
{
    static readonly byte Key = byte.Parse(Deployment.Get("master.scramble"), CultureInfo.InvariantCulture) is < 0x80 and var key
        ? key
        : throw new FormatException("master.scramble is a number below 128");

    public static void Apply(Span<byte> text)
    {
        while (text.Length > 0)
        {
            var plain = text.IndexOfAnyInRange((byte)0x80, (byte)0xff);
            if (plain < 0) plain = text.Length;
            TurnPlain(text[..plain]);
            text = text[plain..];
            if (text.Length > 0) text = text[TurnCharacter(text)..];
        }
    }

    static void TurnPlain(Span<byte> text)
    {
        var keys = new Vector<byte>(Key);
        for (; text.Length >= Vector<byte>.Count; text = text[Vector<byte>.Count..]) (new Vector<byte>(text) ^ keys).CopyTo(text);
        foreach (ref var unit in text) unit ^= Key;
    }

    /// <summary>One character of several bytes; answers how many.</summary>
    static int TurnCharacter(Span<byte> text)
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
