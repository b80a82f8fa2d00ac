/*
 * Looks up the voice of each bought pack and unlocks the ones the player lacks, within the
 * transaction that Run of the base class opens.
 */
namespace Ostra;

/// <summary>Unlocks voices that were bought but never granted.</summary>
public sealed class HideoutVoicePackFix() : DataRepair("enable_fix_miid_009")
{
    protected override bool IsDone(PlayerIncidentFixRecord record) => record.IsFixMiid009;
    protected override void Finish(PlayerIncidentFixRecord record, string outcome)
    {
        record.IsFixMiid009 = true;
        record.Miid009FixState = outcome;
    }

    protected override string Repair()
    {
        var bought = ShopPackAPI.GetAll().Where(pack => pack.BuyCount > 0)
            .Select(pack => HideoutVoiceMasterAPI.GetVoiceOfPack(pack.ShopPackId)?.HideoutVoiceId ?? 0);
        // Zero marks a pack without a voice, and Distinct keeps a voice reached through two packs
        // from being passed twice.
        HideoutVoiceAPI.UnlockMany(bought.Where(voice => voice != 0 && !HideoutVoiceAPI.IsUnlocked(voice)).Distinct().ToArray());
        return "Complete";
    }
}
