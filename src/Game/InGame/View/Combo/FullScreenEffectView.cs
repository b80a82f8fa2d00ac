namespace Ostra.InGame.View;

/// <summary>Something that takes the screen for a moment. The tasks end when it is through.</summary>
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

    /// <summary>A state that the template lacks is over at once.</summary>
    protected Task PlayToTheEnd(string state) =>
        _simpleAnimation[state] is null ? Task.CompletedTask : _simpleAnimation.PlayAsTask(state, Node.Life);
}
