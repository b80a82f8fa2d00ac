namespace Engine.Tests;

public sealed class FilesTests : EngineTest
{
    [Fact]
    public void One_run_at_a_time_has_the_players_folder()
    {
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
}
