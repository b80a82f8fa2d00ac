namespace Ostra.InGame.View;

/// <summary>An effect that covers the screen for a moment. The tasks complete when it is over.</summary>
public interface IFullScreenEffect
{
    Task Show();
    Task Hide();
}

public class FullScreenEffectView : Component, IFullScreenEffect
{
    protected ClipPlayer _simpleAnimation = null!;

    public virtual Task Show() => PlayToTheEnd("Show");
    public virtual Task Hide() => PlayToTheEnd("Hide");

    /// <summary>Completes at once if the template has no such clip.</summary>
    protected Task PlayToTheEnd(string state) =>
        _simpleAnimation[state] is null ? Task.CompletedTask : _simpleAnimation.PlayAsTask(state, Node.Life);
}
