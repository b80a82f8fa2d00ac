namespace Ostra.OutGame.Hideout;

/// <summary>One move: what it looks like, and how to see or unlock it.</summary>
public sealed class HideoutPictureBookDetailPopup : BasePopup
{
    CommonButton _closeButton = null!;
    Text _labelView = null!, _conditionsView = null!, _titleView = null!, _idView = null!;
    Image _animationView = null!, _actionIcon = null!;
    Node _lock = null!;

    public override IButtonInput YesButtonInput => _closeButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void SetUp(HideoutAction action)
    {
        _labelView.Value = LocalizedText.Get(action.IsReleased ? "hideout-picture-book-detail-popup-known-label" : "hideout-picture-book-detail-popup-locked-label");
        _conditionsView.Value = action.IsReleased ? action.ActivateConditionsText : action.Condition.ReleaseConditionsText;
        _titleView.Value = action.ActionTitle;
        _idView.Value = $"No.{action.ActionId:D4}";
        _actionIcon.Sprite = ResourceLoader.LoadHideoutPlacementIcon(action.CharacterActionType);
        _lock.Active = !action.IsKnownAction;
        if (action.IsKnownAction) _animationView.Sprite = ResourceLoader.LoadActionThumbnail(action.ActionId);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        Show();
    }
}
