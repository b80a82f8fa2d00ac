/*
 * Decides which voice packs to offer in the hideout and lists the hideout voices that the player
 * has unlocked. AppealablePacks filters the shop's packs but doesn't look at HasShownToday, so a
 * caller that wants the daily limit must check both. MarkAppealed passes on that a pack has been
 * offered.
 */
namespace Ostra;

/// <summary>
/// PackId is declared again to give it a setter. It counts for equality and the hash code, so don't
/// change it while the record is in a set or used as a key.
/// </summary>
public sealed record VoicePackDTO(int PackId, int CharacterId)
{
    public int PackId { get; set; } = PackId;
}

public sealed record HideoutVoiceDTO(int HideoutVoiceId, int PackId, int CharacterId);

/// <summary>Offers the voices of couriers that the player has, once for each pack.</summary>
public static class VoicePackAppeal
{
    /// <summary>Whether a pack has been offered today, which is enough for one day.</summary>
    public static bool HasShownToday => ShopAppealAPI.GetAll().Any(row => !row.IsCoin
        && ShopAppealMasterAPI.GetAppeal(ShopAppealKind.ShopPackGachaGetSkinVoiceChara, row.ShopItemId) is not null
        && !TimeUtility.HasDayChangedSince(TimeUtility.ParseToSeconds(row.LatestAppealDate)));

    /// <summary>Returns the packs to offer. They have been on sale for long enough that the player could have found them alone.</summary>
    public static IReadOnlyList<VoicePackDTO> AppealablePacks(DateTime now)
    {
        var delay = CommonConstants.GetInt("voice_pack_appeal_delay_sec_in_hideout", 3600);
        return [.. DataContainers.Instance.Outgame.ShopPackList.OrEmpty().Where(IsAppealable)
            .Select(pack => new VoicePackDTO(pack.ShopPackId, pack.SaleConditionParameter))];

        // A pack must pass all the checks. For this sale condition, SaleConditionParameter is a
        // courier id, which is why it is looked up as one and returned as CharacterId.
        bool IsAppealable(ShopPackEntity pack)
        {
            if (pack.SaleConditionType != (int)ShopAppealCondition.GachaGetSkinVoiceChara || !pack.IsOpen()) return false;
            if (Player.PlayerHideoutPackAppealStatusList.Exists(row => row.PackId == pack.ShopPackId && row.IsAppealed)) return false;
            if (CharacterLook.Owned(pack.SaleConditionParameter) is null || !ShopPackMasterAPI.IsSkinVoicePackOffered(pack)) return false;
            if (Player.PlayerShopPackList.Exists(row => row.ShopPackId == pack.ShopPackId && row.BuyCount > 0)) return false;
            // With a start at 10:00 and a delay of 3600 seconds, the pack is offered after 11:00,
            // but not at 11:00 exactly.
            return now > TimeUtility.FromSeconds(TimeUtility.ParseToSeconds(pack.StartDate) + delay);
        }
    }

    /// <summary>
    /// A voice without a master row is logged and skipped, so the result can be shorter than the
    /// unlocked list.
    /// </summary>
    public static IReadOnlyList<HideoutVoiceDTO> UnlockedHideoutVoices()
    {
        var voices = new List<HideoutVoiceDTO>();
        foreach (var owned in HideoutVoiceAPI.GetUnlocked())
        {
            if (DataContainers.Instance.Hideout.HideoutVoiceList?.Find(row => row.HideoutVoiceId == owned.HideoutVoiceId) is { } voice)
                voices.Add(new(voice.HideoutVoiceId, voice.PackId, voice.CharacterUniqId));
            else Log.Error($"hideoutVoiceId: {owned.HideoutVoiceId} のハイドアウトボイスはマスタに登録されていません (missing in the master data)");
        }
        return voices;
    }

    public static void MarkAppealed(int packId) => HideoutPresentAPI.SetPackAppealed(packId, true);
}
