namespace Ostra;

/// <summary>Tells the player that signing in failed; the next try follows when they have read it.</summary>
/// <param name="showPopup">Shows title, text and button, and ends when the button is pressed.</param>
public sealed class LoginRetryErrorHandler(Func<string, string, string, Task> showPopup) : IApiErrorHandler
{
    public Task HandleAsync(Exception failure) => showPopup(
        ErrorPopupTexts.DefaultErrorTitle,
        ErrorPopupTexts.DefaultErrorDescription(ErrorCodes.CodeOf(failure)),
        ErrorPopupTexts.OkLabel);
}
