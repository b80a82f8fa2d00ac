namespace ATT;

/// <summary>What the player has answered the system. The names are what the system's side reports.</summary>
public enum AttStatus { AUTHORIZED = 0, DENIED = 1, OTHER = 2 }

public sealed record AttStatusDto(AttStatus AttStatus, bool IsAuthorizationTriggered);
