/*
 * Holds one table with the fixed properties of item types, so that storage, shop, inventory and
 * icon code can ask here instead of each keeping its own list of types. The table is built once,
 * when ItemKind is first used, and isn't changed afterwards. Callers get a row through Of, which
 * answers for types without a row too, or go through the rows of a market section with InSection.
 * IsCounted and IsCurrency are derived from a row's storage. ItemInventoryAPI reads the storage to
 * decide which of its rows count as owned items, and ItemIconNames reads the icon.
 */
using static Ostra.ItemType;
using static Ostra.ItemStorage;
using static Ostra.ThumbFrame;
using Bags = Ostra.OwnedItemCategory;
using Market = Ostra.ShopCategory;

namespace Ostra;

/// <summary>Where the player's items of a type are stored.</summary>
public enum ItemStorage
{
    /// <summary>In the records of the feature that uses the items. InventoryStore.Routes passes granted items on to this feature.</summary>
    ByStore,
    /// <summary>
    /// One amount for the whole type, in a row of ItemInventoryAPI with an empty option id.
    /// GetAmount finds only such a row, and GetOwnedItems leaves out a row of this kind that has an
    /// option id. Moving a type here from CountedPerOption would therefore hide the amounts that
    /// players already have by option.
    /// </summary>
    Counted,
    /// <summary>Counted for each option: a bell for one courier can't be used for another.</summary>
    CountedPerOption,
    /// <summary>
    /// Held as a balance and not as a row of ItemInventoryAPI, so IsCounted is false. The coins and
    /// the gacha tickets are here; the tickets do have an id, but IsCurrency excludes them, as they
    /// pay for draws and not for goods.
    /// </summary>
    InWallet,
}

/// <summary>The properties of an item type. Each type has a row in the table below.</summary>
/// <param name="Icon">The middle part of its icon's file name, see <see cref="ItemIconNames"/>. Empty if each item has its own picture.</param>
/// <param name="Frame">Shows how precious it is. If the type has <paramref name="Stars"/>, each item's own number of stars decides instead.</param>
/// <param name="ShopSection">The section of the market that can sell it, or null.</param>
/// <param name="InventoryTab">The tab that shows it in the list of owned items.</param>
/// <param name="Stars">The highest number of stars that such an item can have; 0 if they have none.</param>
public sealed record ItemKind(ItemType Type, string Icon, ThumbFrame Frame, ItemStorage Storage, Market? ShopSection = null, Bags InventoryTab = Bags.None, int Stars = 0)
{
    /// <summary>
    /// ItemType and ThumbFrame both have a None and both are imported above, so the bare name would
    /// be ambiguous in the table. Every row with Stars uses this frame, since the item's own stars
    /// decide there.
    /// </summary>
    const ThumbFrame Plain = ThumbFrame.None;

    /// <summary>
    /// A second row for the same type makes ToDictionary throw, and then every use of ItemKind
    /// fails, not just that type. A type without a row raises no error here; Of gives it Unknown.
    /// Arguments left out mean that no market section sells the type, that it has no inventory tab
    /// and that it has no stars. An icon with a placeholder still has to be formatted with the
    /// item's id: collecting_{0:D3} becomes collecting_007 for id 7.
    /// </summary>
    static readonly Dictionary<ItemType, ItemKind> Kinds = new ItemKind[]
    {
        new(Character, "", Plain, ByStore, Market.Other, Stars: 4),
        new(SupportCard, "", Plain, ByStore, Market.Other, Stars: 3),
        new(Furniture, "", Silver, ByStore, Market.Furniture),
        new(Stamina, "stamina", Gold, ByStore, Market.Other),
        new(OstraCoin, "coin", Silver, InWallet, Market.Other),
        new(Coin, "dia", Rainbow, InWallet, Market.Other),
        new(FreeCoin, "dia", Rainbow, InWallet, Market.Other),
        new(AllCoin, "dia", Rainbow, InWallet, Market.Other),
        new(Emblem, "emblem", Gold, ByStore),
        new(CharacterExpUpS, "yakisoba_01", Silver, Counted, Market.Item, Bags.Powerup),
        new(CharacterExpUpM, "yakisoba_02", Silver, Counted, Market.Item, Bags.Powerup),
        new(CharacterExpUpL, "yakisoba_03", Gold, Counted, Market.Item, Bags.Powerup),
        new(CharacterExpUpXL, "yakisoba_04", Rainbow, Counted, Market.Item, Bags.Powerup),
        new(SupportCardExpUpS, "megaphone_01", Silver, Counted, Market.Item, Bags.Powerup),
        new(SupportCardExpUpM, "megaphone_02", Silver, Counted, Market.Item, Bags.Powerup),
        new(SupportCardExpUpL, "megaphone_03", Gold, Counted, Market.Item, Bags.Powerup),
        new(SupportCardExpUpXL, "megaphone_04", Rainbow, Counted, Market.Item, Bags.Powerup),
        new(CharacterSkillExpUpRedS, "skillbook_01_red", Silver, Counted, Market.Item, Bags.Powerup),
        new(CharacterSkillExpUpRedM, "skillbook_02_red", Gold, Counted, Market.Item, Bags.Powerup),
        new(CharacterSkillExpUpRedL, "skillbook_03_red", Rainbow, Counted, Market.Item, Bags.Powerup),
        new(CharacterSkillExpUpYellowS, "skillbook_01_yellow", Silver, Counted, Market.Item, Bags.Powerup),
        new(CharacterSkillExpUpYellowM, "skillbook_02_yellow", Gold, Counted, Market.Item, Bags.Powerup),
        new(CharacterSkillExpUpYellowL, "skillbook_03_yellow", Rainbow, Counted, Market.Item, Bags.Powerup),
        new(CharacterSkillExpUpBlueS, "skillbook_01_blue", Silver, Counted, Market.Item, Bags.Powerup),
        new(CharacterSkillExpUpBlueM, "skillbook_02_blue", Gold, Counted, Market.Item, Bags.Powerup),
        new(CharacterSkillExpUpBlueL, "skillbook_03_blue", Rainbow, Counted, Market.Item, Bags.Powerup),
        new(CharacterSkillExpUpGreenS, "skillbook_01_green", Silver, Counted, Market.Item, Bags.Powerup),
        new(CharacterSkillExpUpGreenM, "skillbook_02_green", Gold, Counted, Market.Item, Bags.Powerup),
        new(CharacterSkillExpUpGreenL, "skillbook_03_green", Rainbow, Counted, Market.Item, Bags.Powerup),
        new(CharacterSkillExpUpPurpleS, "skillbook_01_purple", Silver, Counted, Market.Item, Bags.Powerup),
        new(CharacterSkillExpUpPurpleM, "skillbook_02_purple", Gold, Counted, Market.Item, Bags.Powerup),
        new(CharacterSkillExpUpPurpleL, "skillbook_03_purple", Rainbow, Counted, Market.Item, Bags.Powerup),
        new(CharacterLimitBreak1, "omamori_chara_01", Silver, Counted, Market.Item, Bags.Powerup),
        new(CharacterLimitBreak2, "omamori_chara_02", Gold, Counted, Market.Item, Bags.Powerup),
        new(CharacterLimitBreak3, "omamori_chara_03", Rainbow, Counted, Market.Item, Bags.Powerup),
        new(CharacterLimitBreakPersonal, "", Plain, CountedPerOption, Market.Other, Bags.Powerup, Stars: 3),
        new(SupportCardLimitBreak1, "omamori_card_01", Silver, Counted, Market.Item, Bags.Powerup),
        new(SupportCardLimitBreak2, "omamori_card_02", Gold, Counted, Market.Item, Bags.Powerup),
        new(SupportCardLimitBreak3, "omamori_card_03", Rainbow, Counted, Market.Item, Bags.Powerup),
        new(ItemType.GachaTicket, "GachaTicket", Silver, InWallet, Market.Other, Bags.Ticket),
        new(ImmediateGachaDefinite3, "ImmediateGachaDefinite3", Aqua, Counted, Market.Other, Bags.Ticket),
        new(ImmediateGachaDefiniteCharacter3, "ImmediateGachaDefiniteCharacter3", Aqua, CountedPerOption, Market.Other, Bags.Ticket),
        new(ImmediateGachaDefiniteSupportCard3, "ImmediateGachaDefiniteSupportCard3", Aqua, CountedPerOption, Market.Other, Bags.Ticket),
        new(ImmediateGachaDefinitePickup, "ImmediateGachaDefinitePickup", Aqua, CountedPerOption, Market.Other),
        new(ImmediateGachaDefiniteSelect, "ImmediateGachaDefiniteFavoriteCharacter3", Aqua, ByStore),
        new(ImmediateGachaRateDoubleCharacter3, "ImmediateGachaRateDoubleCharacter3", Aqua, CountedPerOption, Market.Other, Bags.Ticket),
        new(HideoutBackGround, "", Silver, ByStore, Market.Furniture),
        new(StageClear, "", Plain, CountedPerOption),
        new(StageAllClear, "", Plain, CountedPerOption),
        new(GoldPass, "gold_pass", Gold, ByStore),
        new(PremiumPlayerPass, "", Rainbow, ByStore),
        new(PlatinumPass, "platinum_pass", Rainbow, ByStore),
        new(PremiumCharaTrainingPass, "PremiumCharaTrainingPass", Plain, ByStore),
        new(PremiumStageClearPass, "PremiumClearPass", Rainbow, ByStore),
        new(ChallengeTicket, "ticket_raid", Plain, ByStore, Market.Other),
        new(MarathonEventPoint, "ep", Plain, ByStore),
        new(RaidEventPoint, "ep", Plain, ByStore),
        new(IdleEventPoint, "dp", Plain, ByStore),
        new(ItemType.HideoutLocation, "", Plain, ByStore, Market.Other),
        new(AnotherCostume, "", Plain, ByStore, Stars: 4),
        new(ImmediateBoostTime, "immediate_boost_time", Plain, ByStore),
        new(Gasoline, "gasoline", Plain, ByStore),
        new(Bolt, "skilldeck_bolt_01", Gold, Counted, Market.Item, Bags.Other),
        new(PartsExpUp, "skilldeck_partsbook_01", Gold, Counted, Market.Item, Bags.Powerup),
        new(Parts, "skilldeck_p", Plain, ByStore, Stars: 5),
        new(ImmediatePartsGacha, "skilldeck_partsbox", Rainbow, ByStore),
        new(SkipTicket, "skip_clock", Gold, ByStore, Market.Other, Bags.Other),
        new(TrainingBoost, "boost_ticket", Purple, ByStore),
        new(TradeTicket, "trade_ticket", Plain, CountedPerOption, Market.Other, Bags.Other, Stars: 3),
        new(TradeSupportCardTicket, "trade_chara_silhouette", Plain, CountedPerOption, Market.Other, Bags.Other, Stars: 3),
        new(CharacterAwakeningStar, "awakening_star", Rainbow, Counted, Market.Item, Bags.Powerup),
        new(CollectingItem, "collecting_{0:D3}", Plain, ByStore, Market.Other),
        new(CollectingVipGoldPass, "collecting_gold_pass", Gold, ByStore),
        new(CollectingVipPlatinumPass, "collecting_platinum_pass", Purple, ByStore),
        new(MiniGameNutsPlayCount, "nuts", Plain, ByStore),
        new(MiniGameNutsRevertCount, "nuts", Plain, ByStore),
        new(ExchangeEventItem, "exchange_event_{0:D3}", Plain, CountedPerOption),
        new(FesGachaCoin, "coin_fes", Silver, Counted),
        new(ItemType.Lottery, "lottery", Plain, ByStore, Market.Other),
        new(ItemType.Scratch, "scratch_lottery", Plain, CountedPerOption, Market.Other),
        new(VoicePack, "voicepack", Rainbow, ByStore),
        new(SkillVoice, "skill_voice", Rainbow, ByStore),
        new(HideoutVoice, "hideout_voice", Rainbow, ByStore),
        new(RealGoods, "", Plain, ByStore),
    }.ToDictionary(kind => kind.Type);

    /// <summary>
    /// Stands in for types that have no row, ItemType.None among them. It is neither counted nor a
    /// currency and belongs to no market section. Its empty icon makes ItemIconNames log an error
    /// for any type but None, which is how a forgotten row shows up.
    /// </summary>
    static readonly ItemKind Unknown = new(ItemType.None, "", Plain, ByStore);

    /// <summary>
    /// True if the amount is kept by ItemInventoryAPI, whether in one row for the type or one for
    /// each option. Code that must tell these two apart has to look at Storage itself, as
    /// GetOwnedItems does.
    /// </summary>
    public bool IsCounted => Storage is Counted or CountedPerOption;

    /// <summary>Whether it is a currency that things are sold for.</summary>
    public bool IsCurrency => Storage == InWallet && Type != ItemType.GachaTicket;

    /// <summary>
    /// Never returns null and never throws for an unlisted type. The Type of the result is then
    /// None and not the type that was asked for, so keep using the argument where the type itself
    /// matters.
    /// </summary>
    public static ItemKind Of(ItemType type) => Kinds.GetValueOrDefault(type, Unknown);
    /// <summary>
    /// A type whose ShopSection is null equals no section and is never returned. Furniture, for
    /// example, gives the rows of Furniture and HideoutBackGround. The filter runs anew each time
    /// the result is enumerated, and a dictionary promises no order, so sort the result if the
    /// order is shown.
    /// </summary>
    public static IEnumerable<ItemKind> InSection(Market section) => Kinds.Values.Where(kind => kind.ShopSection == section);
}
