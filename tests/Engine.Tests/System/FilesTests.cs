namespace Engine.Tests;

public sealed class FilesTests : EngineTest
{
    [Theory]
    [InlineData("/games/fernquill")]
    [InlineData("/games/fernquill/")]
    [InlineData("/")]
    public void The_data_folder_can_be_set_with_or_without_a_final_slash(string folder)
    {
        Files.DataFolder = folder;
        Assert.Equal(Path.Combine(folder, "log.txt"), Files.Path("log.txt"));
    }
}
