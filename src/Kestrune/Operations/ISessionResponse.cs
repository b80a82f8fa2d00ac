namespace Kestrune;

/// <summary>Every answer but registration's renews the session.</summary>
public interface ISessionResponse
{
    string KestruneUserId { get; }
    string Token { get; }
}
