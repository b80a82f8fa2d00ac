/*
 * Stores teams as one row per place in Player.PlayerDeckList, and all writes go through Store.
 * Initialize has to fill the list first, because ApplyEdits looks up existing rows and adds none.
 * The stage conditions read only the deck selected in StatusAPI: Members yields its couriers,
 * Characters and Rarities look up their data, and Fits compares the matches with the count.
 */
namespace Ostra;

/// <summary>The player's teams: ten decks of six places.</summary>
public static class DeckAPI
{
    const int DeckCount = 10, SlotCount = 6, FirstCharacter = 1;

    public static IReadOnlyList<PlayerDeckRecord> GetAll() => Player.PlayerDeckList;

    public static void Initialize()
    {
        // Any existing row stops this, so saved teams are never overwritten.
        if (Player.PlayerDeckList.Count > 0) return;
        // Gives 10 x 6 = 60 rows. In each deck, place 1 gets courier 1 and an unlocked first card
        // slot; places 2 to 6 start with 0, which means empty.
        var places = from deck in Enumerable.Range(1, DeckCount)
                     from slot in Enumerable.Range(1, SlotCount)
                     select new PlayerDeckRecord
                     {
                         DeckId = deck, DeckSlotNumber = slot, ChracterSlot = slot == 1 ? FirstCharacter : 0, UnlockCardSlot1 = slot == 1,
                     };
        Store.AddList([.. places]);
    }

    public static List<PlayerDeckRecord> GetCurrentDeck()
    {
        var deck = StatusAPI.GetUseDeckId();
        return Player.PlayerDeckList.FindAll(row => row.DeckId == deck);
    }

    /// <summary>
    /// Null if the current deck has no rows.
    /// </summary>
    public static PlayerDeckRecord? GetCurrentLeader() => GetCurrentDeck().FirstOrDefault();

    /// <summary>
    /// Runs all edits in one transaction. The name and power in an edit are not written, only the
    /// ids and unlock flags.
    /// </summary>
    public static void ApplyEdits(IReadOnlyList<DeckSlotDto> edits) => Store.InTransaction(() =>
    {
        foreach (var edit in edits)
        {
            // Slot numbers repeat in each deck, so only the pair of deck and slot identifies a
            // row.
            var slot = Player.PlayerDeckList.Find(row => row.DeckId == edit.DeckId && row.DeckSlotNumber == edit.SlotNumber);
            Store.Change(slot, row =>
            {
                row.ChracterSlot = edit.Character.ItemId;
                row.CardSlot1 = edit.Card1.ItemId;
                row.UnlockCardSlot1 = edit.Card1Unlocked;
                row.CardSlot2 = edit.Card2.ItemId;
                row.UnlockCardSlot2 = edit.Card2Unlocked;
                row.CardSlot3 = edit.Card3.ItemId;
                row.UnlockCardSlot3 = edit.Card3Unlocked;
            });
        }
    });

    // Conditions that a stage can set for the current deck. For the Has methods, at least `count` members must match, or all if it is 0.

    public static bool HasPieceColor(PieceColor color, int count) =>
        Fits(count, Members().Select(CharacterMasterAPI.GetCharacterBattleEntity).OfType<PlayableCharacterEntity>(), row => row.PieceColor == (int)color);

    /// <summary>
    /// A courier matches by either of its two character ids, but counts once.
    /// </summary>
    public static bool HasCharacter(int characterId, int count) =>
        Fits(count, Characters(), row => row.CharacterId == characterId || row.CharacterId1 == characterId);
    public static bool HasCard(int uniqId, int count) => Fits(count, Characters(), row => row.UniqId == uniqId);
    public static bool HasRarity(int rarity, int count) => Fits(count, Rarities(), member => member == rarity);
    public static bool HasRarityAtMost(int rarity, int count) => Fits(count, Rarities(), member => member <= rarity);
    public static bool IsMemberCount(int count) => Members().Count() == count;
    public static bool IsMemberCountAtMost(int count) => Members().Count() <= count;

    /// <summary>
    /// Empty places hold 0 and are dropped here, so they never count as members.
    /// </summary>
    static IEnumerable<int> Members() => GetCurrentDeck().Select(row => row.ChracterSlot).Where(uniqId => uniqId > 0);
    static IEnumerable<CharacterEntity> Characters() => Members().Select(CharacterMasterAPI.GetCharacterEntity).OfType<CharacterEntity>();

    /// <summary>
    /// Couriers that lack battle data or that the player doesn't own are left out, so they neither
    /// match nor fail a condition.
    /// </summary>
    static IEnumerable<int> Rarities() =>
        from character in Characters()
        let battler = CharacterMasterAPI.GetCharacterBattleEntity(character.UniqId)
        let owned = CharacterAPI.Find(character.UniqId)
        where battler is not null && owned is not null
        select CharacterMasterAPI.GetEffectiveRarity(battler, owned.AwakeningStatus);

    /// <summary>
    /// With 3 matches among 5 members, a count of 2 is met and 4 is not; 0 fails because two
    /// members don't match. An empty team meets a count of 0.
    /// </summary>
    static bool Fits<T>(int count, IEnumerable<T> members, Func<T, bool> fits) =>
        count > 0 ? members.Count(fits) >= count : members.All(fits);
}
