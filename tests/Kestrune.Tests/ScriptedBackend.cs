using System.Net;
using System.Text;
using System.Text.Json;
using Kestrune;

// The client keeps its session in static fields.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace KestruneTests;

/// <summary>Answers requests one after another as the test has written it, and keeps what arrived.</summary>
public sealed class ScriptedBackend : HttpMessageHandler, IKestruneLogger
{
    public const string Key = "a pass phrase";
    readonly Queue<Func<HttpResponseMessage>> _answers = new();
    Task _held = Task.CompletedTask;

    public Encryptor Cipher { get; } = new(16, Key);
    public List<Request> Requests { get; } = [];
    public List<string> Lines { get; } = [];
    public List<string> Warnings { get; } = [];

    public sealed record Request(string Path, string? Id, IReadOnlyList<KeyValuePair<string, string>> Form)
    {
        public string this[string key] => Form.Single(field => field.Key == key).Value;
    }

    public KestruneClientConfig Config(int retries = 3, double timeoutSeconds = 30) =>
        new(retries, 1, "http://backend", TimeSpan.FromSeconds(timeoutSeconds), this, 16, Key, (int)PlatformId.Google) { Handler = this };

    /// <summary>A client that is logged in as "me", with everything sent so far forgotten.</summary>
    public static async Task<ScriptedBackend> LoggedIn(int retries = 3, double timeoutSeconds = 30)
    {
        var backend = new ScriptedBackend();
        backend.Answers();
        await KestruneClient.Setup(backend.Config(retries, timeoutSeconds), "me", "key");
        backend.Requests.Clear();
        return backend;
    }

    /// <summary>Queues an answer for the user "me" with these members, encrypted.</summary>
    public ScriptedBackend Answers(params (string Key, string Value)[] members) => AnswersAs("me", "token", members);

    public ScriptedBackend AnswersAs(string user, string token, params (string Key, string Value)[] members) =>
        Sends(new Dictionary<string, string>([
            new("_td", Cipher.Encrypt(user)), new("_tn", Cipher.Encrypt(token)),
            .. members.Select(member => KeyValuePair.Create(member.Key, Cipher.Encrypt(member.Value)))]));

    public ScriptedBackend Refuses(object code, string message = "", string details = "") =>
        Sends(new { _errCode = code, _errMsg = message, _params = Cipher.Encrypt(details) });

    public ScriptedBackend Sends(object json) => SendsText(JsonSerializer.Serialize(json));

    public ScriptedBackend SendsText(string text, HttpStatusCode status = HttpStatusCode.OK) =>
        Does(() => new HttpResponseMessage(status) { Content = new StringContent(text, Encoding.UTF8, "application/json") });

    public ScriptedBackend Does(Func<HttpResponseMessage> answer)
    {
        _answers.Enqueue(answer);
        return this;
    }

    /// <summary>Delays the next answer until this task has ended.</summary>
    public ScriptedBackend Holds(Task until)
    {
        _held = until;
        return this;
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        var form = (await request.Content!.ReadAsStringAsync(cancellationToken)).Split('&')
            .Select(field => field.Split('='))
            .Select(field => KeyValuePair.Create(WebUtility.UrlDecode(field[0]), WebUtility.UrlDecode(field[1])));
        var id = request.Headers.TryGetValues("Idempotency-Key", out var ids) ? ids.Single() : null;
        Requests.Add(new(request.RequestUri!.AbsolutePath, id, [.. form]));
        var answer = _answers.Dequeue()();
        (var held, _held) = (_held, Task.CompletedTask);
        await held;
        if (answer.StatusCode == HttpStatusCode.RequestTimeout) await Task.Delay(Timeout.Infinite, cancellationToken);
        return answer;
    }

    public void Log(string text) => Lines.Add(text);
    public void Warning(string text) => Warnings.Add(text);
    public void Error(string text) => Warnings.Add(text);
}
