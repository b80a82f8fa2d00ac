/*
 * Checks the data folder and what depends on running for long: the lock against a second run, the
 * choice of a place for the files, noticing sleep and the size of the log. The tests use real
 * files in the temporary folder, but a clock of their own for sleep.
 */
namespace Engine.Tests.Hosting;

public sealed class FolderTests : EngineTest
{
    [Fact]
    public void One_run_at_a_time_has_the_players_folder()
    {
        // The second call fails although it comes from the same process. The call after the block
        // shows that disposing gives the folder free again.
        using (Files.TakeFolder()) Assert.Throws<FolderInUseException>(Files.TakeFolder);
        Files.TakeFolder().Dispose();
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("log.txt", true)]
    [InlineData("log.txt Fernquill/Master.db", true)]
    [InlineData("log.txt town/backend.state", false)]
    [InlineData("thesis.doc in-use.lock", false)]
    public void Among_others_files_the_game_has_a_folder_of_its_own_unless_it_was_there_before(string files, bool isOwn)
    {
        foreach (var file in files.Split(' ', StringSplitOptions.RemoveEmptyEntries)) Files.Replace(Files.Path(file), [1]);
        // Files of others, or a lone log, lead to a subfolder. An empty folder is used as it is,
        // and so is one that holds the game's state or lock file, so that an existing game is
        // still found.
        Assert.Equal(isOwn ? Files.Path("Fernquill") : Files.Data, Files.OwnPlaceIn(Files.Data));
    }

    [Theory]
    [InlineData("/games/fernquill")]
    [InlineData("/games/fernquill/")]
    [InlineData("/")]
    public void The_folder_can_be_told_in_any_way(string folder)
    {
        Files.Data = folder;
        Assert.Equal(Path.Combine(folder, "log.txt"), Files.Path("log.txt"));
    }

    [Fact]
    public void A_night_of_sleep_is_noticed_once()
    {
        var now = new DateTime(2026, 6, 15);
        var watch = new SleepWatch(() => now);
        // The collection expression runs the steps in order, each moving the shared clock first.
        // Only the jump of eight hours counts; a clock set back by an hour does not.
        bool[] noticed = [.. new[] { 0, 1, 8 * 3600, 1, -3600, 1 }.Select(seconds =>
        {
            now = now.AddSeconds(seconds);
            return watch.HasSlept();
        })];
        Assert.Equal([false, false, true, false, false, false], noticed);
    }

    [Fact]
    public void The_log_never_grows_beyond_a_few_hours_and_never_fails()
    {
        var path = Files.Path("log.txt");
        Log.OpenFile(path);
        for (var line = 0; line < 300; line++) Log.Info(new string('x', 10_000));
        // About 3 million bytes were written, more than the limit for both files together, so the
        // oldest part must have been dropped.
        Assert.InRange(new FileInfo(path).Length + new FileInfo(path + ".old").Length, 1_000_000, 2_200_000);

        Log.OpenFile("/dev/full/log.txt");   // no such folder can be
        Log.Info("still here");
        Assert.Equal("still here", Log.Recent()[^1].Text);
    }
}
