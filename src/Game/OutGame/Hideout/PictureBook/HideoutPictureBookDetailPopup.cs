namespace Ostra.OutGame.Hideout;

/// <summary>One move: what it looks like, and how to see or unlock it.</summary>
public sealed class HideoutPictureBookDetailPopup : BasePopup
{
    CommonButton _closeButton = null!;
    Text _labelView = null!, _conditionsView = null!, _titleView = null!, _idView = null!;
    RawImage _animationView = null!;
    Image _actionIcon = null!;
    Node _lock = null!;
    Template _viewerTemplate = null!;
    ActionUIViewer? _viewer;

    public override IButtonInput YesButtonInput => _closeButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void SetUp(HideoutAction action)
    {
        _labelView.Value = LocalizedText.Get(action.IsReleased
            ? "hideout-picture-book-detail-popup-known-label" : "hideout-picture-book-detail-popup-locked-label");
        _conditionsView.Value = action.IsReleased ? action.ActivateConditionsText : action.Condition.ReleaseConditionsText;
        _titleView.Value = action.ActionTitle;
        _idView.Value = $"No.{action.ActionId:D4}";
        _actionIcon.Sprite = ResourceLoader.LoadHideoutPlacementIcon(action.CharacterActionType);
        _lock.Active = !action.IsKnownAction;
        _animationView.Node.Active = action.IsKnownAction;
        if (action.IsKnownAction) ShowAnimation(action);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        Show();
    }

    void ShowAnimation(HideoutAction action)
    {
        _viewer = _viewerTemplate.Create().Get<ActionUIViewer>()!;
        _viewer.Setup(action);
        _animationView.Texture = _viewer.ViewTexture;
    }

    protected override void OnDestroy()
    {
        if (_viewer.IsAlive()) _viewer!.Node.Destroy();
    }
}
