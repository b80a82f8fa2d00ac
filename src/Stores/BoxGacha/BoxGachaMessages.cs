namespace Ostra.Stores;

/// <summary>Draws prizes, without saving anything: <see cref="BoxGachaActions"/> takes the price and gives the prizes.</summary>
public sealed record DrawBoxGachaAction(int BoxGachaId, int Count);
/// <summary>Rebuilds the contents of the box from the saved draws.</summary>
public sealed record RebuildBoxGachaAction;
/// <summary>Moves on to the next box, which <see cref="RebuildBoxGachaAction"/> then has to fill.</summary>
public sealed record AdvanceBoxGachaLapAction;
/// <summary>Gives the player the couriers and keepsakes among the prizes.</summary>
public sealed record ApplyBoxGachaResultAction(int BoxGachaId, int Lap, IReadOnlyList<BoxGachaSlotDto> Drawn);
