namespace Ostra.InGame.UI;

/// <summary>Stops the clock while something keeps the player from the board. Only raids have a clock.</summary>
public static class RaidClock
{
    public static void WaitFor(BasePopup popup)
    {
        if (!RaidInGameModel.IsInit) return;
        EventBus.Instance.Publish(new RaidTimerPauseMessage());
        popup.OnClose.Subscribe(_ => EventBus.Instance.Publish(new RaidTimerResumeMessage())).AddTo(popup);
    }

    public static async Task<T> WaitForAsync<T>(Task<T> task)
    {
        if (!RaidInGameModel.IsInit) return await task;
        EventBus.Instance.Publish(new RaidTimerPauseMessage());
        try
        {
            return await task;
        }
        finally
        {
            EventBus.Instance.Publish(new RaidTimerResumeMessage());
        }
    }
}
