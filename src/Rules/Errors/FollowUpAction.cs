namespace Ostra;

/// <summary>What happens after an error popup.</summary>
public enum FollowUpAction
{
    /// <summary>It only closes.</summary>
    Through,
    GotoTitle,
    ApplicationQuit,
}
