namespace Kestrune;

/// <summary>The platform an account is registered from.</summary>
public enum PlatformId
{
    Apple = 1,
    Google = 2,
}
