using System.Runtime.InteropServices;
using System.Text;
using SDL;
using static SDL.SDL3;

namespace Engine.Sdl;

/// <summary>A message box of the system, for when the game has no window.</summary>
public static class SystemMessageBox
{
    /// <returns>False if the system can't show one, as without a screen.</returns>
    public static unsafe bool Show(string title, string text)
    {
        try
        {
            fixed (byte* titleText = Encoding.UTF8.GetBytes(title + '\0'), content = Encoding.UTF8.GetBytes(text + '\0'))
                return SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, titleText, content, null);
        }
        catch (DllNotFoundException)
        {
            // Windows starts programs inside a zip file, too, but without the files beside them.
            const uint error = 0x10;
            return OperatingSystem.IsWindows() && MessageBox(0, text, title, error) != 0;
        }
    }

    [DllImport("user32", EntryPoint = "MessageBoxW", CharSet = CharSet.Unicode)]
    static extern int MessageBox(nint owner, string text, string title, uint kind);
}
