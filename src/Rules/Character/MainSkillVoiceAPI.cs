/*
 * Combines the player's voice records with the voice master data. Lookups take the open voices
 * from the master data first and then keep those with a record; Unlock adds such a record to the
 * store.
 */
namespace Ostra;

/// <summary>The skill voices that the player has unlocked. Number 0 is the default one, which every courier has.</summary>
public static class MainSkillVoiceAPI
{
    public static IReadOnlyList<PlayerMainSkillVoiceInventoryRecord> GetAll() => Player.PlayerMainSkillVoiceInventoryList;
    public static PlayerMainSkillVoiceInventoryRecord? Find(int mainSkillVoiceId) =>
        Player.PlayerMainSkillVoiceInventoryList.Find(row => row.MainSkillVoiceId == mainSkillVoiceId);

    /// <summary>
    /// Null covers both a voice that doesn't exist or isn't open and one that the player hasn't
    /// unlocked.
    /// </summary>
    public static MainSkillVoiceEntity? FindUnlockedVoice(int characterUniqId, int voiceNumber)
    {
        if (MainSkillVoiceMasterAPI.GetVoiceOf(characterUniqId, voiceNumber) is not { } voice) return null;
        return IsUnlocked(voice) ? voice : null;
    }

    public static List<MainSkillVoiceEntity> GetUnlockedVoices(int characterUniqId) =>
        [.. MainSkillVoiceMasterAPI.GetVoicesOf(characterUniqId).Where(IsUnlocked)];
    public static bool HasUnlockedVoice(int characterUniqId) => MainSkillVoiceMasterAPI.GetVoicesOf(characterUniqId).Any(IsUnlocked);
    /// <summary>
    /// Number 0 needs no record, but even then the player must own the courier.
    /// </summary>
    public static bool IsVoiceUsable(int characterUniqId, int voiceNumber) =>
        CharacterAPI.IsOwned(characterUniqId) && (voiceNumber == 0 || FindUnlockedVoice(characterUniqId, voiceNumber) is not null);

    /// <summary>
    /// Returns false without storing anything if the voice isn't open or already has a record, so a
    /// repeated call adds no duplicate.
    /// </summary>
    public static bool Unlock(int mainSkillVoiceId)
    {
        if (MainSkillVoiceMasterAPI.GetVoice(mainSkillVoiceId) is null || Find(mainSkillVoiceId) is not null) return false;
        Store.Add(new PlayerMainSkillVoiceInventoryRecord { MainSkillVoiceId = mainSkillVoiceId, IsUnlock = true });
        return true;
    }

    static bool IsUnlocked(MainSkillVoiceEntity voice) => Find(voice.MainSkillVoiceId) is not null;
}
