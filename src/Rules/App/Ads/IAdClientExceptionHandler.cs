/*
 * Chooses a message by the type of the failure, shows it in a popup and waits until that closes.
 */
using Shared.UI;

namespace Ostra;

/// <summary>Tells the player why there is no reward.</summary>
public interface IAdClientExceptionHandler
{
    /// <summary>Completes when the player has closed the message.</summary>
    Task HandleAsync(Exception? failure, CancellationToken cancellation);
}

public sealed class AdClientExceptionHandler : IAdClientExceptionHandler
{
    /// <summary>
    /// A cancellation shows nothing, and that includes TaskCanceledException, which derives from
    /// OperationCanceledException. Null and all other failures get the general error message.
    /// </summary>
    public Task HandleAsync(Exception? failure, CancellationToken cancellation) => failure switch
    {
        TimeoutException => ShowTimeoutPopupAsync(cancellation),
        OperationCanceledException => Task.CompletedTask,
        _ => ShowErrorPopupAsync(cancellation),
    };

    public static Task ShowErrorPopupAsync(CancellationToken cancellation) =>
        ShowAsync("ad-client-exception-handler-error-popup-content", cancellation);
    public static Task ShowTimeoutPopupAsync(CancellationToken cancellation) =>
        ShowAsync("ad-client-exception-handler-timeout-error-popup-content", cancellation);

    static async Task ShowAsync(string content, CancellationToken cancellation)
    {
        var popup = AppServices.PopupProvider.Provide<CommonPopup>();
        popup.Setup(PopupTexts.Confirm, LocalizedText.Get(content), close: LocalizedText.Get("const-button-back"));
        // Cancelling ends this wait with an exception, which the caller has to catch, as
        // RewardedVideoAd does.
        await popup.OnClose.FirstAsync(cancellation);
    }
}
