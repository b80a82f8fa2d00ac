/*
 * Stores the raid teams as one row per deck and slot, each holding a character and three cards.
 * InitializeDecks lays out the rows, and SaveSlots fills rows that exist without adding any, so
 * the layout has to come first.
 */
namespace Ostra;

/// <summary>The three teams that fight a raid one after the other.</summary>
public static class RaidDeckAPI
{
    const int SlotCount = 6;

    public static int DeckCount => RaidEventConstants.GetInt("raid_deck_max_count", 3);

    static List<PlayerRaidDeckRecord> Rows => Player.PlayerRaidDeckList;

    public static IReadOnlyList<PlayerRaidDeckRecord> GetAll() => Rows;
    public static List<PlayerRaidDeckRecord> GetDeck(int deckId) => Rows.FindAll(row => row.DeckId == deckId);
    /// <summary>
    /// One deck without a character makes this false. With no rows at all it is true, so it means
    /// something only after InitializeDecks.
    /// </summary>
    public static bool AllDecksHaveCharacter() => Rows.GroupBy(row => row.DeckId).All(deck => deck.Any(row => row.CharacterSlot > 0));
    public static bool IsCharacterInAnyDeck(int characterId) => Rows.Exists(row => row.CharacterSlot == characterId);

    public static void InitializeDecks()
    {
        // Any existing row stops the layout. Otherwise 3 decks give 18 rows, with decks and slots
        // counted from 1.
        if (Rows.Count > 0) return;
        Store.AddList([.. Enumerable.Range(1, DeckCount)
            .SelectMany(deck => Enumerable.Range(1, SlotCount)
                .Select(slot => new PlayerRaidDeckRecord { DeckId = deck, DeckSlotNumber = slot }))]);
    }

    public static void SaveSlots(IReadOnlyList<DeckSlotDto> edits) => Store.InTransaction(() =>
    {
        // Slots that aren't among the edits keep their contents.
        foreach (var edit in edits)
        {
            var slot = Rows.Find(row => row.DeckId == edit.DeckId && row.DeckSlotNumber == edit.SlotNumber);
            Store.Change(slot, row =>
            {
                row.CharacterSlot = edit.Character.ItemId;
                row.CardSlot1 = edit.Card1.ItemId;
                row.UnlockCardSlot1 = edit.Card1Unlocked;
                row.CardSlot2 = edit.Card2.ItemId;
                row.UnlockCardSlot2 = edit.Card2Unlocked;
                row.CardSlot3 = edit.Card3.ItemId;
                row.UnlockCardSlot3 = edit.Card3Unlocked;
            });
        }
    });
}
