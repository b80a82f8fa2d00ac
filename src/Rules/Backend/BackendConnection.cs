using Kestrune;
using Shared.Utility;

namespace Ostra;

/// <summary>
/// Where everything goes that the game says to the outside: the network, or a backend that answers in this very process.
/// Set once, before anything is sent.
/// </summary>
public sealed class BackendConnection : IKestruneLogger
{
    /// <summary>For this name the backend answers that runs inside the game.</summary>
    public const string InnerHost = "fernquill.local";

    static HttpMessageHandler _handler = new SocketsHttpHandler();

    /// <summary>It knows only the players of its own folder: nobody can move from there to another computer's.</summary>
    public static bool IsInner => new Uri(Deployment.Get("backend.address")).Host == InnerHost;

    /// <summary>That backend's book was damaged, and what could no longer be read is as it was then. Nobody has told the player yet.</summary>
    public static DateTime? MendedFrom { get; set; }

    /// <summary>Ends that backend while something happens to its files. Without one it just happens.</summary>
    public static Func<Action, Task> WithoutInner { get; set; } = static change =>
    {
        change();
        return Task.CompletedTask;
    };

    public static HttpMessageHandler Handler
    {
        get => _handler;
        set
        {
            _handler = value;
            Http = Client(value);
            MasterDataUpdater.Client = Http;
        }
    }

    /// <summary>Callers limit the time of each request themselves.</summary>
    public static HttpClient Http { get; private set; } = Client(_handler);

    /// <summary>What <see cref="GameApi.Setup"/> needs.</summary>
    public static KestruneClientConfig Settings() => new(
        MaxRetryCount: 3, RetryIntervalMilliseconds: 1000, Deployment.Get("backend.address"), TimeSpan.FromSeconds(30),
        new BackendConnection(), IvLength: 16, Deployment.Get("backend.key"), (int)PlatformId.Google)
    {
        Handler = Handler,
        DisplayLanguage = () => Tables.Language.Code(),
        IsAgeOverSixteen = () => Engine.Settings.GetInt(SettingKeys.IsAgeOverSixteen),
    };

    static HttpClient Client(HttpMessageHandler handler) => new(handler, disposeHandler: false) { Timeout = Timeout.InfiniteTimeSpan };

    void IKestruneLogger.Log(string text) => Log.Debug(text);
    void IKestruneLogger.Warning(string text) => Log.Warning(text);
    void IKestruneLogger.Error(string text) => Log.Error(text);
}
