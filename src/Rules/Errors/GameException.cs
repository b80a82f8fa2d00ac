namespace Ostra;

/// <param name="title">The popup's title. The message is its text.</param>
public class GameException(string title, string message, FollowUpAction followUp, Exception? inner = null) : Exception(message, inner), IGameException
{
    public FollowUpAction FollowUp { get; } = followUp;
    public string Title { get; } = title;
    public bool IsShown { get; set; }
}
