namespace Shared.UI;

/// <summary>A popup with one standard button, which closes it. It wires any others itself.</summary>
public abstract class ClosePopup : BasePopup
{
    protected CommonButton _closeButton = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;
}
