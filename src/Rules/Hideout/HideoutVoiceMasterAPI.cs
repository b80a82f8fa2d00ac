namespace Ostra;

/// <summary>What couriers say in the hideout; it is sold in packs.</summary>
public static class HideoutVoiceMasterAPI
{
    public static IReadOnlyList<HideoutVoiceEntity> GetAll() => DataContainers.Instance.Hideout.HideoutVoiceList.OrEmpty();

    public static HideoutVoiceEntity? GetVoice(int hideoutVoiceId)
    {
        var voice = GetAll().FirstOrDefault(row => row.HideoutVoiceId == hideoutVoiceId);
        if (voice is null) Log.Info($"hideoutVoiceId: {hideoutVoiceId} のハイドアウトボイスはマスタに登録されていません (missing in the master data)");
        return voice;
    }

    public static HideoutVoiceEntity? GetVoiceOfPack(int packId) => GetAll().FirstOrDefault(row => row.PackId == packId);

    /// <summary>What a courier says when it is tapped.</summary>
    public static ContactVoiceEntity[] GetContactVoices(int characterUniqId, IReadOnlySet<int> kinds) =>
        [.. DataContainers.Instance.Hideout.ContactVoiceList.OrEmpty()
            .Where(row => row.CharacterUniqId == characterUniqId && kinds.Contains(row.VoiceType))];
}
