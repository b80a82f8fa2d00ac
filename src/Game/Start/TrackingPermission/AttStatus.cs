namespace ATT;

/// <summary>The player's answer to the system's prompt. The names are those that the system reports.</summary>
public enum AttStatus { AUTHORIZED = 0, DENIED = 1, OTHER = 2 }

public sealed record AttStatusDto(AttStatus AttStatus, bool IsAuthorizationTriggered);
