namespace Ostra.Stores;

/// <summary>The player got stamina for gems, for a film or as an item.</summary>
public sealed record AddStaminaAction(int Amount);

/// <summary>A stage begins. Whoever sends it has looked whether there is enough.</summary>
public sealed record UseStaminaAction(int Amount, int StageId);

/// <summary>A second has passed.</summary>
public sealed record StaminaTickAction;

public sealed record RefreshStaminaAction;

/// <param name="StageId">The stage for which it is short; 0 for none.</param>
public sealed record RequestStaminaRecoveryAction(StaminaRecoveryOrigin Origin, int StageId);

public sealed record SetStaminaAdCountAction(int Count);
