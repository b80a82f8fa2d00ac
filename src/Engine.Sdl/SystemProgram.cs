using System.ComponentModel;
using System.Diagnostics;

namespace Engine.Sdl;

/// <summary>Starts programs of the system.</summary>
static class SystemProgram
{
    const int MaxWaitMilliseconds = 1000;

    /// <summary>Returns false if the program is missing or fails within a second.</summary>
    public static bool Run(string program, params string[] arguments)
    {
        try
        {
            using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardError = true });
            if (process is null) return false;
            var isRunning = !process.WaitForExit(MaxWaitMilliseconds);
            return isRunning || process.ExitCode == 0;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }
}
