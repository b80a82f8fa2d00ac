namespace Ostra.Stores;

public sealed record GotoCharacterInventoryListAction;
public sealed record SaveSelectCharacterConditionalAction(CharacterListConditional Conditional);

/// <param name="IsOn">Whether the order is ascending.</param>
public sealed record SaveSelectCharacterConditionalSortOrderAction(bool IsOn);

/// <summary>Presents a costume that the player has just received for the first time.</summary>
/// <param name="ExtraItemId">A voice that came with the costume; 0 for none.</param>
public sealed record RequestCharacterAnotherCostumeEffectAction(int CostumeId, int ExtraItemId = 0);

public sealed record ChangeSelectCharacterAction(int UniqId);

/// <summary>
/// Calculates the power of a courier with its keepsakes. The result is in <see cref="CharacterStore.CharacterAllPower"/> when Publish returns.
/// </summary>
public sealed record GetCharacterAllPowerAction(IPlayableCharacterEntity Character,
    IReadOnlyList<(ICardEntity Card, int Level, int LimitBreakCount)> SupportCards);
