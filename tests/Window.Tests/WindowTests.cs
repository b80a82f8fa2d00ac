using Engine.Sdl;
using SDL;
using static SDL.SDL3;

namespace Window.Tests;

public sealed unsafe class WindowTests
{
    [Fact]
    public void The_program_opens_its_window_and_ends_properly()
    {
        using var data = new DataFolder();
        using var game = new GameProcess(data.Path);
        game.WaitUntil("the first picture is shown", () => game.LogText.Contains("first picture"));
        using var picture = game.Player.Picture("start");
        Assert.Equal((640, 1136), (picture.Width, picture.Height));
        Assert.Equal(0, game.Close());
    }

    [Fact]
    public void The_game_goes_on_while_its_window_is_pulled_larger()
    {
        using var data = new DataFolder();
        using var screen = new VirtualScreen();
        SDL_setenv_unsafe("DISPLAY", screen.Display, 1);
        Files.DataFolder = data.Path;
        using var host = new SdlHost("pulled");
        var frame = Time.Frame;
        var asked = new SDL_Event();
        asked.window.type = SDL_EventType.SDL_EVENT_WINDOW_EXPOSED;
        asked.window.data1 = 1;
        SDL_PushEvent(&asked);
        SDL_PushEvent(&asked);
        Assert.Equal(frame + 2, Time.Frame);
        Assert.True(Display.IsShown);
    }

    [Theory]
    [InlineData("390 200 600 1065 ", "221 32 358 636 ")]
    [InlineData("390 200 600 650 ", "200 50 600 650 ")]
    public void A_window_from_a_larger_screen_fits_on_a_smaller_one(string before, string after)
    {
        using var data = new DataFolder();
        using var screen = new VirtualScreen(800, 700);
        SDL_setenv_unsafe("DISPLAY", screen.Display, 1);
        Files.DataFolder = data.Path;
        File.WriteAllText(Files.Path("window.txt"), before);
        using (new SdlHost("moved"))
        {
            int count;
            var window = SDL_GetWindows(&count)[0];
            SDL_ShowWindow(window);
            SDL_SyncWindow(window);
        }
        Assert.Equal(after, File.ReadAllText(Files.Path("window.txt")));
    }
}
