/*
 * Finds skill voices by their own id or by courier, and leaves out those that aren't open, except
 * in the full list.
 */
namespace Ostra;

/// <summary>The lines that couriers call out with their skill.</summary>
public static class MainSkillVoiceMasterAPI
{
    static readonly MasterIndex<MainSkillVoiceEntity, int> Voices = new(row => row.MainSkillVoiceId),
        VoicesByCharacter = new(row => row.CharacterUniqId);

    static List<MainSkillVoiceEntity>? Rows => DataContainers.Instance.Outgame.MainSkillVoiceList;

    public static IReadOnlyList<MainSkillVoiceEntity> GetVoiceEntities() => Rows.OrEmpty();
    /// <summary>
    /// Goes through all rows of the id, so a closed row doesn't hide an open one.
    /// </summary>
    public static MainSkillVoiceEntity? GetVoice(int mainSkillVoiceId) =>
        Voices.All(Rows, mainSkillVoiceId).FirstOrDefault(row => row.IsOpen());
    /// <summary>
    /// The index narrows the rows to the courier; number and opening are then checked row by row.
    /// </summary>
    public static MainSkillVoiceEntity? GetVoiceOf(int characterUniqId, int voiceNumber) =>
        VoicesByCharacter.All(Rows, characterUniqId).FirstOrDefault(row => row.VoiceNumber == voiceNumber && row.IsOpen());
    public static List<MainSkillVoiceEntity> GetVoicesOf(int characterUniqId) =>
        [.. VoicesByCharacter.All(Rows, characterUniqId).Where(row => row.IsOpen())];
}
