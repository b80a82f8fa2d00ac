using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.SkillDeck;

/// <summary>One part of the bike: what it does, and everything that can be done with it.</summary>
public sealed class PartsDetailPopup : BasePopup
{
    const float LockSecondsAfterLevelUp = .5f;

    Text _title = null!, _description = null!, _needCoinText = null!, _hasCoinText = null!, _needExpText = null!, _hasExpText = null!;
    CommonTextButton _upgradeButton = null!, _equipButton = null!, _breakButton = null!;
    CommonButton _closeButton = null!;
    Toggle _favoriteToggle = null!;
    Node _reinforceableNoti = null!;
    UpgradeThumbPartView _partThumb = null!;
    PowerCellView _powerCellView = null!;
    Text[] _skillDiscriptionTexts = [];
    Node[] _skillSlotObjects = [], _materialObjects = [], _btnObjects = [];
    readonly Subject<bool> _changed = new();
    SkillDeckPart _part = null!;
    bool _isChanged;

    public override IButtonInput? YesButtonInput => null;
    public override IButtonInput CloseButtonInput => _closeButton;

    /// <summary>Emits on closing whether the part was changed.</summary>
    public Observable<bool> OnChange => _changed;

    static EventBus Bus => EventBus.Instance;
    PowerDto Power => new(_part.Power, _part.ColorPowers.ToDictionary(color => (int)color.Key, color => color.Value));

    /// <param name="isReadOnly">The part is only looked at.</param>
    public void Setup(SkillDeckPartCellData cell, bool isReadOnly)
    {
        _part = cell.Part;
        _title.Value = _part.Name;
        _description.Value = SkillDeckConverter.PartsTypeDescription(_part.PartsType);
        _upgradeButton.Setup(LocalizedText.Get("skill-deck-parts-upgrade"), SoundCatalogue.Se.Collect, 500);
        _breakButton.Setup(LocalizedText.Get("skill-deck-parts-break"), SoundCatalogue.Se.Collect);
        _equipButton.Setup(LocalizedText.Get(_part.IsEquipped ? "skill-deck-parts-un-equip" : "skill-deck-parts-equip"),
            SoundCatalogue.Se.Collect);
        _closeButton.Setup(SoundCatalogue.Se.Close);
        _favoriteToggle.SetSilently(_part.IsFavorite);
        _powerCellView.Setup(Power);
        foreach (var (i, slot) in _skillSlotObjects.Index())
        {
            slot.Active = i < _part.Skills.Count;
            if (slot.Active) _skillDiscriptionTexts[i].Value = _part.Skills[i].Description;
        }
        foreach (var node in _btnObjects.Concat(_materialObjects)) node.Active = !isReadOnly;
        ShowState();

        _equipButton.WhenTapped(() =>
        {
            if (_part.IsEquipped) Bus.Publish(new SkillDeckRemoveSkillDeckAction(_part.PartsType));
            else Bus.Publish(new SkillDeckSetSkillDeckAction(_part.PrimaryIndex, _part.PartsType));
            _isChanged = true;
            Leave();
        });
        _favoriteToggle.Changed.WithSe(SoundCatalogue.Se.Select).Subscribe(SetFavorite).AddTo(this);
        _upgradeButton.WhenTapped(Upgrade);
        _breakButton.WhenTapped(AskToBreak);
        _closeButton.OnClickOnce.Subscribe(_ => Leave()).AddTo(this);
        Setup(useDefaultButtonSE: false);
    }

    void Leave()
    {
        _changed.OnNext(_isChanged);
        Hide();
    }

    void ShowState()
    {
        var coins = CurrencyWalletStore.Instance.OstraCoin.CurrentValue;
        var exp = InventoryStore.GetCount(ItemType.PartsExpUp);
        var canUpgrade = _part.CanLevelUp(coins, exp);
        _partThumb.Setup(new(_part));
        _upgradeButton.SetInteractable(canUpgrade);
        _breakButton.SetInteractable(_part.CanBreak());
        _equipButton.SetInteractable(true);
        _reinforceableNoti.Active = canUpgrade;
        _needCoinText.Value = $"{_part.NeedOstraCoin:N0}";
        _hasCoinText.Value = $"{coins:N0}";
        _needExpText.Value = $"{_part.NeedPartsExpUp:N0}";
        _hasExpText.Value = $"{exp:N0}";
        // The last level has no price.
        if (_part.IsMaxLevel)
            foreach (var node in _materialObjects) node.Active = false;
        // Red if the player doesn't have enough.
        _needCoinText.Color = Price(coins >= _part.NeedOstraCoin);
        _needExpText.Color = Price(exp >= _part.NeedPartsExpUp);
    }

    static Color Price(bool isEnough) => Styles.Color(isEnough ? "INK" : "RED")!.Value;

    void SetFavorite(bool isOn)
    {
        try
        {
            if (isOn) Bus.Publish(new SkillDeckSetFavoriteAction(_part.PrimaryIndex, _part.PartsType));
            else Bus.Publish(new SkillDeckRemoveFavoriteAction(_part.PrimaryIndex, _part.PartsType));
        }
        finally
        {
            _favoriteToggle.SetSilently(_part.IsFavorite);
        }
        _isChanged = true;
        _breakButton.SetInteractable(_part.CanBreak());
    }

    void Upgrade()
    {
        var level = _part.Level;
        Bus.Publish(new SkillDeckUpgradePartAction(_part.PrimaryIndex, _part.PartsType));
        if (_part.Level == level) return;
        _isChanged = true;
        _powerCellView.FixPower(Power);
        ShowState();
        _partThumb.PlayLevelUp();
        foreach (var button in (ReadOnlySpan<CommonButton>)[_upgradeButton, _breakButton, _equipButton]) button.SetInteractable(false);
        Later.Call(LockSecondsAfterLevelUp, ShowState, Node);
    }

    void AskToBreak()
    {
        if (SkillDeckStore.Instance.BreakableOf(_part.PrimaryIndex, _part.PartsType) is not { Count: > 0 } candidates) return;
        var popup = AppServices.PopupProvider.Provide<PartsBreakConfirmPopup>();
        popup.YesButtonInput.OnClickOnce.Subscribe(_ => Hide()).AddTo(popup);
        popup.Setup(candidates, isBulk: false);
    }
}
