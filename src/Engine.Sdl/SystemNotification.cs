namespace Engine.Sdl;

/// <summary>Shows notifications with the system's own program for them.</summary>
static class SystemNotification
{
    /// <summary>Returns false if the system has no such program, or if nothing receives its notifications.</summary>
    public static bool Show(string title, string text)
    {
        // Pass the texts as separate arguments, so that no shell or script ever reads them as code.
        if (OperatingSystem.IsLinux()) return SystemProgram.Run("notify-send", "--app-name", App.Name, "--", title, text);
        if (OperatingSystem.IsMacOS())
            return SystemProgram.Run("osascript", "-e", "on run argv",
                "-e", "display notification (item 2 of argv) with title (item 1 of argv)", "-e", "end run", title, text);
        return false;
    }
}
