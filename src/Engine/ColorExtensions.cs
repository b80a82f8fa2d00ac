using System.Globalization;
using SkiaSharp;

namespace Engine;

/// <summary>Extends the type for colours, which the code calls Color: red, green, blue and alpha from 0 to 1, not premultiplied.</summary>
public static class ColorExtensions
{
    extension(SKColorF color)
    {
        public static SKColorF White => new(1, 1, 1);
        public static SKColorF Black => new(0, 0, 0);
        public static SKColorF Nothing => new(0, 0, 0, 0);

        public static SKColorF operator *(SKColorF a, SKColorF b) =>
            new(a.Red * b.Red, a.Green * b.Green, a.Blue * b.Blue, a.Alpha * b.Alpha);

        /// <summary>"#ff8a2b" or, with alpha, "#ff8a2bcc".</summary>
        public static SKColorF Parse(string text) =>
            SKColorF.TryParse(text, out var parsed) ? parsed : throw new FormatException($"\"{text}\" is no colour");

        public static bool TryParse(ReadOnlySpan<char> text, out SKColorF parsed)
        {
            parsed = default;
            if (text.Length is not (7 or 9) || text[0] != '#') return false;
            if (!uint.TryParse(text[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var bits)) return false;
            if (text.Length == 7) bits = bits << 8 | 0xff;
            parsed = new((bits >> 24) / 255f, (bits >> 16 & 0xff) / 255f, (bits >> 8 & 0xff) / 255f, (bits & 0xff) / 255f);
            return true;
        }

        public static SKColorF Lerp(SKColorF from, SKColorF to, float part) => new(
            from.Red + (to.Red - from.Red) * part, from.Green + (to.Green - from.Green) * part,
            from.Blue + (to.Blue - from.Blue) * part, from.Alpha + (to.Alpha - from.Alpha) * part);

        /// <summary>The colour as a number: eight bits each for alpha, red, green and blue, alpha in the highest.</summary>
        internal uint Bits =>
            (uint)ToByte(color.Alpha) << 24 | (uint)ToByte(color.Red) << 16 | (uint)ToByte(color.Green) << 8 | ToByte(color.Blue);
    }

    static byte ToByte(float part) => (byte)(Math.Clamp(part, 0, 1) * 255 + .5f);
}
