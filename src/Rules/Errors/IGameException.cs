namespace Ostra;

/// <summary>A failure that the player is told of.</summary>
public interface IGameException
{
    FollowUpAction FollowUp { get; }
    string Title { get; }
    string Message { get; }
    /// <summary>Whether its popup has been shown already. It is only shown once.</summary>
    bool IsShown { get; set; }
}

public interface IErrorCodeException : IGameException
{
    string Code { get; }
}
