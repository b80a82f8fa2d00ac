/*
 * Pairs a user id with a login token and throws if either is null or empty.
 */
namespace Kestrune;

public readonly record struct LoginablePolicy(string? UserId, string? LoginToken) : IPolicy
{
    public void ThrowIfInvalidPolicy()
    {
        PolicyUtility.ThrowIfInvalidParameter(UserId, nameof(UserId));
        PolicyUtility.ThrowIfInvalidParameter(LoginToken, nameof(LoginToken));
    }
}
