namespace LocalBackend;

public enum BondKind
{
    Asked,
    WasAsked,
    Friends,
}

/// <summary>The relation to another player, from the point of view of the player who has it in their account.</summary>
public sealed record Bond(BondKind Kind, DateTime Since);
