namespace Ostra;

/// <summary>A failure that the player is told of.</summary>
public interface IGameException
{
    FollowUpAction FollowUp { get; }
    string Title { get; }
    string Message { get; }
    /// <summary>Its popup has been shown; there is only one.</summary>
    bool IsShown { get; set; }
}

public interface IErrorCodeException : IGameException
{
    string Code { get; }
}
