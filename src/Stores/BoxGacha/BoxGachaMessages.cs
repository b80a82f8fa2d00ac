namespace Ostra.Stores;

/// <summary>Takes prizes out of the box. The event's screen takes the price.</summary>
public sealed record DrawBoxGachaAction(int BoxGachaId, int Count);
/// <summary>Looks into the box anew, after a draw was stored.</summary>
public sealed record RebuildBoxGachaAction;
/// <summary>The next box.</summary>
public sealed record AdvanceBoxGachaLapAction;
/// <summary>Gives the player what was drawn, as far as it is the game's own.</summary>
public sealed record ApplyBoxGachaResultAction(int BoxGachaId, int Lap, IReadOnlyList<BoxGachaSlotDto> Drawn);
