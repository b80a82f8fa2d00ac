/*
 * Manages the player's rows for extra outfits: gaining them, wearing them and clearing their new
 * marks. Player rows hold only the outfit's ID, so questions about a character first ask
 * AnotherCostumeMasterAPI for that character's outfits and then pick the player's rows among them.
 * Acquire is the entry that checks master data and reports what happened, and it leaves the adding
 * of a row to AddNew. Wearing is a flag on each row, and SetEquipped and UnequipAll set it for all
 * unlocked outfits of a character together.
 */
namespace Ostra;

/// <summary>The extra outfits that the player owns, and who wears one.</summary>
public static class AnotherCostumeAPI
{
    static List<PlayerAnotherCostumeRecord> Rows => Player.PlayerAnotherCostumeList;

    public static IReadOnlyList<PlayerAnotherCostumeRecord> GetAll() => Rows;
    public static int GetMaxPossession() => 1;
    public static PlayerAnotherCostumeRecord? Find(int costumeUniqId) => Rows.Find(row => row.AnotherCostumeUniqId == costumeUniqId);
    /// <summary>
    /// The row alone decides; neither PossessionCount nor IsUnlock is looked at.
    /// </summary>
    public static bool IsOwned(int costumeUniqId) => Find(costumeUniqId) is not null;
    public static List<PlayerAnotherCostumeRecord> FindAll(IReadOnlyCollection<int> costumeUniqIds) =>
        Rows.FindAll(row => costumeUniqIds.Contains(row.AnotherCostumeUniqId));
    public static List<PlayerAnotherCostumeRecord> GetUnlockedOfCharacter(int characterUniqId) =>
        OfCharacter(characterUniqId).FindAll(row => row.IsUnlock);
    public static bool HasAnyOfCharacter(int characterUniqId) => OfCharacter(characterUniqId).Count > 0;

    static List<PlayerAnotherCostumeRecord> OfCharacter(int characterUniqId) =>
        FindAll([.. AnotherCostumeMasterAPI.GetAnotherCostumeEntitiesOfCharacter(characterUniqId).Select(row => row.AnotherCostumeUniqId)]);

    /// <summary>
    /// None means that the character has no extra outfits in master data, while Lock means that
    /// there are some but the player has unlocked none.
    /// </summary>
    public static SlotState GetState(int characterUniqId)
    {
        if (AnotherCostumeMasterAPI.GetAnotherCostumeEntitiesOfCharacter(characterUniqId).Count == 0) return SlotState.None;
        var unlocked = GetUnlockedOfCharacter(characterUniqId);
        if (unlocked.Count == 0) return SlotState.Lock;
        return unlocked.Exists(row => row.IsEquip) ? SlotState.Equip : SlotState.UnLock;
    }

    public static AddResult Acquire(int costumeUniqId, RewardRoute route)
    {
        if (AnotherCostumeMasterAPI.GetAnotherCostumeEntity(costumeUniqId) is null) return AddResult.Failed;
        if (Find(costumeUniqId) is not { } owned) return AddNew(costumeUniqId, route) ? AddResult.Unlock : AddResult.Failed;
        // An outfit with a count above 0 is refused, which keeps the count at 1 at most. A row
        // with a count of 0 is set to 1 below and yields OstraCoin, with its other fields
        // unchanged.
        if (owned.PossessionCount > 0) return AddResult.Failed;
        Store.Change(owned, row => row.PossessionCount = 1);
        Report(costumeUniqId, route);
        return AddResult.OstraCoin;
    }

    public static bool AddNew(int costumeUniqId, RewardRoute route)
    {
        // This check keeps a single row for each outfit, which Find depends on because it returns
        // the first match.
        if (IsOwned(costumeUniqId))
        {
            Log.Error($"所持済みのアナザーコスチュームです: anotherCostumeUniqId={costumeUniqId} (an outfit that the player has already)");
            return false;
        }
        Store.Add(new PlayerAnotherCostumeRecord
        {
            AnotherCostumeUniqId = costumeUniqId, PossessionCount = 1, IsUnlock = true, IsNew = true, UnlockDate = NowText,
        });
        Report(costumeUniqId, route);
        return true;
    }

    static void Report(int costumeUniqId, RewardRoute route) =>
        ActionLog.Send(ActionLogType.AcquireItem, $"{ItemType.AnotherCostume},{costumeUniqId},1,{route}");

    /// <summary>Chooses an extra outfit. For skin 0, or a look that comes with an awakening, the outfit is taken off instead.</summary>
    public static void SetEquipped(int characterUniqId, SettingCostumeType type, int skinId)
    {
        if (type != SettingCostumeType.Default || skinId == 0)
        {
            UnequipAll(characterUniqId);
            return;
        }
        // This is null when the character has no outfit with that skin. Null equals no ID, so the
        // test below fails and nothing changes.
        var chosen = AnotherCostumeMasterAPI.GetAnotherCostumeEntity(characterUniqId, skinId)?.AnotherCostumeUniqId;
        var unlocked = GetUnlockedOfCharacter(characterUniqId);
        // A skin that is not unlocked leaves the present outfit on. Otherwise one pass sets the
        // chosen row and clears the others: with 11 and 12 unlocked and 12 chosen, 11 becomes
        // false and 12 true, so only one stays worn.
        if (unlocked.Exists(row => row.AnotherCostumeUniqId == chosen))
            Store.ChangeList(unlocked, row => row.IsEquip = row.AnotherCostumeUniqId == chosen);
    }

    public static void UnequipAll(int characterUniqId) =>
        Store.ChangeList(GetUnlockedOfCharacter(characterUniqId), row => row.IsEquip = false);
    /// <summary>
    /// Only rows that still carry the mark are passed on to be changed.
    /// </summary>
    public static void ClearNewFlags() => Store.ChangeList(Rows.FindAll(row => row.IsNew), row => row.IsNew = false);
}
