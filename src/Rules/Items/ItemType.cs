namespace Ostra;

/// <summary>
/// Every kind of thing that can be owned, paid or received. Master data, the backend and stored texts know them by number and by name.
/// </summary>
public enum ItemType
{
    None = 0, Character = 1, SupportCard = 2, Furniture = 3, Stamina = 4, OstraCoin = 5, Coin = 6, FreeCoin = 7, AllCoin = 8,
    Emblem = 9,
    CharacterExpUpS = 10, CharacterExpUpM = 11, CharacterExpUpL = 12, CharacterExpUpXL = 13,
    SupportCardExpUpS = 20, SupportCardExpUpM = 21, SupportCardExpUpL = 22, SupportCardExpUpXL = 23,
    CharacterSkillExpUpRedS = 30, CharacterSkillExpUpRedM = 31, CharacterSkillExpUpRedL = 32,
    CharacterSkillExpUpYellowS = 40, CharacterSkillExpUpYellowM = 41, CharacterSkillExpUpYellowL = 42,
    CharacterSkillExpUpBlueS = 50, CharacterSkillExpUpBlueM = 51, CharacterSkillExpUpBlueL = 52,
    CharacterSkillExpUpGreenS = 60, CharacterSkillExpUpGreenM = 61, CharacterSkillExpUpGreenL = 62,
    CharacterSkillExpUpPurpleS = 70, CharacterSkillExpUpPurpleM = 71, CharacterSkillExpUpPurpleL = 72,
    CharacterLimitBreak1 = 80, CharacterLimitBreak2 = 81, CharacterLimitBreak3 = 82, CharacterLimitBreakPersonal = 83,
    SupportCardLimitBreak1 = 90, SupportCardLimitBreak2 = 91, SupportCardLimitBreak3 = 92,
    GachaTicket = 100,
    ImmediateGachaDefinite3 = 200, ImmediateGachaDefiniteCharacter3 = 201, ImmediateGachaDefiniteSupportCard3 = 202,
    ImmediateGachaDefinitePickup = 203, ImmediateGachaDefiniteSelect = 204, ImmediateGachaRateDoubleCharacter3 = 205,
    HideoutBackGround = 301,
    StageClear = 400, StageAllClear = 401, GoldPass = 402, PremiumPlayerPass = 403, PlatinumPass = 404,
    PremiumCharaTrainingPass = 405, PremiumStageClearPass = 406,
    ChallengeTicket = 500,
    MarathonEventPoint = 600, RaidEventPoint = 601, IdleEventPoint = 602,
    HideoutLocation = 700,
    AnotherCostume = 800,
    ImmediateBoostTime = 900,
    Gasoline = 1000,
    Bolt = 1100, PartsExpUp = 1101, Parts = 1110, ImmediatePartsGacha = 1120,
    SkipTicket = 1200, TrainingBoost = 1201,
    TradeTicket = 1300, TradeSupportCardTicket = 1301,
    CharacterAwakeningStar = 1400,
    CollectingItem = 1500,
    CollectingVipGoldPass = 1600, CollectingVipPlatinumPass = 1601,
    MiniGameNutsPlayCount = 1700, MiniGameNutsRevertCount = 1701,
    ExchangeEventItem = 1800,
    FesGachaCoin = 1900,
    Lottery = 2000,
    Scratch = 2100,
    VoicePack = 3000, SkillVoice = 3001, HideoutVoice = 3002,
    RealGoods = 4000,
}
