using System.Runtime.InteropServices;
using Kestrune;

namespace Ostra;

/// <summary>Tells the backend's log of a failure and turns it into one that the player understands.</summary>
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
            // Their stores read the lists in them.
            KestruneReceiveOfferWallRewardDuplicatedException or KestruneReceiveOfferWallRewardNotRegisteredException
                or KestruneReceiveExternalPaymentRewardDuplicatedException or KestruneReceiveExternalPaymentRewardNotRegisteredException => failure,
            _ => ToPopup(failure),
        };
    }

    static BackendErrorException ToPopup(Exception failure)
    {
        // Without a session nothing goes on here; everything else can be tried again.
        var isSessionOver = failure is KestruneException { ErrorType: ErrorType.TokenError };
        var description = ErrorPopupTexts.DefaultErrorDescription(ErrorCodes.CodeOf(failure));
        return new(ErrorPopupTexts.DefaultErrorTitle, description,
            isSessionOver ? FollowUpAction.GotoTitle : FollowUpAction.Through, failure);
    }

    /// <summary>Nobody waits for the log: when the backend can't be reached, it can't be told either.</summary>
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
