namespace Ostra.Stores;

public enum DeckValidationCode { Success = 0, EmptyHeadSlot = 1, SameCharacter = 2, SameCard = 3, EquipCardInEmptySlot = 4 }

/// <param name="Message">The number of the fault, followed by that of the deck, slot, courier or card that has it.</param>
public sealed record DeckValidationResult(DeckValidationCode Code, string Message)
{
    public static DeckValidationResult Success { get; } = new(DeckValidationCode.Success, "");
}

static class DeckValidation
{
    /// <summary>Each deck needs a leader, and can contain a courier only once. The same courier can be in several decks.</summary>
    public static DeckValidationResult OfDecks(IReadOnlyList<DeckSlotDto> slots)
    {
        if (slots.FirstOrDefault(slot => slot.SlotNumber == 1 && slot.Character.ItemId == 0) is { } headless)
            return new(DeckValidationCode.EmptyHeadSlot, $"7501_{headless.DeckId}");
        var results = slots.GroupBy(slot => slot.DeckId).Select(OfTeam);
        return results.FirstOrDefault(result => result.Code != DeckValidationCode.Success) ?? DeckValidationResult.Success;
    }

    /// <summary>In these slots, no courier or card can appear twice, and an empty slot can't have cards.</summary>
    public static DeckValidationResult OfTeam(IEnumerable<DeckSlotDto> team)
    {
        var slots = team.ToList();
        if (FindDuplicate(slots.Select(slot => slot.Character.ItemId)) is > 0 and var character)
            return new(DeckValidationCode.SameCharacter, $"7502_{character}");
        if (slots.Find(slot => slot.Character.ItemId == 0 && slot.Cards().Any(card => card != 0)) is { } empty)
            return new(DeckValidationCode.EquipCardInEmptySlot, $"7504_{empty.SlotNumber}");
        if (FindDuplicate(slots.SelectMany(slot => slot.Cards())) is > 0 and var card)
            return new(DeckValidationCode.SameCard, $"7503_{card}");
        return DeckValidationResult.Success;
    }

    static int FindDuplicate(IEnumerable<int> ids) =>
        ids.Where(id => id > 0).GroupBy(id => id).FirstOrDefault(group => group.Count() > 1)?.Key ?? 0;
}
