namespace Ostra.OutGame.Gacha;

/// <summary>Lets the player choose the courier that the stamp card gives. The popup can only be closed once a choice has been made.</summary>
public sealed class GachaStampSelectFixCharacterSelectListPopup : ClosePopup
{
    Image _bannerImage = null!;
    GachaStampSelectFixCharacterSelectListController _controller = null!;
    Text _descriptionText = null!;

    public Observable<SelectableScrollListView.SelectCellView<GachaSelectItemDto, GachaStampSelectFixCharacterSelectListCellView>>
        OnSelectDefendChattering => _controller.OnSelectDefendChattering;

    public void Setup(GachaSelectGroupDto group)
    {
        var detail = GachaAPI.FindDetailEntry(group.GachaDetailId, nameof(GachaType.Normal))
            ?? GachaAPI.FindDetailEntry(group.GachaDetailId, nameof(GachaType.StepUp));
        if (detail is not null && GachaAPI.FindGacha(detail.GachaId, onlyOpen: false) is { } gacha)
            _bannerImage.Sprite = ResourceLoader.LoadSpriteByPath(gacha.BannerImg);
        _descriptionText.Value = CommonTexts.GetText("gacha_stamp_select_fix_character_description_select_list");
        _controller.Open(group.Items);
        _closeButton.Node.Active = group.Items.Any(item => item.IsSelected);
        Setup(useDefaultButtonSE: true);
    }
}

public sealed class GachaStampSelectFixCharacterSelectListController
    : SelectableScrollListView.AnimationController<GachaSelectItemDto, GachaStampSelectFixCharacterSelectListCellView>
{
    protected override float CellViewSize => 124;
}

public sealed class GachaStampSelectFixCharacterSelectListCellView
    : SelectableScrollListView.AnimationCellView<GachaSelectItemDto, GachaStampSelectFixCharacterSelectListCellView>
{
    CharaThumbView _thumbView = null!;
    Text _nameText = null!, _ownedTag = null!;
    Node _selectedMark = null!;

    public override void SetData(GachaSelectItemDto? courier)
    {
        base.SetData(courier);
        if (courier is null) return;
        var character = courier.Character;
        _thumbView.SetupNoneLevel(RewardLookup.BuildDisplayRecord(character.ItemType, character.UniqId));
        _nameText.Value = character.SkinName;
        _input.Node.Active = !courier.IsSelected;
        _selectedMark.Active = courier.IsSelected;
        _ownedTag.Node.Active = courier.IsOwned;
        _ownedTag.Value = LocalizedText.Get(courier.IsAtBest
            ? "gacha-stamp-select-fix-character-at-best" : "label-gacha-stamp-select-fix-character-select-list-cell-view-owned-tag");
    }
}

/// <summary>Shows the courier once more before the choice counts.</summary>
public sealed class GachaStampSelectFixCharacterConfirmPopup : ChoicePopup
{
    CharacterDetailView _characterDetailView = null!;
    Text _descriptionText = null!;

    public void Setup(CharacterSummaryDto courier)
    {
        _characterDetailView.Setup(courier);
        _descriptionText.Value = CommonTexts.GetText("gacha_stamp_select_fix_character_description_confirm");
        Setup(useDefaultButtonSE: false);
    }
}
