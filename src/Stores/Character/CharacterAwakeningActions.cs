namespace Ostra.Stores;

public sealed record LoadAwakeningCharacterListAction;
public sealed record SelectAwakeningCharacterAction(int UniqId);
public sealed record SaveAwakeningConditionalAction(CharacterListConditional Conditional);

/// <param name="IsOn">Rising.</param>
public sealed record SaveAwakeningSortOrderAction(bool IsOn);
public sealed record RequestAwakeningItemAction(int UniqId);
public sealed record ExecuteAwakeningAction(AwakeningUpgradeItemDTO Item);

/// <summary>Also from the screens that raise levels, limits and skills.</summary>
public sealed record ShowAwakeningConditionAction(int UniqId);
