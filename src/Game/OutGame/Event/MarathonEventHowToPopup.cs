namespace Ostra.OutGame.Event;

/// <summary>Explains the Town Run on one page.</summary>
public sealed class MarathonEventHowToPopup : ClosePopup
{
    public void Setup() => Setup(useDefaultButtonSE: true);
}
