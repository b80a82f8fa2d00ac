namespace Window.Tests;

public sealed class StartTests
{
    [Fact]
    public void The_program_opens_its_window_and_ends_properly()
    {
        using var data = new DataFolder();
        using var game = new GameWindow(data.Path);
        game.WaitUntil("the first picture is shown", () => game.LogText.Contains("first picture"));
        using var picture = game.Player.Picture("start");
        Assert.Equal((640, 1136), (picture.Width, picture.Height));
        Assert.Equal(0, game.Close());
    }
}
