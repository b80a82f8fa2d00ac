/*
 * Holds a session's user id and token, both null in a default value, and checks the user id before
 * the token.
 */
namespace Kestrune;

public readonly record struct UpdatablePolicy(string? UserId, string? Token) : IPolicy
{
    public void ThrowIfInvalidPolicy()
    {
        PolicyUtility.ThrowIfInvalidParameter(UserId, nameof(UserId));
        PolicyUtility.ThrowIfInvalidParameter(Token, nameof(Token));
    }
}
