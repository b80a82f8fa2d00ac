using SharedOutGame.Common;

namespace SharedOutGame.Tallis;

/// <summary>The settings of the session gate. It has only those features for which there is an adapter.</summary>
public sealed class TallisSettings
{
    static readonly HttpClient Shared = new() { Timeout = Timeout.InfiniteTimeSpan };

    /// <param name="adapters">For each interface, the first object that implements it is used.</param>
    public TallisSettings(object[] adapters, IOutGameLogger? logger, RetrySettings retrySettings)
    {
        T? First<T>() where T : class => adapters.OfType<T>().FirstOrDefault();
        Logger = logger;
        RetrySettings = retrySettings;
        ValidateInterruptionAdapter = First<IValidateInterruptionAdapter>();
        ReservedAdapterA = First<IReservedAdapterA>();
        ReservedAdapterB = First<IReservedAdapterB>();
        ServerTimeAdapter = First<IServerTimeAdapter>();
        InAppDateAdapter = First<IInAppDateAdapter>();
        BanUserAdapter = First<IBanUserAdapter>();
    }

    public TallisSettings(ITallisAdapter adapter, IOutGameLogger? logger, RetrySettings retrySettings)
        : this([adapter], logger, retrySettings) { }

    public IOutGameLogger? Logger { get; }
    public RetrySettings RetrySettings { get; }
    public IValidateInterruptionAdapter? ValidateInterruptionAdapter { get; }
    public IReservedAdapterA? ReservedAdapterA { get; }
    public IReservedAdapterB? ReservedAdapterB { get; }
    public IServerTimeAdapter? ServerTimeAdapter { get; }
    public IInAppDateAdapter? InAppDateAdapter { get; }
    public IBanUserAdapter? BanUserAdapter { get; }

    /// <summary>Sends the requests over the network, or to a backend in this process.</summary>
    public HttpClient Http { get; init; } = Shared;

    /// <summary>The version of the program that runs.</summary>
    public string ApplicationVersion { get; init; } = typeof(TallisSettings).Assembly.GetName().Version!.ToString(3);
}
