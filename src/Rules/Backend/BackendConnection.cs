using Kestrune;
using Shared.Utility;

namespace Ostra;

/// <summary>Where all requests of the game go: to the network, or to a backend inside the game if its handler is set before the first request.</summary>
public sealed class BackendConnection : IKestruneLogger
{
    /// <summary>The host name for which the backend inside the game answers.</summary>
    public const string EmbeddedHostName = "fernquill.local";

    static HttpMessageHandler _handler = new SocketsHttpHandler();

    /// <summary>
    /// Whether the backend runs inside the game. Then it only knows the players in its own folder, so nobody can move their game to another computer.
    /// </summary>
    public static bool IsEmbedded => new Uri(Deployment.Get("backend.address")).Host == EmbeddedHostName;

    /// <summary>
    /// If the state of the backend inside the game was damaged: the date of the copy from
    /// which the unreadable part was restored. Null as soon as the player has been told.
    /// </summary>
    public static DateTime? RestoredFrom { get; set; }

    /// <summary>Stops the backend inside the game while an action changes its files. If there is none, this just runs the action.</summary>
    public static Func<Action, Task> RunWhileStopped { get; set; } = static change =>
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

    /// <summary>Has no timeout: callers set one for each request.</summary>
    public static HttpClient Http { get; private set; } = Client(_handler);

    /// <summary>What <see cref="GameApi.Setup"/> needs.</summary>
    public static KestruneClientConfig Settings() => new(
        MaxRetryCount: 3, RetryIntervalMilliseconds: 1000, Deployment.Get("backend.address"), TimeSpan.FromSeconds(30),
        new BackendConnection(), IvLength: 16, Deployment.Get("backend.key"), (int)PlatformId.Google)
    {
        Handler = Handler,
        DisplayLanguage = () => TextTables.Language.Code(),
        IsAgeOverSixteen = () => Engine.Settings.GetInt(SettingKeys.IsAgeOverSixteen),
    };

    static HttpClient Client(HttpMessageHandler handler) => new(handler, disposeHandler: false) { Timeout = Timeout.InfiniteTimeSpan };

    void IKestruneLogger.Log(string text) => Log.Debug(text);
    void IKestruneLogger.Warning(string text) => Log.Warning(text);
    void IKestruneLogger.Error(string text) => Log.Error(text);
}
