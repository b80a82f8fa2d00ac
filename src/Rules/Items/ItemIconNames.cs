using static Ostra.ItemType;

namespace Ostra;

/// <summary>The middle of the names of icon files. Some have a place for the id.</summary>
public static class ItemIconNames
{
    static readonly string[] Colours = ["red", "yellow", "blue", "green", "purple"];

    public static string Get(ItemType type)
    {
        if (type == None) return "";
        if (Find(type) is { } name) return name;
        Log.Error($"ItemType is null. ItemType : {(int)type}");
        return "";
    }

    static string? Find(ItemType type) => type switch
    {
        Stamina => "stamina",
        OstraCoin => "coin",
        Coin or FreeCoin or AllCoin => "dia",
        Emblem => "emblem",
        >= CharacterExpUpS and <= CharacterExpUpXL => $"yakisoba_{type - CharacterExpUpS + 1:D2}",
        >= SupportCardExpUpS and <= SupportCardExpUpXL => $"megaphone_{type - SupportCardExpUpS + 1:D2}",
        // Ten numbers for each colour, three sizes of each.
        >= CharacterSkillExpUpRedS and <= CharacterSkillExpUpPurpleL =>
            $"skillbook_{(int)type % 10 + 1:D2}_{Colours[(type - CharacterSkillExpUpRedS) / 10]}",
        >= CharacterLimitBreak1 and <= CharacterLimitBreak3 => $"omamori_chara_{type - CharacterLimitBreak1 + 1:D2}",
        >= SupportCardLimitBreak1 and <= SupportCardLimitBreak3 => $"omamori_card_{type - SupportCardLimitBreak1 + 1:D2}",
        ImmediateGachaDefiniteSelect => "ImmediateGachaDefiniteFavoriteCharacter3",
        ItemType.GachaTicket or >= ImmediateGachaDefinite3 and <= ImmediateGachaRateDoubleCharacter3 or PremiumCharaTrainingPass =>
            type.ToString(),
        GoldPass => "gold_pass",
        PlatinumPass => "platinum_pass",
        PremiumStageClearPass => "PremiumClearPass",
        ChallengeTicket => "ticket_raid",
        MarathonEventPoint or RaidEventPoint => "ep",
        IdleEventPoint => "dp",
        Gasoline => "gasoline",
        Bolt => "skilldeck_bolt_01",
        PartsExpUp => "skilldeck_partsbook_01",
        Parts => "skilldeck_p",
        ImmediatePartsGacha => "skilldeck_partsbox",
        SkipTicket => "skip_clock",
        TrainingBoost => "boost_ticket",
        TradeTicket => "trade_ticket",
        TradeSupportCardTicket => "trade_chara_silhouette",
        CharacterAwakeningStar => "awakening_star",
        CollectingItem => "collecting_{0:D3}",
        CollectingVipGoldPass => "collecting_gold_pass",
        CollectingVipPlatinumPass => "collecting_platinum_pass",
        MiniGameNutsPlayCount or MiniGameNutsRevertCount => "nuts",
        ExchangeEventItem => "exchange_event_{0:D3}",
        FesGachaCoin => "coin_fes",
        ItemType.Lottery => "lottery",
        ItemType.Scratch => "scratch_lottery",
        SkillVoice => "skill_voice",
        HideoutVoice => "hideout_voice",
        _ => null,
    };
}
