/*
 * Keeps the window's position and size as four numbers in a text file. Keep writes them, and
 * Restore applies them if the window's top would still be within reach on a screen. If Read
 * returns null, the window stays as it is.
 */
using System.Globalization;
using SDL;
using static SDL.SDL3;

namespace Engine.Sdl;

/// <summary>Where the player left the window, and how large it was. A place on a screen that has gone is forgotten.</summary>
static unsafe class WindowPlace
{
    static string Note => Files.Path("window.txt");

    public static void Restore(SDL_Window* window)
    {
        if (Read() is not { } place) return;
        SDL_Rect screen;
        // SDL picks the closest screen even if the place lies outside all of them, so the next
        // check is still needed.
        if (!SDL_GetDisplayUsableBounds(SDL_GetDisplayForRect(&place), &screen)) return;
        var (middle, top) = (place.x + place.w / 2, place.y);
        // On a screen of 1920 x 1080 at 0, 0, a window 400 wide at x = 1800 has its middle at 2000
        // and is ignored. Its top may be at most 980.
        if (middle < screen.x || middle > screen.x + screen.w || top < screen.y || top > screen.y + screen.h - 100) return;
        SDL_SetWindowSize(window, Math.Min(place.w, screen.w), Math.Min(place.h, screen.h));
        SDL_SetWindowPosition(window, place.x, place.y);
    }

    public static void Keep(SDL_Window* window)
    {
        // In these states the bounds aren't those of the normal window, so the file keeps the
        // earlier ones.
        const SDL_WindowFlags elsewhere =
            SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;
        if ((SDL_GetWindowFlags(window) & elsewhere) != 0) return;
        int x, y, width, height;
        if (!SDL_GetWindowPosition(window, &x, &y) || !SDL_GetWindowSize(window, &width, &height)) return;
        try
        {
            File.WriteAllText(Note, string.Create(CultureInfo.InvariantCulture, $"{x} {y} {width} {height}"));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"the window's place is forgotten: {failure.Message}");
        }
    }

    static SDL_Rect? Read()
    {
        try
        {
            if (!File.Exists(Note)) return null;
            // A word that is no number becomes 0, which rules out a width or height but passes as
            // x or y. Any count other than four gives null.
            int[] numbers = [.. File.ReadAllText(Note).Split(' ')
                .Select(word => int.TryParse(word, CultureInfo.InvariantCulture, out var number) ? number : 0)];
            return numbers is [var x, var y, > 100 and var width, > 100 and var height]
                ? new SDL_Rect { x = x, y = y, w = width, h = height } : null;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
