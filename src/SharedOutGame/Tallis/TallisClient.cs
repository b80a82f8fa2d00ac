using Shared.Utility;

namespace SharedOutGame.Tallis;

/// <summary>
/// The session gate: decides whether the player may go on, at the start and whenever a scene resumes or
/// changes. It has a feature for each adapter that the game provides. A missing feature never stops the player.
/// </summary>
public sealed class TallisClient : Singleton<TallisClient>
{
    IReservedFeatureA? _reservedA;
    IReservedFeatureB? _reservedB;
    IReceiveServerTimeFeature? _serverTime;
    IInAppDateFeature? _inAppDate;
    IValidateInterruptionFeature? _interruption;
    IBanUserValidateFeature? _banUser;
    TallisSettings? _settings;

    public TallisSettings Settings => _settings ?? throw new InvalidOperationException("the session gate has not been initialised");

    public void Initialize(TallisSettings settings)
    {
        ArgumentNullException.ThrowIfNull(settings);
        _settings = settings;   // first: the features read it when they are initialised
        _reservedA = null;
        _reservedB = null;
        _serverTime = null;
        _inAppDate = null;
        _interruption = null;
        _banUser = null;
        if (settings.ValidateInterruptionAdapter is { } interruption)
            (_interruption = new ValidateInterruptionFeature(settings.Logger)).Initialize(interruption);
        if (settings.ReservedAdapterA is { } a) (_reservedA = new ReservedFeatureA()).Initialize(a);
        if (settings.ReservedAdapterB is { } b) (_reservedB = new ReservedFeatureB()).Initialize(b);
        if (settings.ServerTimeAdapter is { } serverTime) (_serverTime = new ReceiveServerTimeFeature()).Initialize(serverTime);
        if (settings.InAppDateAdapter is { } inAppDate) (_inAppDate = new InAppDateFeature()).Initialize(inAppDate);
        if (settings.BanUserAdapter is { } banUser) (_banUser = new BanUserValidateFeature(settings.Logger)).Initialize(banUser);
    }

    public Task ReceiveServerTime(CancellationToken cancellation) => _serverTime?.ReceiveServerTime(cancellation) ?? Task.CompletedTask;

    public Task<IInterruptionResult> ValidateInterruptionApplication(CancellationToken cancellation) =>
        _interruption?.ValidateInterruptionApplication(cancellation) ?? Task.FromResult<IInterruptionResult>(NoInterruption.Instance);

    public Task UpdateInAppDate(CancellationToken cancellation) => _inAppDate?.UpdateInAppDate(cancellation) ?? Task.CompletedTask;

    public bool ValidateBanUser() => _banUser?.ValidateBanUser() ?? false;

    /// <summary>Replaces every feature that the object implements. It must already be initialised.</summary>
    public void ReplaceFeatures(object feature)
    {
        _interruption = feature as IValidateInterruptionFeature ?? _interruption;
        _reservedA = feature as IReservedFeatureA ?? _reservedA;
        _reservedB = feature as IReservedFeatureB ?? _reservedB;
        _serverTime = feature as IReceiveServerTimeFeature ?? _serverTime;
        _inAppDate = feature as IInAppDateFeature ?? _inAppDate;
        _banUser = feature as IBanUserValidateFeature ?? _banUser;
    }
}
