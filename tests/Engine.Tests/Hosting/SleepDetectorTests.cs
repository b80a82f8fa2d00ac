namespace Engine.Tests.Hosting;

public sealed class SleepDetectorTests
{
    [Fact]
    public void The_sleep_of_the_computer_is_noticed_once()
    {
        var now = new DateTime(2026, 6, 15);
        var watch = new SleepDetector(() => now);
        bool[] noticed = [.. new[] { 0, 1, 8 * 3600, 1, -3600, 1 }.Select(seconds =>
        {
            now = now.AddSeconds(seconds);
            return watch.HasSlept();
        })];
        Assert.Equal([false, false, true, false, false, false], noticed);
    }
}
