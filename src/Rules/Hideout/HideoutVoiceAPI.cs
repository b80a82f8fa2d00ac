/*
 * Reads and extends the player's list of hideout voices, where a voice counts as unlocked only if
 * its row also has IsUnlock set.
 */
namespace Ostra;

/// <summary>The hideout voices that the player has unlocked.</summary>
public static class HideoutVoiceAPI
{
    public static IReadOnlyList<PlayerHideoutVoiceInventoryRecord> GetAll() => Player.PlayerHideoutVoiceInventoryList;
    public static bool IsUnlocked(int hideoutVoiceId) =>
        Player.PlayerHideoutVoiceInventoryList.Exists(row => row.HideoutVoiceId == hideoutVoiceId && row.IsUnlock);
    public static List<PlayerHideoutVoiceInventoryRecord> GetUnlocked() =>
        Player.PlayerHideoutVoiceInventoryList.FindAll(row => row.IsUnlock);

    public static void Unlock(int hideoutVoiceId) => UnlockMany([hideoutVoiceId]);
    /// <summary>
    /// Repeated ids and voices that are already unlocked are left out: for 4, 4 and 7, with 7
    /// unlocked, only one row for 4 is added.
    /// </summary>
    public static void UnlockMany(IEnumerable<int> hideoutVoiceIds) =>
        Store.AddList(hideoutVoiceIds.Distinct().Where(id => !IsUnlocked(id))
            .Select(id => new PlayerHideoutVoiceInventoryRecord { HideoutVoiceId = id, IsUnlock = true }).ToList());
}
