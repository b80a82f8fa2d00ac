namespace Kestrune;

/// <summary>A request was held back because a session value is still empty.</summary>
public sealed class KestruneInvalidParameterException(string massage, string? token) : Exception(massage)
{
    public string? Token { get; } = token;
}
