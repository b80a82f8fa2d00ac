namespace Window.Tests;

public sealed class StartTests
{
    [Fact]
    public void The_program_opens_its_window_and_ends_properly()
    {
        using var game = new GameWindow();
        game.WaitUntil("the first picture is shown", () => game.LogText.Contains("first picture"));
        using var picture = game.Picture("start");
        Assert.Equal((640, 1136), (picture.Width, picture.Height));
        Assert.Equal(0, game.Close());
    }

    [Fact]
    public void The_title_comes_alive_and_a_tap_starts_the_game()
    {
        using var game = new GameWindow();
        game.WaitUntil("the splash is over", () =>
        {
            game.Click(320, 500);
            return game.LogText.Contains("Audio/BGM/bgm_boot");
        });
        game.WaitUntil("the game is started", () =>
        {
            game.Click(320, 500);
            return game.LogText.Contains("Audio/SE/se_taptostart");
        });
        game.WaitUntil("a question is asked", () => game.LogText.Contains("Audio/SE/se_pop"));
        Thread.Sleep(500);
        game.Picture("first-question").Dispose();
        Assert.Equal(0, game.Close());
    }
}
