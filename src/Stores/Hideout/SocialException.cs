namespace Ostra.Stores;

/// <summary>Something between players has failed. Nothing has changed by it.</summary>
/// <param name="step">Part of the text keys.</param>
public class SocialException(int code, string step, Exception inner) : GameException(
    LocalizedText.Get($"hideout-social-store-{step}-exception-title"), LocalizedText.Get($"hideout-social-store-{step}-exception-message"), FollowUpAction.Through, inner), IErrorCodeException
{
    public string Code { get; } = $"{code}";
    public override string Message => $"{base.Message}\n code: {Code}";
}

public sealed class SendLikeException(string targetUserId, Exception inner) : SocialException(12003, "send-like", inner)
{
    public string TargetUserId { get; } = targetUserId;
}
