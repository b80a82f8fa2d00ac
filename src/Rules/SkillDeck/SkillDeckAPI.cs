/*
 * Stores which part is in which slot as rows keyed by deck id and part type, with the part's id in
 * PartSlot. InitializeDeck creates a row per type for a deck without rows, GetDeck reads them, and
 * SaveDeck writes slots back in one transaction.
 */
namespace Ostra;

/// <summary>Which part sits in each slot of the player's bike.</summary>
public static class SkillDeckAPI
{
    static List<PlayerSkillDeckRecord> Rows => Player.PlayerSkillDeckList;

    public static IReadOnlyList<PlayerSkillDeckRecord> GetAll() => Rows;
    public static IReadOnlyList<IPlayerSkillDeckRecordView> GetDeck(int skillDeckId) => Rows.FindAll(row => row.SkillDeckId == skillDeckId);

    public static void InitializeDeck(int skillDeckId)
    {
        // A single row of the deck is enough to stop here, so an existing deck is never reset.
        if (Rows.Exists(row => row.SkillDeckId == skillDeckId)) return;
        Store.AddList(SkillDeckPartAPI.AllTypes.Select(type => new PlayerSkillDeckRecord
        {
            SkillDeckId = skillDeckId, PartsType = (int)type,
        }).ToList());
    }

    public static void SaveDeck(IReadOnlyList<IPlayerSkillDeckRecordView> slots) => Store.InTransaction(() =>
    {
        foreach (var slot in slots)
        {
            var known = Rows.Find(row => row.SkillDeckId == slot.SkillDeckId && row.PartsType == slot.PartsType);
            if (!Store.Change(known, row => row.PartSlot = slot.PartSlot))
                Store.Add(new PlayerSkillDeckRecord { SkillDeckId = slot.SkillDeckId, PartsType = slot.PartsType, PartSlot = slot.PartSlot });
        }
    });
}
