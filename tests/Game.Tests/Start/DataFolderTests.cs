using Ostra.Desktop;

namespace Ostra.Tests.Start;

public sealed class DataFolderTests : IDisposable
{
    readonly string _before = Files.Data, _folder = Directory.CreateTempSubdirectory("fernquill-folder-").FullName;
    readonly string? _toldBefore = Environment.GetEnvironmentVariable(DataFolder.Variable);

    public DataFolderTests()
    {
        Files.Data = _folder;
        Environment.SetEnvironmentVariable(DataFolder.Variable, _folder);
    }

    [Fact]
    public void One_run_at_a_time_has_it()
    {
        using (DataFolder.Take()) Assert.Throws<FolderInUseException>(DataFolder.Take);
        DataFolder.Take().Dispose();
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("log.txt", true)]
    [InlineData("log.txt Fernquill/Master.db", true)]
    [InlineData("log.txt town/backend.state", false)]
    [InlineData("thesis.doc in-use.lock", false)]
    public void Among_others_files_the_game_has_one_of_its_own_unless_it_was_there_before(string files, bool isOwn)
    {
        foreach (var file in files.Split(' ', StringSplitOptions.RemoveEmptyEntries)) Files.Replace(Files.Path(file), [1]);
        Assert.Equal(isOwn ? Path.Combine(_folder, "Fernquill") : _folder, DataFolder.Find());
    }

    /// <summary>Whoever takes it then tells the player which folder it is.</summary>
    [Fact]
    public void It_has_a_name_also_where_it_cannot_be_made()
    {
        const string place = "XDG_DATA_HOME";
        var placeBefore = Environment.GetEnvironmentVariable(place);
        Files.Replace(Files.Path("file"), [1]);
        try
        {
            Environment.SetEnvironmentVariable(DataFolder.Variable, null);
            Environment.SetEnvironmentVariable(place, Path.Combine(_folder, "file", "inner"));
            Assert.Equal("Fernquill", Path.GetFileName(DataFolder.Find()));
        }
        finally
        {
            Environment.SetEnvironmentVariable(place, placeBefore);
        }
    }

    public void Dispose()
    {
        Environment.SetEnvironmentVariable(DataFolder.Variable, _toldBefore);
        Files.Data = _before;
        Directory.Delete(_folder, recursive: true);
    }
}
