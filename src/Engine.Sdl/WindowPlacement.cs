using System.Globalization;
using SDL;
using static SDL.SDL3;

namespace Engine.Sdl;

/// <summary>
/// Saves and restores the window's position and size, and whether it filled the screen. A position on a screen that no longer exists is ignored.
/// </summary>
static unsafe class WindowPlacement
{
    const string FullScreenWord = "full", MaximizedWord = "largest";

    static string FilePath => Files.Path("window.txt");

    public static void Restore(SDL_Window* window)
    {
        var words = Read();
        if (Parse(words) is { } place) Apply(window, place);
        if (words.Contains(FullScreenWord)) SDL_SetWindowFullscreen(window, true);
        else if (words.Contains(MaximizedWord)) SDL_MaximizeWindow(window);
    }

    /// <summary>Returns about how high a window's title bar is, without which the window can't be moved.</summary>
    public static int TitleHeight(SDL_DisplayID display) => (int)(32 * SDL_GetDisplayContentScale(display));

    public static void ToggleFullScreen(SDL_Window* window)
    {
        var isFull = (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        // Save the position first: in full screen it is no longer known.
        if (!isFull) Save(window);
        SDL_SetWindowFullscreen(window, !isFull);
    }

    static void Apply(SDL_Window* window, SDL_Rect place)
    {
        SDL_Rect screen;
        var display = SDL_GetDisplayForRect(&place);
        if (!SDL_GetDisplayUsableBounds(display, &screen)) return;
        var middle = place.x + place.w / 2;
        var top = place.y;
        if (middle < screen.x || middle > screen.x + screen.w || top < screen.y || top > screen.y + screen.h - 100) return;
        // The screen may be smaller than last time, or enlarge everything more. The window then opens as on the first start.
        if (place.w > screen.w || place.h > screen.h) return;
        // Show the window whole, as the game has buttons at every edge.
        var bottom = screen.y + screen.h;
        top = Math.Min(top, Math.Max(bottom - place.h, screen.y + TitleHeight(display)));
        SDL_SetWindowSize(window, place.w, Math.Min(place.h, bottom - top));
        SDL_SetWindowPosition(window, Math.Clamp(place.x, screen.x, screen.x + screen.w - place.w), top);
    }

    public static void Save(SDL_Window* window)
    {
        var flags = SDL_GetWindowFlags(window);
        if ((flags & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) return;
        var state = "";
        if ((flags & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0) state = FullScreenWord;
        else if ((flags & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0) state = MaximizedWord;
        int x, y, width, height;
        if (state.Length > 0)
        {
            // Keep the last normal position, to which the window will return.
            var last = Parse(Read()) ?? default;
            x = last.x;
            y = last.y;
            width = last.w;
            height = last.h;
        }
        else if (!SDL_GetWindowPosition(window, &x, &y) || !SDL_GetWindowSize(window, &width, &height)) return;
        try
        {
            File.WriteAllText(FilePath, string.Create(CultureInfo.InvariantCulture, $"{x} {y} {width} {height} {state}"));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"the window's position was not saved: {failure.Message}");
        }
    }

    static string[] Read()
    {
        try
        {
            return File.Exists(FilePath) ? File.ReadAllText(FilePath).Split(' ') : [];
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return [];
        }
    }

    static SDL_Rect? Parse(string[] words)
    {
        int[] numbers = [.. words.Take(4).Select(word => int.TryParse(word, CultureInfo.InvariantCulture, out var number) ? number : 0)];
        return numbers is [var x, var y, > 100 and var width, > 100 and var height]
            ? new SDL_Rect { x = x, y = y, w = width, h = height } : null;
    }
}
