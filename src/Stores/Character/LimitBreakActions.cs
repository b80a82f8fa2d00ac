namespace Ostra.Stores;

// For couriers and keepsakes: the store of the open screen handles these.

/// <summary>Selects a number of steps, to be paid with the items for this rarity.</summary>
public sealed record SelectLimitBreakCountAction(int Rarity, int Steps, int TargetCount);
public sealed record ConfirmLimitBreakAction;
public sealed record ExecuteLimitBreakAction(IReadOnlyList<UseItemDto> Items, SupportCardLimitBreakDto Target);

// For couriers alone.

/// <summary>Selects a number of steps, to be paid with this courier's own material.</summary>
public sealed record SelectPersonalLimitBreakCountAction(int UniqId, int Steps, int TargetCount);
public sealed record ExecutePersonalLimitBreakAction(IReadOnlyList<UseItemDto> Items, SupportCardLimitBreakDto Target);
public sealed record StartCharacterLimitBreakAction(int UniqId);
public sealed record PreviewCharacterLimitBreakAction(int UniqId);
public sealed record ShowCharacterLimitBreakStatusAction(int UniqId);

// For keepsakes alone.

public sealed record StartSupportCardLimitBreakAction(int UniqId);
public sealed record PreviewSupportCardLimitBreakAction(int UniqId);
public sealed record ShowSupportCardLimitBreakStatusAction(int UniqId);
