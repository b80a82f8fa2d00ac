namespace Ostra;

/// <summary>A failure with a code that support can look up.</summary>
public class GameErrorCodeException(string code, string title, string message, FollowUpAction followUp, Exception? inner = null)
    : GameException(title, message, followUp, inner), IErrorCodeException
{
    public virtual string Code { get; } = code;
    public override string Message => $"{base.Message}\n code:{Code}";
}
