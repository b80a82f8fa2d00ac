namespace Ostra;

/// <summary>What happens after an error popup.</summary>
public enum FollowUpAction
{
    /// <summary>The popup just closes.</summary>
    Through,
    GotoTitle,
    ApplicationQuit,
}
