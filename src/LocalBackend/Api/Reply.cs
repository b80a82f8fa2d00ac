using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrune;

namespace LocalBackend;

/// <summary>The members of an answer, each encrypted on its own, except for those added with <see cref="Plain"/>.</summary>
public sealed class Reply(Encryptor cipher)
{
    static readonly JsonSerializerOptions UnescapedJson = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    readonly Dictionary<string, object> _members = [];

    public Reply Plain(string key, object value)
    {
        _members[key] = value;
        return this;
    }

    public Reply Secret(string key, string text) => Plain(key, cipher.Encrypt(text));

    public Reply Secret(string key, long number) => Secret(key, number.ToString(CultureInfo.InvariantCulture));

    public Reply Secret(string key, DateTime date) => Secret(key, GameClock.Text(date));

    public Reply Secret(string key, bool flag) => Secret(key, flag ? 1 : 0);

    public Reply Secret(string key, JsonNode json) => Secret(key, json.ToJsonString(UnescapedJson));

    public Reply List(string key, IEnumerable<JsonNode> elements) => Secret(key, new JsonArray([.. elements]));

    public Reply Bound(string key, string session, object value) => Secret(key, value.AppendToken(session));

    public byte[] ToJson() => JsonSerializer.SerializeToUtf8Bytes(_members);
}
