/*
 * Shows the state of a gem jar and offers it for sale. Setup takes everything from one BankView:
 * ShowSaving fills the amounts and animates the gauge, and ShowTime chooses between the normal and
 * the red countdown. The purchase itself isn't made here; the caller listens to
 * PurchaseButtonInput, and a tap also hides the popup.
 */
using System.Globalization;
using Ostra.Stores;

namespace Ostra.OutGame.UI.Popup;

/// <summary>The gem jar: how full it is, and what the player gets for buying it.</summary>
public sealed class BankPopup : ClosePopup
{
    const long SecondsPerDay = 86400;

    Text _title = null!, _badgeAmount = null!, _balloonRemainAmount = null!, _startDiaAmount = null!, _endDiaAmount = null!;
    Text _description = null!, _attention = null!, _price = null!;
    Text _normalLimitTime = null!, _normalLimitUnit = null!, _redLimitTime = null!, _redLimitUnit = null!;
    Image _mainVisual = null!, _gauge = null!, _gaugeAdd = null!, _startDiaImage = null!, _endDiaImage = null!;
    float _gaugeSpeedSec = 1;
    [States("Show_01", "Show_02")]
    ClipPlayer _gaugeAmine = null!;
    [States("Show", "Loop")]
    ClipPlayer _balloonAnimation = null!;
    Node _balloonRemain = null!, _balloonMax = null!, _normalTimeObj = null!, _redTimeObj = null!;
    CommonButton _purchaseButton = null!, _guideLineButton = null!;

    public IButtonInput PurchaseButtonInput => _purchaseButton;
    public IButtonInput GuideLineButtonInput => _guideLineButton;

    public void Setup(BankView bank)
    {
        _title.Value = bank.Name;
        _price.Value = bank.PriceLabel;
        // A jar with nothing saved uses picture 0. If there is no Saving at all, the picture
        // follows the rank, and ShowSaving is skipped.
        _mainVisual.Sprite = ResourceLoader.LoadBankMainVisual(bank.Saving is { SavingAfter: 0 } ? 0 : bank.BankRankId);
        if (bank.Saving is { } saving) ShowSaving(saving, bank.AddSavingAmount);
        ShowTime(TimeUtility.SecondsUntil(bank.EndDate));
        _description.Value = BankTexts.GetText(bank.IsPurchasable ? "bank_popup_desc_full" : "bank_popup_desc_not_full");
        _purchaseButton.SetInteractable(bank.IsPurchasable);
        _purchaseButton.WhenTapped(Hide);
        Setup(useDefaultButtonSE: true);
    }

    void ShowSaving(BankSaving saving, int byClear)
    {
        // Clamped so that a jar filled beyond its size is missing 0, not a negative amount.
        var missing = Math.Max(0, saving.FreeCoin - saving.SavingAfter);
        // With FreeCoin 500 and SavingAfter 200, 300 are missing and the gauge ends at 0.4; with
        // 600 saved it stops at 1. A size of 0 counts as full, which agrees with missing being 0.
        var part = saving.FreeCoin == 0 ? 1 : Math.Min(1, (float)saving.SavingAfter / saving.FreeCoin);
        _badgeAmount.Value = $"{saving.FreeCoin}";
        _balloonRemainAmount.Value = $"{missing}";
        _startDiaImage.Sprite = ResourceLoader.LoadBankDiaImage(saving.BankRankId - 1);
        _endDiaImage.Sprite = ResourceLoader.LoadBankDiaImage(saving.BankRankId);
        _startDiaAmount.Value = $"{saving.Coin}";
        _endDiaAmount.Value = $"{saving.TotalCoin}";
        _attention.Value = string.Format(CultureInfo.CurrentCulture, BankTexts.GetText("bank_popup_desc_attention"), saving.Coin,
            saving.FreeCoin, byClear);
        // Both balloons stay hidden while the gauge fills. When the tween ends, exactly one
        // appears, depending on whether something is missing, and its entrance leads into the
        // loop.
        _balloonRemain.Active = _balloonMax.Active = false;
        _gaugeAmine.Play(missing == 0 ? "Show_02" : "Show_01");
        Tween.Value(0f, part, _gaugeSpeedSec, fill => _gauge.Fill = _gaugeAdd.Fill = fill).Ease(Ease.OutQuad).Of(Node).OnEnd(() =>
        {
            _balloonRemain.Active = missing > 0;
            _balloonMax.Active = missing == 0;
            _balloonAnimation.Play("Show", () => _balloonAnimation.Play("Loop"));
        });
    }

    /// <summary>
    /// Exactly one day left, 86400 seconds, is already red; 86401 is still normal. Both pairs of
    /// texts are filled, since visibility alone decides which one is read.
    /// </summary>
    void ShowTime(long seconds)
    {
        _normalTimeObj.Active = seconds > SecondsPerDay;
        _redTimeObj.Active = seconds <= SecondsPerDay;
        // A far-off end hides the parent, so the normal countdown disappears even though its own
        // node is active.
        _normalTimeObj.Parent!.Active = !TimeUtility.IsFarOff(seconds);
        var (value, unit) = TimeUtility.RemainingTimeParts(seconds);
        _normalLimitTime.Value = value;
        _normalLimitUnit.Value = unit;
        _redLimitTime.Value = value;
        _redLimitUnit.Value = unit;
    }
}
