/*
 * Gives the links of the chain one answer type for two sources. The constructor decides which:
 * bytes are converted when GetResponseAs is called, while a canned value is only cast. Conversions
 * aren't cached, so each call parses the bytes again.
 */
using System.Text;
using System.Text.Json.Nodes;

namespace Kestrune;

/// <summary>An answer: a body from the network, or a canned value.</summary>
public sealed class ResponseContext
{
    /// <summary>
    /// Marks a canned answer explicitly, so reading doesn't depend on the value being non-null.
    /// </summary>
    readonly bool _hasValue;
    readonly object? _value;
    readonly byte[]? _bytes;

    public ResponseContext(byte[] bytes, long statusCode, IReadOnlyDictionary<string, string> responseHeaders)
    {
        _bytes = bytes;
        StatusCode = statusCode;
        ResponseHeaders = responseHeaders;
    }

    public ResponseContext(object value, IReadOnlyDictionary<string, string>? header = null)
    {
        _hasValue = true;
        _value = value;
        // Canned answers report 200, so they look like a successful exchange to code that checks
        // the status.
        StatusCode = 200;
        ResponseHeaders = header ?? new Dictionary<string, string>();
    }

    public long StatusCode { get; }
    public IReadOnlyDictionary<string, string> ResponseHeaders { get; }

    public byte[]? GetRawData() => _bytes;

    public T GetResponseAs<T>()
    {
        // A canned value of another type fails with InvalidCastException; it is not converted.
        if (_hasValue) return (T)_value!;
        // Bytes can be read as raw bytes, UTF-8 text or a JSON object. Valid JSON of another kind,
        // such as [1], gives a FormatException, and malformed JSON already fails in Parse.
        object? result = typeof(T) switch
        {
            var type when type == typeof(byte[]) => _bytes,
            var type when type == typeof(string) => Encoding.UTF8.GetString(_bytes!),
            var type when type == typeof(JsonObject) => JsonNode.Parse(_bytes) as JsonObject
                ?? throw new FormatException("the answer is no JSON object"),
            var type => throw new NotSupportedException($"an answer cannot be read as {type}"),
        };
        return (T)result!;
    }
}
