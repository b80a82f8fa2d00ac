using System.Globalization;
using System.Text;

namespace Kestrune;

public static class StringExtension
{
    /// <summary>Puts a session value and a comma in front of a value.</summary>
    public static string AppendToken<T>(this T param, string? token) =>
        string.Create(CultureInfo.InvariantCulture, $"{token},{param}");

    /// <summary>Returns the value from a text that <see cref="AppendToken"/> made: what follows the last comma.</summary>
    public static string SplitLast(this string str) => str[(str.LastIndexOf(',') + 1)..];

    public static int ToInt(this string str) => int.Parse(str, NumberStyles.Integer, CultureInfo.InvariantCulture);

    public static long ToLong(this string str) => long.Parse(str, NumberStyles.Integer, CultureInfo.InvariantCulture);

    public static string ToBase64String(this string str) => Convert.ToBase64String(Encoding.UTF8.GetBytes(str));

    public static string? UrlEncode(this string? uri) => string.IsNullOrEmpty(uri) ? uri : Uri.EscapeDataString(uri);

    public static DateTime ToDateTime(this string str) =>
        DateTime.ParseExact(str, Const.ResponseDateTimeFormat, CultureInfo.InvariantCulture);

    public static DateTime ToDateTime(this string str, DateTime defaultDateTime) =>
        DateTime.TryParseExact(str, Const.ResponseDateTimeFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
            ? date
            : defaultDateTime;
}
