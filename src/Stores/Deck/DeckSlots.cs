namespace Ostra.Stores;

/// <summary>Builds deck slots. A slot is never changed but replaced, so that editing doesn't affect the decks that are shown.</summary>
static class DeckSlots
{
    public static int[] Cards(this DeckSlotDto slot) => [slot.Card1.ItemId, slot.Card2.ItemId, slot.Card3.ItemId];

    /// <summary>A courier opens one card slot for each of its stars, up to three. What doesn't fit is dropped.</summary>
    public static DeckSlotDto Make(int deckId, int slotNumber, int characterId, params IReadOnlyList<int> cards)
    {
        if (characterId < 1)
            return new()
            {
                DeckId = deckId, SlotNumber = slotNumber,
                Character = new()
                {
                    ItemType = ItemType.Character, BackgroundRarity = 1,
                    Growth = new() { PieceColor = (PieceColor)1, Level = 1, Rarity = 1 }
                },
            };
        var battler = CharacterMasterAPI.GetCharacterBattleEntity(characterId);
        var owned = CharacterAPI.Find(characterId);
        var level = owned?.Level ?? 0;
        var limitBreakCount = owned?.LimitBreakCount ?? 0;
        var awakening = owned?.AwakeningStatus ?? 0;
        var rarity = battler is null ? 0 : CharacterMasterAPI.GetEffectiveRarity(battler, awakening);
        var power = battler is null ? null : CharacterMasterAPI.GetPower(battler, level, limitBreakCount, awakening);
        var built = Enumerable.Range(0, 3).Select(place => Card(rarity > place ? cards.ElementAtOrDefault(place) : 0)).ToArray();
        return new()
        {
            DeckId = deckId, SlotNumber = slotNumber, CharacterName = CharacterMasterAPI.GetCharacterEntity(characterId)?.SkinName ?? "",
            Power = (power?.TotalPower ?? 0) + built.Sum(card => card.Power),
            Character = new()
            {
                ItemType = ItemType.Character, ItemId = characterId, BackgroundRarity = rarity,
                Growth = new()
                {
                    PieceColor = (PieceColor)(battler?.PieceColor ?? 0), Level = level, LimitBreakCount = limitBreakCount, Rarity = rarity,
                },
            },
            Card1 = built[0].Thumbnail, Card1Unlocked = rarity > 0,
            Card2 = built[1].Thumbnail, Card2Unlocked = rarity > 1,
            Card3 = built[2].Thumbnail, Card3Unlocked = rarity > 2,
        };
    }

    static (ThumbnailDto Thumbnail, int Power) Card(int cardId)
    {
        if (cardId == 0 || SupportCardMasterAPI.GetSupportCardEntity(cardId) is not { } card)
            return (new() { ItemType = ItemType.SupportCard }, 0);
        return (SupportCardAPI.ThumbnailOf(card), SupportCardAPI.GetPower(card)?.TotalPower ?? 0);
    }

    /// <summary>Fills the slots in the given order, each with a courier and one keepsake per star, up to three. Slots that are left over are emptied.</summary>
    public static void Fill(List<DeckSlotDto> slots, IEnumerable<int> places, IReadOnlyList<PlayableCharacterEntity> characters,
        IEnumerable<int> cards)
    {
        var rest = new Queue<int>(cards);
        var next = 0;
        foreach (var place in places)
        {
            var slot = slots[place];
            if (next >= characters.Count)
            {
                slots[place] = Make(slot.DeckId, slot.SlotNumber, 0);
                continue;
            }
            var character = characters[next++];
            slots[place] = Make(slot.DeckId, slot.SlotNumber, character.UniqId,
                [.. Enumerable.Range(0, Math.Clamp(character.Rarity, 1, 3)).TakeWhile(_ => rest.Count > 0).Select(_ => rest.Dequeue())]);
        }
    }

    public static IEnumerable<PlayableCharacterEntity> OwnedCharacters() =>
        CharacterAPI.GetAll().Select(owned => CharacterMasterAPI.GetCharacterBattleEntity(owned.UniqId)).OfType<PlayableCharacterEntity>();

    public static IOrderedEnumerable<PlayableCharacterEntity> ByPower(this IEnumerable<PlayableCharacterEntity> characters) =>
        characters.OrderByDescending(character => CharacterAPI.GetParameters(character)?.TotalPower ?? 0);

    public static IEnumerable<int> OwnedCardsByPower() => SupportCardAPI.GetAll()
        .Select(owned => SupportCardMasterAPI.GetSupportCardEntity(owned.UniqId)).OfType<CardEntity>()
        .OrderByDescending(card => SupportCardAPI.GetPower(card)?.TotalPower ?? 0).Select(card => card.UniqId);
}
