namespace Engine.Tests;

public sealed class LogTests : EngineTest
{
    [Fact]
    public void The_log_file_never_grows_too_large_and_logging_never_fails()
    {
        var path = Files.Path("log.txt");
        Log.OpenFile(path);
        for (var line = 0; line < 300; line++) Log.Info(new string('x', 10_000));
        Assert.InRange(new FileInfo(path).Length + new FileInfo(path + ".old").Length, 1_000_000, 2_200_000);

        Log.OpenFile("/dev/full/log.txt");   // can't be created
        Log.Info("still here");
        Assert.Equal("still here", Log.Recent()[^1].Text);
    }
}
