namespace Ostra.InGame;

/// <summary>
/// One hit that a piece took in the current pass. <paramref name="Source"/> is null if no other
/// piece has caused it, as in a match or a swap. <paramref name="Delay"/> is the piece's step in the chain reaction.
/// </summary>
public readonly record struct HitRecord(IPieceModel? Source, HitKind Kind, int Delay);
