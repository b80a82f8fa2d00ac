/*
 * Shows a courier's state as it is when the popup opens. Setup copies the plain values into texts
 * and images, hands skill, effects and cards to their own views, and lets ShowPower fill the
 * colour rows and the total. The effects and the cards share one space, switched by two tabs.
 */
namespace Ostra.InGame.UI;

/// <summary>Everything about one courier of the party: skill, power for each colour, effects on them, and their keepsakes.</summary>
public sealed class InGameCharaStatusPopup : BasePopup
{
    CommonTextButton _closeButton = null!;
    Text _charaName = null!, _levelText = null!, _sumScorePower = null!;
    Image _typeIcon = null!, _frame = null!, _thumbnail = null!;
    List<Image> _rarityImages = [];
    /// <summary>One for each colour, in the order of <see cref="InGameConst.PieceColors"/>.</summary>
    List<StrengthItemView> _strengthItems = [];
    SkillDetailCellView _skillDetailView = null!;
    StatusListView _statusListView = null!;
    CardListView _cardListView = null!;
    Toggle _statusTab = null!, _cardTab = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(PartyCharacterModel chara)
    {
        _charaName.Value = chara.Name;
        _levelText.Value = TextFormat.Level(chara.Level, chara.LevelCap);
        // The first Rarity images stay on and the rest go off: with a rarity of 3, indexes 0 to 2
        // are lit.
        for (var i = 0; i < _rarityImages.Count; i++) _rarityImages[i].Node.Active = i < chara.Rarity;
        if (ResourceLoader.LoadThumbFrameSprite(ThumbFrames.Of(ItemType.Character, chara.Rarity)) is { } frame) _frame.Sprite = frame;
        if (ResourceLoader.LoadPieceOutlineIcon(chara.Color) is { } icon) _typeIcon.Sprite = icon;
        if (ResourceLoader.LoadCharacterCostumeThumbSprite(chara.CharacterUniqId, "default") is { } face) _thumbnail.Sprite = face;
        _skillDetailView.Setup(chara.SkillInfo);
        var boardEffects = BoardModel.Instance.BoardEffects.Effects.Where(effect => effect.CharacterIndex == chara.Index);
        // Permanent buffs are left out here, unlike in the enemy's popup, which passes all of its
        // buffs.
        _statusListView.Setup(chara.Buffs.Where(buff => !buff.IsPermanent), boardEffects);
        _cardListView.Setup(chara.SupportCards);
        ShowPower(chara);

        var tabs = new ToggleGroup();
        _statusTab.Group = tabs;
        _cardTab.Group = tabs;
        _statusTab.On = true;
        // Listening to one tab is enough because both are in the same group: choosing the cards
        // turns this one off, which swaps the lists.
        _statusTab.ValueStream.Subscribe(isOn =>
        {
            _statusListView.Node.Active = isOn;
            _cardListView.Node.Active = !isOn;
        }).AddTo(this);
        _closeButton.Setup(PopupTexts.Close, "");
        Setup(useDefaultButtonSE: true);
    }

    void ShowPower(PartyCharacterModel chara)
    {
        var sum = 0f;
        // Views and colours are paired by position, so the order of the views matters. A colour
        // missing from Power counts as 0.
        foreach (var (view, color) in _strengthItems.Zip(InGameConst.PieceColors))
        {
            var value = chara.Power.GetValueOrDefault(color);
            var rate = chara.ColorScoreRate(color);
            view.Setup(color, value, rate);
            // The total adds unrounded products and is rounded once for display, so it can differ
            // from the sum of the rows. Two colours of 8 at a rate of 1.3 show 10 each, but 20.8
            // in total shows as 21.
            sum += value * rate;
        }
        _sumScorePower.Value = StrengthItemView.Format(sum);
    }
}
