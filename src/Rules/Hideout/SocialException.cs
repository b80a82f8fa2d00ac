namespace Ostra;

/// <summary>An interaction with other players has failed. If the backend has counted a like or gift all the same, it is completed later.</summary>
public class SocialException(int code, string title, string message, Exception inner)
    : GameException(title, message, FollowUpAction.Through, inner), IErrorCodeException
{
    /// <param name="step">The step that has failed, as in the keys of the localised title and message, such as "send-like".</param>
    public SocialException(int code, string step, Exception inner)
        : this(code, LocalizedText.Get($"hideout-social-store-{step}-exception-title"),
            LocalizedText.Get($"hideout-social-store-{step}-exception-message"), inner)
    {
    }

    public string Code { get; } = $"{code}";
    public override string Message => $"{base.Message}\n code: {Code}";
}

public sealed class SendLikeException(string targetUserId, Exception inner) : SocialException(12003, "send-like", inner)
{
    public string TargetUserId { get; } = targetUserId;
}
