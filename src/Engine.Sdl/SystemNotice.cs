using System.ComponentModel;
using System.Diagnostics;

namespace Engine.Sdl;

/// <summary>Shows notifications with the system's own program for them.</summary>
static class SystemNotice
{
    /// <summary>Returns false if the system has no such program.</summary>
    public static bool Show(string title, string text)
    {
        // Pass the texts as separate arguments, so that no shell or script ever reads them as code.
        if (OperatingSystem.IsLinux()) return Run("notify-send", "--app-name", App.Name, "--", title, text);
        if (OperatingSystem.IsMacOS())
            return Run("osascript", "-e", "on run argv",
                "-e", "display notification (item 2 of argv) with title (item 1 of argv)", "-e", "end run", title, text);
        return false;
    }

    static bool Run(string program, params string[] arguments)
    {
        try
        {
            using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardError = true });
            return process is not null;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }
}
