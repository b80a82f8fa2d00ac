using System.Runtime.InteropServices;
using Shared.Utility;

namespace Ostra;

/// <summary>Whatever a feature didn't foresee leads back to the title.</summary>
public sealed class UnknownErrorConverter : IExceptionConverter
{
    public Exception Convert(Exception exception) =>
        new GameException(LocalizedText.Get("unknown-error-popup-title"), LocalizedText.Get("unknown-error-popup-description"),
            FollowUpAction.GotoTitle, exception);
}

/// <summary>Tells the backend's log of a failure, and the player, once, if it is meant for players.</summary>
public sealed class GameExceptionHandler(Action<IGameException> showPopup) : IExceptionHandler
{
    const int LongestMessage = 2048;

    public void Handle(Exception exception)
    {
        ActionLog.Send(ActionLogType.ErrorLog, LogLine(exception));
        if (exception is not IGameException { IsShown: false } failure) return;
        showPopup(failure);
        failure.IsShown = true;
    }

    /// <summary>The log is a list with commas, one line for each entry.</summary>
    internal static string LogLine(Exception exception)
    {
        var text = exception.ToString().ReplaceLineEndings(" ");
        if (text.Length > LongestMessage) text = text[..LongestMessage];
        var master = Player.PlayerVersion?.GameVersion ?? 0;
        return $"app version:{AppVersionCheck.Current} masterVersion:{master} os_name:{RuntimeInformation.OSDescription} msg:{text}".Replace(',', ' ');
    }
}
