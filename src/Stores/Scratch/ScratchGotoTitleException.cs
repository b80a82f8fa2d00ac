namespace Ostra.Stores;

/// <summary>A request about the winners of a prize has failed. The game returns to the title screen.</summary>
/// <param name="code">Identifies the request that failed, and its arguments.</param>
public sealed class ScratchGotoTitleException(string code, Exception cause) : GameErrorCodeException(
    code, LocalizedText.Get("scratch-error-popup-ranking-api-error-title"),
    LocalizedText.Get("scratch-error-popup-ranking-api-error-description"), FollowUpAction.GotoTitle, cause);
