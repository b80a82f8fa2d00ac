namespace Ostra.OutGame.Event;

/// <summary>Explains the marathon on one page.</summary>
public sealed class MarathonEventHowToPopup : ClosePopup
{
    public void Setup() => Setup(useDefaultButtonSE: true);
}
