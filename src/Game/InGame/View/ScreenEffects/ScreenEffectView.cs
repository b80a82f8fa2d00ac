namespace Ostra.InGame.View;

/// <summary>Something that takes the whole screen for a moment.</summary>
public interface IScreenEffect
{
    /// <summary>Ends when it has been seen.</summary>
    Task Show();
}

public class ScreenEffectView : Component, IScreenEffect
{
    [States("Show")]
    protected ClipPlayer _animation = null!;

    protected virtual string ShowState => "Show";

    public virtual Task Show() => _animation.PlayAsTask(ShowState, Node.Life);

    /// <summary>Its keys wait a moment: fingers that still moved pieces when it came mean none of them.</summary>
    protected void EnableButtonsLater(CanvasGroup keys)
    {
        foreach (var key in keys.Node.All<CommonButton>()) key.NeedsRest = true;
        Later.Call(.5f, () => keys.Blocks = true, Node);
    }

    protected static void Publish<T>(T message) => EventBus.Instance.Publish(message);
}
