using System.Globalization;
using System.Text;

namespace Kestrune;

/// <summary>Fills the form fields of one request, in the order in which they are sent.</summary>
public sealed class RequestForm(IDictionary<string, string> fields, Encryptor encryptor)
{
    readonly StringBuilder _content = new();

    /// <summary>The values of the request in clear text, without the session's: they are the same when a request is repeated.</summary>
    public string Content => _content.ToString();

    /// <summary>Adds the content type, as a form field and not as an HTTP header.</summary>
    public RequestForm Json()
    {
        fields["Content-Type"] = "application/json";
        return this;
    }

    public RequestForm Token(string? token)
    {
        fields[RequestParamKey.Tn] = token ?? "";
        return this;
    }

    public RequestForm User(string? userId)
    {
        fields[RequestParamKey.Td] = encryptor.Encrypt(userId) ?? "";
        return this;
    }

    public RequestForm Plain(string key, string? value)
    {
        Note(key, value);
        fields[key] = value ?? "";
        return this;
    }

    public RequestForm Secret(string key, string? value) => Secret(key, value, value);

    public RequestForm Secret(string key, long value) => Secret(key, value.ToString(CultureInfo.InvariantCulture));

    /// <summary>Adds a value, encrypted as one text together with the session's user id or token.</summary>
    public RequestForm Bound<T>(string key, string? session, T value) =>
        Secret(key, string.Create(CultureInfo.InvariantCulture, $"{value}"), value.AppendToken(session));

    RequestForm Secret(string key, string? value, string? sent)
    {
        Note(key, value);
        fields[key] = encryptor.Encrypt(sent) ?? "";
        return this;
    }

    void Note(string key, string? value) => _content.Append(key).Append('=').Append(value).Append('\n');
}
