namespace Ostra;

/// <summary>A failure of the marathon, with what its popup says.</summary>
public sealed class MarathonException(string code, string title, string message, FollowUpAction followUp, Exception? inner = null)
    : GameErrorCodeException(code, title, message, followUp, inner);

/// <summary>A failure of the raid, with what its popup says.</summary>
public sealed class RaidException(string code, string title, string message, FollowUpAction followUp, Exception? inner = null)
    : GameErrorCodeException(code, title, message, followUp, inner);
