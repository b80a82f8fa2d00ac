namespace Kestrune;

/// <summary>An answer that renews the session, as all do but the one to a registration.</summary>
public interface ISessionResponse
{
    string KestruneUserId { get; }
    string Token { get; }
}
