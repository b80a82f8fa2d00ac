using System.Text.Json.Nodes;

namespace Kestrune;

/// <summary>Reads the members of an answer, most of which are encrypted one by one.</summary>
public sealed class Answer(JsonObject json, Encryptor encryptor)
{
    public string UserId => Secret(ResponseParamKey.Td);
    public string Token => Secret(ResponseParamKey.Tn);

    public string Plain(string key) => json.Text(key);

    public string Secret(string key) => encryptor.Decrypt(json.Text(key));

    /// <summary>Reads a value that was encrypted together with a session value.</summary>
    public string Bound(string key) => Secret(key).SplitLast();

    public int Int(string key) => Secret(key).ToInt();

    public long Long(string key) => Secret(key).ToLong();

    public DateTime Date(string key) => Secret(key).ToDateTime();

    public JsonNode? Json(string key) => JsonNode.Parse(Secret(key));

    /// <summary>Reads a required list. The JSON literal null counts as an empty one.</summary>
    public T[] List<T>(string key, Func<JsonNode?, T> read) => Json(key)?.AsArray().Select(read).ToArray() ?? [];

    /// <summary>Reads a list, or returns null if the backend sent none.</summary>
    public IReadOnlyList<T>? OptionalList<T>(string key, Func<JsonNode?, T> read) =>
        Secret(key).Length == 0 ? null : [.. Json(key)!.AsArray().Select(read)];
}
