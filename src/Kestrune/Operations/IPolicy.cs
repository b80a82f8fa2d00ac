namespace Kestrune;

/// <summary>The session values that an operation needs; a request with an empty one is never sent.</summary>
public interface IPolicy
{
    void ThrowIfInvalidPolicy();
}
