using System.Text;
using SDL;
using static SDL.SDL3;

namespace Engine.Sdl;

/// <summary>A box of the system's own with a sentence and a key to close it, for when there is no window of the game.</summary>
public static class SystemMessage
{
    /// <returns>False where the system has none, as without a screen.</returns>
    public static unsafe bool Show(string title, string text)
    {
        fixed (byte* titleText = Encoding.UTF8.GetBytes(title + '\0'), content = Encoding.UTF8.GetBytes(text + '\0'))
            return SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, titleText, content, null);
    }
}
