namespace Kestrune;

/// <summary>The session values that an operation needs. Most operations are not sent while one of them is empty.</summary>
public interface IPolicy
{
    void ThrowIfInvalidPolicy();
}
