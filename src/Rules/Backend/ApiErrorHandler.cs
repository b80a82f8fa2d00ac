using System.Runtime.InteropServices;
using Kestrune;

namespace Ostra;

/// <summary>Reports a failed call to the backend's log, and throws an exception with a message that the player understands.</summary>
public sealed class ApiErrorHandler : IApiErrorHandler
{
    public Task HandleAsync(Exception failure)
    {
        Report(failure);
        throw failure switch
        {
            OperationCanceledException => failure,
            KestruneException { ErrorType: ErrorType.LoginTokenError } refused => GameApi.AccountRefused(refused),
            KestruneAcquireFreeCurrencyException twice =>
                new DuplicateFreeCoinException(twice, twice.DuplicateFreeGems, GameApi.Instance.ReportedAmount),
            KestruneReceiveFreeCurrencyException twice =>
                new DuplicateFreeCoinException(twice, twice.DuplicateFreeGems, GameApi.Instance.ReportedAmount),
            // Don't replace these exceptions: the stores that catch them need their lists of refused rewards.
            KestruneReceiveOfferWallRewardDuplicatedException or KestruneReceiveOfferWallRewardNotRegisteredException
                or KestruneReceiveExternalPaymentRewardDuplicatedException or KestruneReceiveExternalPaymentRewardNotRegisteredException => failure,
            _ => ToPopup(failure),
        };
    }

    static BackendErrorException ToPopup(Exception failure)
    {
        // An expired session requires a new login; after any other failure the player can try again.
        var isSessionOver = failure is KestruneException { ErrorType: ErrorType.TokenError };
        var description = ErrorPopupTexts.DefaultErrorDescription(ErrorCodes.CodeOf(failure));
        return new(ErrorPopupTexts.DefaultErrorTitle, description,
            isSessionOver ? FollowUpAction.GotoTitle : FollowUpAction.Through, failure);
    }

    /// <summary>Sends the failure to the backend's log in the background. This fails, too, if the backend can't be reached.</summary>
    static async void Report(Exception failure)
    {
        try
        {
            var masterVersion = Player.PlayerVersion?.GameVersion ?? 0;
            await GameApi.Instance.SendActionLog(ActionLogType.ErrorLog,
                $"app version:{AppVersionCheck.Current} masterVersion:{masterVersion} os_name:{RuntimeInformation.OSDescription} msg:{failure.Message}");
        }
        catch (Exception unsent)
        {
            Log.Warning($"error log not sent: {unsent.Message}");
        }
    }
}
