using static Ostra.ItemType;

namespace Ostra;

/// <summary>The frame of a thumbnail tells how precious the thing in it is. The number names its pictures.</summary>
public enum ThumbFrame { None = 0, Silver = 1, Gold = 2, Rainbow = 3, Purple = 4, Red = 5, Aqua = 6 }

public static class ThumbFrames
{
    /// <param name="rarity">Stars; only some kinds have them.</param>
    public static ThumbFrame Of(ItemType type, int rarity) => type switch
    {
        Character or AnotherCostume => ByStars(rarity, highest: 4),
        SupportCard or CharacterLimitBreakPersonal or TradeTicket or TradeSupportCardTicket => ByStars(rarity, highest: 3),
        Parts => ByStars(rarity, highest: 5),
        _ => Of(type),
    };

    public static ThumbFrame Of(ItemType type) => type switch
    {
        GachaTicket or Furniture or OstraCoin or CharacterExpUpS or CharacterExpUpM or SupportCardExpUpS or SupportCardExpUpM
            or CharacterSkillExpUpRedS or CharacterSkillExpUpYellowS or CharacterSkillExpUpBlueS or CharacterSkillExpUpGreenS
            or CharacterSkillExpUpPurpleS or CharacterLimitBreak1 or SupportCardLimitBreak1 or HideoutBackGround or FesGachaCoin => ThumbFrame.Silver,
        Stamina or Emblem or CharacterExpUpL or SupportCardExpUpL or CharacterSkillExpUpRedM or CharacterSkillExpUpYellowM
            or CharacterSkillExpUpBlueM or CharacterSkillExpUpGreenM or CharacterSkillExpUpPurpleM or CharacterLimitBreak2
            or SupportCardLimitBreak2 or GoldPass or Bolt or PartsExpUp or SkipTicket or CollectingVipGoldPass => ThumbFrame.Gold,
        Coin or FreeCoin or AllCoin or CharacterExpUpXL or SupportCardExpUpXL or CharacterSkillExpUpRedL or CharacterSkillExpUpYellowL
            or CharacterSkillExpUpBlueL or CharacterSkillExpUpGreenL or CharacterSkillExpUpPurpleL or CharacterLimitBreak3
            or SupportCardLimitBreak3 or PremiumPlayerPass or PlatinumPass or PremiumStageClearPass or ImmediatePartsGacha
            or CharacterAwakeningStar or VoicePack or SkillVoice or HideoutVoice => ThumbFrame.Rainbow,
        TrainingBoost or CollectingVipPlatinumPass => ThumbFrame.Purple,
        >= ImmediateGachaDefinite3 and <= ImmediateGachaRateDoubleCharacter3 => ThumbFrame.Aqua,
        _ => ThumbFrame.None,
    };

    // The frames up to Red stand in the order of the stars.
    static ThumbFrame ByStars(int stars, int highest) => stars >= 1 && stars <= highest ? (ThumbFrame)stars : ThumbFrame.None;
}
