using System.Text;
using SDL;
using static SDL.SDL3;

namespace Engine.Sdl;

/// <summary>A message box of the system, for when the game has no window.</summary>
public static class SystemMessage
{
    /// <returns>False if the system can't show one, as without a screen.</returns>
    public static unsafe bool Show(string title, string text)
    {
        fixed (byte* titleText = Encoding.UTF8.GetBytes(title + '\0'), content = Encoding.UTF8.GetBytes(text + '\0'))
            return SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, titleText, content, null);
    }
}
