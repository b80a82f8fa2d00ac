namespace Ostra.Stores;

// For couriers and for keepsakes: the store of the screen that is open answers.

/// <summary>So many steps are chosen, paid for with what everybody of this rarity takes.</summary>
public sealed record SelectLimitBreakCountAction(int Rarity, int Steps, int TargetCount);
public sealed record ConfirmLimitBreakAction;
public sealed record ExecuteLimitBreakAction(IReadOnlyList<UseItemDto> Items, SupportCardLimitBreakDto Target);

// For couriers alone.

/// <summary>The same, paid for with what only this courier takes.</summary>
public sealed record SelectPersonalLimitBreakCountAction(int UniqId, int Steps, int TargetCount);
public sealed record ExecutePersonalLimitBreakAction(IReadOnlyList<UseItemDto> Items, SupportCardLimitBreakDto Target);
public sealed record StartCharacterLimitBreakAction(int UniqId);
public sealed record PreviewCharacterLimitBreakAction(int UniqId);
public sealed record ShowCharacterLimitBreakStatusAction(int UniqId);

// For keepsakes alone.

public sealed record StartSupportCardLimitBreakAction(int UniqId);
public sealed record PreviewSupportCardLimitBreakAction(int UniqId);
public sealed record ShowSupportCardLimitBreakStatusAction(int UniqId);
