namespace Ostra.InGame.View;

/// <summary>An effect that covers the whole screen for a moment.</summary>
public interface IScreenEffect
{
    /// <summary>Completes when the effect has been shown.</summary>
    Task Show();
}

public class ScreenEffectView : Component, IScreenEffect
{
    [States("Show")]
    protected ClipPlayer _animation = null!;

    protected virtual string ShowState => "Show";

    public virtual Task Show() => _animation.PlayAsTask(ShowState, Node.Life);

    /// <summary>Enables the buttons after a moment, so that players who were still moving pieces don't tap one by mistake.</summary>
    protected void EnableButtonsLater(CanvasGroup keys)
    {
        foreach (var key in keys.Node.All<CommonButton>()) key.NeedsRest = true;
        Later.Call(.5f, () => keys.Blocks = true, Node);
    }

    protected static void Publish<T>(T message) => EventBus.Instance.Publish(message);
}
