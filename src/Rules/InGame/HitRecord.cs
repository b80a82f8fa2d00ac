namespace Ostra.InGame;

/// <summary>
/// One hit that a piece took in the current pass. <paramref name="Source"/> is null for a match
/// or a forced removal. <paramref name="Delay"/> is the piece's step in the chain reaction.
/// </summary>
public readonly record struct HitRecord(IPieceModel? Source, HitKind Kind, int Delay);
