/*
 * Looks up voice packs by scanning the master rows; an id without a row gives null, which
 * ShopPackMasterAPI.IsHeld takes as not held.
 */
namespace Ostra;

/// <summary>Packs of voices.</summary>
public static class VoicePackMasterAPI
{
    public static IReadOnlyList<VoicePackEntity> GetRows() => DataContainers.Instance.Outgame.VoicePackList.OrEmpty();
    public static VoicePackEntity? Find(int voicePackId) => GetRows().FirstOrDefault(row => row.VoicePackId == voicePackId);
}
