namespace Ostra.InGame.UI;

/// <summary>The pause: sound, hints, and the way out. Changes apply at once.</summary>
public sealed class InGameOptionPopup : BasePopup
{
    PlayOptionsView _playOptions = null!;
    CommonTextButton _closeButton = null!, _escapeButton = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;

    protected override void OnCreate() => TakesEnter = true;

    /// <param name="canRetire">False in the first tutorials, which can't be given up.</param>
    public new void Setup(bool canRetire)
    {
        _playOptions.Setup();
        _escapeButton.SetInteractable(canRetire);
        if (canRetire) _escapeButton.OnClickOnce.Subscribe(_ =>
        {
            EventBus.Instance.Publish(new GameOverMessage(GameEndReason.Escape));
            Hide();
        }).AddTo(this);
        _closeButton.SetSeEnabled(false);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        RaidClock.WaitFor(this);
        Show();
    }
}
