namespace LocalBackend;

public enum BondKind
{
    Asked,
    WasAsked,
    Friends,
}

/// <summary>How a player stands to another one, seen from the one who holds it.</summary>
public sealed record Bond(BondKind Kind, DateTime Since);
