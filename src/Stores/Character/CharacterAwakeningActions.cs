namespace Ostra.Stores;

public sealed record LoadAwakeningCharacterListAction;
public sealed record SelectAwakeningCharacterAction(int UniqId);
public sealed record SaveAwakeningConditionalAction(CharacterListConditional Conditional);

/// <param name="IsOn">Whether the order is ascending.</param>
public sealed record SaveAwakeningSortOrderAction(bool IsOn);
public sealed record RequestAwakeningItemAction(int UniqId);
public sealed record ExecuteAwakeningAction(AwakeningUpgradeItemDTO Item);

/// <summary>Shows what a courier needs to awaken. The screens for levels, limits and skills publish this.</summary>
public sealed record ShowAwakeningConditionAction(int UniqId);
