using Ostra.OutGame.Character;
using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>Shows a courier's moves in the hideout, with a button for levelling it up to unlock more.</summary>
public sealed class HideoutActionDetailPopup : BasePopup
{
    const int ExpDigits = 6;

    Text _title = null!;
    Thumb _thumbView = null!;
    RarityView _rarityView = null!;
    LevelView _levelView = null!;
    ExpView _expView = null!;
    CommonButton _backButton = null!, _gotoButton = null!;
    HideoutActionDetailView[] _detailViews = [];

    public override IButtonInput YesButtonInput => _gotoButton;
    public override IButtonInput CloseButtonInput => _backButton;

    protected override void OnCreate() => TakesEnter = true;

    /// <param name="wearerId">The id of the courier itself, even if `courier` is a costume.</param>
    public void Setup(OwnedCharacterResource courier, int wearerId)
    {
        var status = courier.Status;
        var isCostume = courier.Category == HideoutResourceCategory.AnotherCostume;
        var name = isCostume ? CharacterLook.Costume(courier.ResourceId)?.SkinName : CharacterMasterAPI.GetCharacterEntity(wearerId)?.SkinName;
        _title.Value = name ?? "";
        var frame = ThumbFrames.Of(ItemType.Character, (int)status.Rarity);
        if (isCostume) _thumbView.SetupAnotherCostume(courier.ResourceId, frame);
        else _thumbView.Setup(ItemType.Character, courier.ResourceId, frame);
        _rarityView.SetRarity(status.Rarity);
        _levelView.Setup(status.CurrentLevel, status.MaxLevel, status.LimitBreakCount);
        _expView.Setup(status.CurrentExp, status.CurrentLevelNeedExp, status.NextLevelNeedExp,
            status.CurrentLevel == status.MaxLevel, ExpDigits);
        _detailViews.Fill(courier.Actions, (view, move) => view.Setup(move));
        // Couriers of other players can't be levelled up.
        _gotoButton.Node.Active = HideoutServices.IsAtHome;
        Setup(useDefaultButtonSE: true);
    }
}
