/*
 * Declares what a feature has to offer. Apart from the empty base interface, each takes its
 * adapter in Initialize, which has to come before the method that does the work.
 */
namespace SharedOutGame.Tallis;

// The features of `TallisClient`. A game can replace them with its own implementations.

public interface ITallisFeature;

public interface IValidateInterruptionFeature : ITallisFeature
{
    void Initialize(IValidateInterruptionAdapter adapter);
    Task<IInterruptionResult> ValidateInterruptionApplication(CancellationToken cancellation);
}

public interface IReceiveServerTimeFeature : ITallisFeature
{
    void Initialize(IServerTimeAdapter adapter);
    /// <summary>
    /// The task carries no time; that reaches the game through the adapter's ReceiveServerTime.
    /// </summary>
    Task ReceiveServerTime(CancellationToken cancellation);
}

public interface IInAppDateFeature : ITallisFeature
{
    void Initialize(IInAppDateAdapter adapter);
    Task UpdateInAppDate(CancellationToken cancellation);
}

public interface IBanUserValidateFeature : ITallisFeature
{
    void Initialize(IBanUserAdapter adapter);
    /// <summary>
    /// True means that the user is banned, not that the check was passed.
    /// </summary>
    bool ValidateBanUser();
}

public interface IReservedFeatureA : ITallisFeature
{
    void Initialize(IReservedAdapterA adapter);
    Task Run(CancellationToken cancellation);
}

public interface IReservedFeatureB : ITallisFeature
{
    void Initialize(IReservedAdapterB adapter);
    Task Run(CancellationToken cancellation);
}
