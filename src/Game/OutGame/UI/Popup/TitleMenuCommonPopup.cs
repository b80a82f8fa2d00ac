namespace Ostra.OutGame.UI.Popup;

/// <summary>A question of the title's menu. Its buttons don't close it: the code that asks decides what follows.</summary>
public sealed class TitleMenuCommonPopup : BasePopup
{
    CommonTextButton _yesButton = null!, _closeButton = null!;
    Text _titleView = null!, _contentView = null!;

    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    protected override void OnCreate() => TakesEnter = true;

    /// <summary>A button without a label is not shown.</summary>
    public void Setup(string title, string content, string yes, string close)
    {
        _titleView.Value = title;
        _contentView.Value = content;
        _yesButton.Setup(yes, "");
        _closeButton.Setup(close, "");
        _yesButton.Node.Active = yes is not "";
        _closeButton.Node.Active = close is not "";
        Show();
    }

    public void SetButtonsInteraction(bool enabled)
    {
        _yesButton.SetInteractable(enabled);
        _closeButton.SetInteractable(enabled);
    }
}
