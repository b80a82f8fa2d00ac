using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Kestrune;

/// <summary>Writes a list as one text: {"data":[...]}, or an empty text if the list is empty.</summary>
public static class JsonPayload
{
    // The text is encrypted, never put into a page, so names stay readable instead of \u-escaped.
    static readonly JsonWriterOptions Options = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public static string Of<T>(IEnumerable<T>? elements, Action<Utf8JsonWriter, T> write)
    {
        using var buffer = new MemoryStream();
        using var json = new Utf8JsonWriter(buffer, Options);
        var isEmpty = true;
        json.WriteStartObject();
        json.WriteStartArray("data");
        foreach (var element in elements ?? [])
        {
            write(json, element);
            isEmpty = false;
        }
        json.WriteEndArray();
        json.WriteEndObject();
        json.Flush();
        return isEmpty ? "" : Encoding.UTF8.GetString(buffer.ToArray());
    }

    public static string Of(IEnumerable<string>? texts) => Of(texts, (json, text) => json.WriteStringValue(text));
}
