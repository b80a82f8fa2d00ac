using System.Globalization;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Boosts;

/// <summary>
/// A boost ends with the day, so the player is asked before one is bought or used, and warned if they buy one when the day is nearly over.
/// </summary>
public sealed class TrainingBoostConfirmPopup : BasePopup
{
    const int NearEndMinutes = 60;

    CommonTextButton _yesButton = null!;
    CommonButton _closeButton = null!;
    Text _titleText = null!, _descText = null!, _remainingTimeText = null!;

    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(RequestTrainingBoostConfirmAction action)
    {
        var minutes = TimeUtility.SecondsUntilNextDayChange(TimeUtility.NowSeconds) / 60;
        var pack = action.ShopPack;
        var place = action.ShopPack is null ? "gift_box" : "buy";
        var isNearEnd = pack is not null && minutes < NearEndMinutes;
        _titleText.Value = GetText($"{place}_effect_confirm_training_boost_title");
        var beforeEffect = pack is null ? "" : GetText("buy_effect_confirm_training_boost");
        var afterEffect = pack is null || isNearEnd ? "" : GetText("buy_confirm_training_boost");
        _descText.Value = beforeEffect + Effect() + afterEffect;
        _remainingTimeText.Node.Active = isNearEnd;
        if (isNearEnd) _remainingTimeText.Value = string.Format(CultureInfo.CurrentCulture, GetText("deadline_near_training_boost"), minutes);
        _yesButton.Setup(GetText($"{place}_effect_confirm_training_boost_button"), SoundCatalogue.Se.Billing);
        _yesButton.OnClickOnce.Subscribe(_ =>
        {
            if (pack is not null) EventBus.Instance.Publish(new FocusShopPackAction(pack.ShopPackId));
            else EventBus.Instance.Publish(new InvokeTrainingBoostAction(action.GiftId));
        }).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }

    /// <summary>Describes the effect. Players with the platinum pass get three times the items already.</summary>
    static string Effect() => VipPassStore.Instance.Passes.CurrentValue?.EnableTrainingDropUpTriple == true
        ? LocalizedText.Get("training-boost-confirm-popup-effect-with-platinum") : GetText("effect_confirm_training_boost");

    static string GetText(string key) => CommonTexts.GetText(key);
}
