namespace Ostra.InGame.UI;

/// <summary>Reading costs a timed battle nothing. Only Big Jobs are timed.</summary>
public static class RaidClock
{
    public static void WaitFor(BasePopup popup)
    {
        if (!RaidInGameModel.IsInit) return;
        EventBus.Instance.Publish(new RaidTimerPauseMessage());
        popup.OnClose.Subscribe(_ => EventBus.Instance.Publish(new RaidTimerResumeMessage())).AddTo(popup);
    }
}
