/*
 * Splits a URL-encoded body once, in the constructor, and decrypts a field each time it is read.
 * Secret builds on Plain, and the typed readers build on Secret, or on Bound where a session value
 * stands in front. A missing field reads as an empty one. Text that can't be decrypted or parsed
 * ends in a RefusedException that names the field but not its content.
 */
using System.Globalization;
using System.Net;
using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrune;

namespace LocalBackend;

/// <summary>The fields of a request. Unreadable ones are refused, never guessed.</summary>
public sealed class Form
{
    readonly Dictionary<string, string> _fields = [];
    readonly Encryptor _cipher;

    public Form(string body, Encryptor cipher)
    {
        _cipher = cipher;
        foreach (var field in body.Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            // Only the first equals sign separates, so Base64 padding stays in the value: a=bc==
            // gives a and bc==. Decoding comes after splitting, so an escaped & or = can't split a
            // field. If a name occurs twice, the last one wins.
            var parts = field.Split('=', 2);
            var value = parts.Length == 2 ? parts[1] : "";
            _fields[WebUtility.UrlDecode(parts[0])] = WebUtility.UrlDecode(value);
        }
    }

    public string Plain(string key) => _fields.GetValueOrDefault(key, "");

    public string Secret(string key)
    {
        try
        {
            return _cipher.Decrypt(Plain(key));
        }
        catch (Exception failure) when (failure is FormatException or System.Security.Cryptography.CryptographicException)
        {
            throw Unreadable(key);
        }
    }

    public int Int(string key) => (int)Number(key, Secret(key), int.MinValue, int.MaxValue);

    public long Long(string key) => Number(key, Secret(key), long.MinValue, long.MaxValue);

    /// <summary>Reads a value that was encrypted together with a session token or user id, and refuses it if that is another one.</summary>
    public string Bound(string key, string session)
    {
        var text = Secret(key);
        // The comma is part of the comparison, so session u7 doesn't accept u70,5. From u7,250 it
        // returns 250, and commas within the value are kept.
        return text.StartsWith(session + ",", StringComparison.Ordinal)
            ? text[(session.Length + 1)..]
            : throw new RefusedException(ErrorType.TokenError, $"{key} belongs to another session");
    }

    public int BoundInt(string key, string session) => (int)Number(key, Bound(key, session), int.MinValue, int.MaxValue);

    /// <summary>Reads a list, which is sent as one text.</summary>
    public JsonNode?[] List(string key)
    {
        var text = Secret(key);
        try
        {
            // An empty text is an empty list, just as JsonPayload writes it.
            return text.Length == 0 ? [] : [.. JsonNode.Parse(text)!["data"]!.AsArray()];
        }
        catch (Exception failure) when (failure is JsonException or InvalidOperationException or NullReferenceException)
        {
            throw Unreadable(key);
        }
    }

    /// <summary>
    /// A missing member counts as 0, but one that is present and isn't a whole number is refused.
    /// </summary>
    public static int Int(JsonNode? element, string key) =>
        (int)Number(key, element.Text(key, "0"), int.MinValue, int.MaxValue);

    static long Number(string key, string text, long least, long most)
    {
        // Parsing as long lets 3000000000 be refused for an int field instead of overflowing in
        // the cast. Spaces, decimal points and thousands separators are refused too.
        var isNumber = long.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number);
        if (!isNumber || number < least || number > most) throw Unreadable(key);
        return number;
    }

    static RefusedException Unreadable(string key) => new(ErrorType.InternalServerError, $"unreadable field {key}");
}
