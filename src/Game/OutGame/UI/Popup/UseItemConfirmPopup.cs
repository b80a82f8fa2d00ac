using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>Asks how many of an item to use, and shows what that brings.</summary>
public sealed class UseItemConfirmPopup : BasePopup
{
    Text _title = null!, _name = null!, _useCountText = null!, _prevUseItemAmountText = null!, _afterUseItemAmountText = null!,
        _effectItemType = null!, _prevEffectCountText = null!, _afterEffectCountText = null!, _description = null!,
        _minus10ButtonText = null!, _plus10ButtonText = null!;
    ItemThumbView _thumb = null!;
    CommonButton _minusButton = null!, _plusButton = null!, _minus10Button = null!, _plus10Button = null!, _closeButton = null!;
    CommonTextButton _yesButton = null!;
    Color _effectColor, _effectLackColor;
    readonly ReactiveProperty<int> _useCount = new();

    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;
    public int UseCount => _useCount.Value;

    public void Setup(UseItemConfirmDto use)
    {
        var item = use.Item;
        _title.Value = use.Title;
        _name.Value = ItemWords.Find(item.Type, 0)?.Name ?? "";
        _thumb.Setup(item.Type, item.Id, ThumbFrames.Of(item.Type));
        _effectItemType.Value = LocalizedText.Get("use-item-confirm-popup-setup-effect-item-type");
        _description.Value = item.Type == ItemType.Gasoline ? LocalizedText.Get("use-gasoline-recovery-speed-count") : "";
        _prevUseItemAmountText.Value = $"{use.OwnedCount:N0}";
        _prevEffectCountText.Value = $"{use.CurrentValue:N0}";
        _prevEffectCountText.Color = use.OwnedCount < 1 ? _effectLackColor : _effectColor;
        _minus10ButtonText.Value = "-10";
        _plus10ButtonText.Value = "+10";
        Step(_minusButton, -1);
        Step(_plusButton, 1);
        Step(_minus10Button, -10);
        Step(_plus10Button, 10);
        _yesButton.Setup("", SoundCatalogue.Se.Billing);
        _yesButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        _closeButton.Setup(SoundCatalogue.Se.Close);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        _useCount.Value = Math.Min(1, use.OwnedCount);
        _useCount.Subscribe(count => ShowCount(use, count)).AddTo(this);
        Show();

        void Step(CommonButton button, int step)
        {
            button.OnClick.Merge(button.OnTapLongContinue)
                .Subscribe(_ => _useCount.Value = Math.Clamp(UseCount + step, Math.Min(1, use.OwnedCount), use.OwnedCount)).AddTo(this);
        }
    }

    void ShowCount(UseItemConfirmDto use, int count)
    {
        var after = use.CurrentValue + count * use.EffectValue;
        _useCountText.Value = $"{count}";
        _afterUseItemAmountText.Value = $"{use.OwnedCount - count:N0}";
        _afterEffectCountText.Value = $"{Math.Max(after, 0):N0}";
        _afterEffectCountText.Color = after < 1 ? _effectLackColor : _effectColor;
        var canLess = count > 1;
        var canMore = count < use.OwnedCount;
        _minusButton.SetInteractable(canLess);
        _minus10Button.SetInteractable(canLess);
        _plusButton.SetInteractable(canMore);
        _plus10Button.SetInteractable(canMore);
        _minus10ButtonText.Color = _minus10ButtonText.Color.WithAlpha(canLess ? 1 : .5f);
        _plus10ButtonText.Color = _plus10ButtonText.Color.WithAlpha(canMore ? 1 : .5f);
        _yesButton.SetInteractable(count > 0);
    }
}
