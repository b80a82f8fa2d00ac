namespace Engine.Tests;

public sealed class FilesTests : EngineTest
{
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
