namespace Ostra;

/// <summary>Tells the player that signing in failed; the next try follows when they have read it.</summary>
/// <param name="showPopup">Shows title, text and button, and ends when the button is pressed.</param>
public sealed class LoginRetryErrorHandler(Func<string, string, string, Task> showPopup) : IApiErrorHandler
{
    public Task HandleAsync(Exception failure) => showPopup(
        LocalizedText.Get("error-popup-config-default-error-title"),
        string.Format(LocalizedText.Get("error-popup-config-default-error-desc"), ErrorCodes.CodeOf(failure)),
        "OK");
}
