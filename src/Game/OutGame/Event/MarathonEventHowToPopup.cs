namespace Ostra.OutGame.Event;

/// <summary>Explains the Town Run on one page.</summary>
public sealed class MarathonEventHowToPopup : BasePopup
{
    CommonButton _closeButton = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup() => Setup(useDefaultButtonSE: true);
}
