using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>
/// Chooses how many of an item to use, with the slider or with buttons that repeat while they are held. The store may refuse or reduce the amount.
/// </summary>
public sealed class SelectItemSliderCellView : Component
{
    ItemType _itemType;
    Text _name = null!, _reserveItemAmountText = null!, _slashText = null!, _hasItemAmountText = null!;
    Color _textColor, _cautionTextColor;
    CommonButton _decrementAmountButton = null!, _incrementAmountButton = null!;
    Slider _amountSlider = null!;
    SelectItemThumbView _thumbView = null!;
    int _reserveAmount, _hasAmount;

    public void Setup<T>(LevelUpgradeStore<T> store) where T : class, new()
    {
        _name.Value = RewardLookup.GetName(_itemType, 1);
        _thumbView.Setup(_itemType);
        ShowOwned(0);
        ShowReserved(0);
        store.ReplaceHasLevelupExpObservable.Where(change => change.Type == _itemType).Subscribe(change => ShowOwned(change.NewAmount))
            .AddTo(this);
        store.ReplaceReserveLevelupExpObservable.Where(change => change.Type == _itemType)
            .Subscribe(change => ShowReserved(change.NewAmount)).AddTo(this);
        store.OnForceViewUpdate.Where(refused => refused.Type == _itemType).Subscribe(refused => ShowReserved(refused.Amount)).AddTo(this);
        BindStep(_decrementAmountButton, -1);
        BindStep(_incrementAmountButton, 1);
        _amountSlider.ValueStream.Select(value => (int)value).Where(amount => amount != _reserveAmount).Subscribe(Ask).AddTo(this);
    }

    void BindStep(CommonButton button, int step) =>
        button.OnClick.Merge(button.OnTapLongContinue.WithSe(SoundCatalogue.Se.Select)).Subscribe(_ => Ask(_reserveAmount + step)).AddTo(this);

    void Ask(int amount)
    {
        if (amount >= 0 && amount <= _hasAmount) EventBus.Instance.Publish(new ReserveItemAction(_itemType, amount));
    }

    void ShowOwned(int amount)
    {
        // Must come before Max: if that reduces the slider's value, the slider reports a change.
        _hasAmount = amount;
        _reserveAmount = Math.Min(_reserveAmount, amount);
        _amountSlider.Max = Math.Max(1, amount);
        _hasItemAmountText.Value = $"{amount:N0}";
        foreach (var text in (ReadOnlySpan<Text>)[_reserveItemAmountText, _slashText, _hasItemAmountText])
            text.Color = amount < 1 ? _cautionTextColor : _textColor;
        ShowReserved(_reserveAmount);
    }

    void ShowReserved(int amount)
    {
        _reserveAmount = amount;
        _amountSlider.Value = amount;
        _reserveItemAmountText.Value = $"{amount:N0}";
        _decrementAmountButton.SetInteractable(amount > 0);
        _incrementAmountButton.SetInteractable(amount < _hasAmount);
    }
}
