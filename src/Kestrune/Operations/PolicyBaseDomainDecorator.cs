namespace Kestrune;

/// <summary>An endpoint whose requests are only sent with a complete session, unless a derived class leaves out the check.</summary>
public abstract class PolicyBaseDomainDecorator<TPolicy, TRequest, TResponse>(TRequest request, Encryptor encryptor, TPolicy policy)
    : DomainDecorator<TRequest, TResponse>(request, encryptor)
    where TPolicy : struct, IPolicy
{
    protected TPolicy Policy { get; } = policy;

    protected override void ThrowIfInvalidPolicy() => Policy.ThrowIfInvalidPolicy();
}
