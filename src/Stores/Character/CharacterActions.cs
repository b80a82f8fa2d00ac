namespace Ostra.Stores;

public sealed record GotoCharacterInventoryListAction;
public sealed record SaveSelectCharacterConditionalAction(CharacterListConditional Conditional);

/// <param name="IsOn">Rising.</param>
public sealed record SaveSelectCharacterConditionalSortOrderAction(bool IsOn);

/// <summary>A costume was got: the first time it is shown.</summary>
/// <param name="ExtraItemId">A voice that came with it; 0 for none.</param>
public sealed record RequestCharacterAnotherCostumeEffectAction(int CostumeId, int ExtraItemId = 0);

public sealed record ChangeSelectCharacterAction(int UniqId);

/// <summary>The answer stands in <see cref="CharacterStore.CharacterAllPower"/> as soon as this is published.</summary>
public sealed record GetCharacterAllPowerAction(IPlayableCharacterEntity Character,
    IReadOnlyList<(ICardEntity Card, int Level, int LimitBreakCount)> SupportCards);
