/*
 * Presents a pack for one courier in one of two forms, chosen by whether the pack holds limit
 * break items for that courier. The form decides the header picture, the subtitle and the two
 * values that the player can reach. Buying happens in the shop scene, to which the button leads.
 */
namespace Ostra.OutGame.Offers;

/// <summary>Advertises the pack that goes with a courier who has just joined: it raises levels, or breaks a limit.</summary>
public sealed class ShopPickupCharaPopup : CourierOfferPopup
{
    const string Texts = "shop-pickup-chara-popup-";

    Text _description = null!, _limitDate = null!, _level = null!, _subTarget = null!, _skillLevel = null!;
    CommonButton _shopButton = null!;

    public override void Setup(ShopAppealModel offer)
    {
        // The amounts are added up, as the bells may be split over several items: 2 and 3 make 5.
        // No such item gives 0, which selects the form for raising levels.
        var bells = offer.Items.Where(item => item.ItemType == ItemType.CharacterLimitBreakPersonal).Sum(item => item.Amount);
        // Without bells the popup shows the fixed levels 50 and 3. With them, _skillLevel holds
        // the number of limit breaks instead of a skill level.
        var breaksLimit = bells > 0;
        (_level.Value, _skillLevel.Value) = breaksLimit ? Reach(offer.BackGroundCharaId, bells) : (TextFormat.Level(50), TextFormat.Level(3));
        _subTarget.Value =
            $"{LocalizedText.Get(Texts + (breaksLimit ? "sub-target-limit-break" : "sub-target-skill"))} "
            + LocalizedText.Get("label-shop-pickup-chara-popup-sub-target");
        _description.Value = offer.Description;
        _limitDate.Value = LocalizedText.Format(Texts + "limit-date", TimeUtility.FormatMonthDayTime(offer.PeriodText, withZone: true));
        _limitDate.Node.Active = offer.HasPeriod;
        ShowItems(offer.Items);
        BindShopLink(_shopButton, offer);
        ShowPoster("OutGame/Pack_PickupChara/" + (breaksLimit ? "set_header_limit_break" : "set_header_enhance"), offer.BackGroundCharaId,
            offer.CharaColor, offer.ShowVoiceName);
    }

    /// <summary>Returns the courier's level limit and limit breaks with all bells from the pack. Each bell adds one limit break.</summary>
    static (string Level, string LimitBreaks) Reach(int courier, int bells)
    {
        var owned = CharacterAPI.Find(courier);
        // Bells beyond the maximum add nothing: if the maximum were 5, a courier with 3 breaks and
        // 4 bells would reach 5, not 7. A courier that isn't found starts from 0.
        var breaks = Math.Min(CharacterAPI.GetLimitBreakMaxCount(), (owned?.LimitBreakCount ?? 0) + bells);
        var battler = CharacterMasterAPI.GetCharacterBattleEntity(courier);
        // The level limit depends on the rarity after awakening as well as on the breaks. Rarity 0
        // stands in when there is no battle entity.
        var rarity = battler is null ? 0 : CharacterMasterAPI.GetEffectiveRarity(battler, owned?.AwakeningStatus ?? 0);
        return (TextFormat.Level(CharacterMasterAPI.GetLevelLimit(rarity, breaks)), $"+{breaks}");
    }
}
