using System.Runtime.InteropServices;
using Shared.Utility;

namespace Ostra;

/// <summary>Converts exceptions that no feature has handled. Their popup leads back to the title.</summary>
public sealed class UnknownErrorConverter : IExceptionConverter
{
    public Exception Convert(Exception exception) =>
        new GameException(LocalizedText.Get("unknown-error-popup-title"), LocalizedText.Get("unknown-error-popup-description"),
            FollowUpAction.GotoTitle, exception);
}

/// <summary>Reports exceptions to the backend's log. Those that are meant for players are also shown in a popup, once.</summary>
public sealed class GameExceptionHandler(Action<IGameException> showPopup) : IExceptionHandler
{
    const int MaxMessageLength = 2048;

    public void Handle(Exception exception)
    {
        ActionLog.Send(ActionLogType.ErrorLog, LogLine(exception));
        if (exception is not IGameException { IsShown: false } failure) return;
        showPopup(failure);
        failure.IsShown = true;
    }

    /// <summary>Returns the entry for the log, without line breaks and commas: these separate the log's entries and their values.</summary>
    internal static string LogLine(Exception exception)
    {
        var text = exception.ToString().ReplaceLineEndings(" ");
        if (text.Length > MaxMessageLength) text = text[..MaxMessageLength];
        var master = Player.PlayerVersion?.GameVersion ?? 0;
        return $"app version:{AppVersionCheck.Current} masterVersion:{master} os_name:{RuntimeInformation.OSDescription} msg:{text}".Replace(',', ' ');
    }
}
