namespace Ostra.OutGame.Character;

/// <summary>Lists what a courier can do in the hideout, including what is still locked.</summary>
public sealed class SimpleHideoutActionPopup : BasePopup
{
    CommonButton _backButton = null!, _gotoButton = null!;
    HideoutActionDetailView[] _detailViews = [];

    /// <summary>The button that leads to the screen where couriers gain levels.</summary>
    public override IButtonInput YesButtonInput => _gotoButton;
    public override IButtonInput CloseButtonInput => _backButton;

    protected override void OnCreate() => TakesEnter = true;

    public void Setup(IReadOnlyList<HideoutAction> moves, bool showGoto)
    {
        _detailViews.Fill(moves, (row, move) => row.Setup(move));
        _gotoButton.Node.Active = showGoto;
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>An action: how to trigger it or, while it is locked, how to unlock it.</summary>
public sealed class HideoutActionDetailView : Component
{
    Node _lockRoot = null!;
    Image _thumb = null!, _kindIcon = null!;
    Text _titleText = null!, _contentText = null!;
    Color _lockedColor;

    public void Setup(HideoutAction move)
    {
        _lockRoot.Active = !move.IsReleased;
        _thumb.Color = _kindIcon.Color = move.IsReleased ? Color.White : _lockedColor;
        _thumb.Sprite = ResourceLoader.LoadActionThumbnail(move.ActionId) ?? _thumb.Sprite;
        _kindIcon.Sprite = ResourceLoader.LoadHideoutPlacementIcon(move.CharacterActionType);
        _titleText.Value = move.ActionTitle;
        _contentText.Value = move.IsReleased ? move.ActivateConditionsText : move.Condition.ReleaseConditionsText;
    }
}
