namespace Ostra.Stores;

/// <summary>The player has received stamina for gems or for watching a video.</summary>
public sealed record AddStaminaAction(int Amount);

/// <summary>Takes the stamina for a stage. The sender has to check that there is enough.</summary>
public sealed record UseStaminaAction(int Amount, int StageId);

/// <summary>A second has passed.</summary>
public sealed record StaminaTickAction;

public sealed record RefreshStaminaAction;

/// <param name="StageId">The stage for which the player lacks stamina, or 0.</param>
public sealed record RequestStaminaRecoveryAction(StaminaRecoveryOrigin Origin, int StageId);

public sealed record SetStaminaAdCountAction(int Count);
