namespace Ostra.Stores;

/// <summary>Who has won can't be found out: the title starts anew.</summary>
/// <param name="code">The call that failed, and what it asked for.</param>
public sealed class ScratchGotoTitleException(string code, Exception cause) : GameErrorCodeException(
    code, LocalizedText.Get("scratch-error-popup-ranking-api-error-title"),
    LocalizedText.Get("scratch-error-popup-ranking-api-error-description"), FollowUpAction.GotoTitle, cause);
