/*
 * Checks which folder DataFolder chooses for the game's files and that it can be held only once at
 * a time. The constructor points Files.DataFolder and the environment variable to a new temporary
 * folder, and Dispose puts both back. This matters because both belong to the whole process, while
 * xUnit creates an instance of this class for each test case.
 */
using Ostra.Desktop;

namespace Ostra.Tests.Start;

public sealed class DataFolderTests : IDisposable
{
    readonly string _before = Files.DataFolder, _folder = Directory.CreateTempSubdirectory("fernquill-folder-").FullName;
    readonly string? _toldBefore = Environment.GetEnvironmentVariable(DataFolder.Variable);

    public DataFolderTests()
    {
        Files.DataFolder = _folder;
        Environment.SetEnvironmentVariable(DataFolder.Variable, _folder);
    }

    [Fact]
    public void Only_one_running_game_can_use_the_data_folder()
    {
        // The first hold lasts while the second is tried. The next line would throw if disposing
        // did not free the folder.
        using (DataFolder.Take()) Assert.Throws<FolderInUseException>(DataFolder.Take);
        DataFolder.Take().Dispose();
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("log.txt", true)]
    [InlineData("log.txt Fernquill/Master.db", true)]
    [InlineData("log.txt town/backend.state", false)]
    [InlineData("thesis.doc in-use.lock", false)]
    public void The_game_uses_a_subfolder_if_the_folder_has_foreign_files_and_no_game_yet(string files, bool isOwn)
    {
        // An empty string gives no files, "log.txt town/backend.state" gives two of one byte each.
        foreach (var file in files.Split(' ', StringSplitOptions.RemoveEmptyEntries)) Files.Replace(Files.Path(file), [1]);
        // A foreign file alone leads to the subfolder, but a state file or lock of the game keeps
        // the folder itself in use.
        Assert.Equal(isOwn ? Path.Combine(_folder, "Fernquill") : _folder, DataFolder.Find());
    }

    /// <summary>The game then fails with a message that names the folder.</summary>
    [Fact]
    public void The_data_folder_has_a_name_even_if_it_cannot_be_created()
    {
        const string place = "XDG_DATA_HOME";
        var placeBefore = Environment.GetEnvironmentVariable(place);
        Files.Replace(Files.Path("file"), [1]);
        try
        {
            Environment.SetEnvironmentVariable(DataFolder.Variable, null);
            // "file" is a regular file, so no folder can be created beneath it.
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
        // If the variable was not set before, the value is null, which removes it again.
        Environment.SetEnvironmentVariable(DataFolder.Variable, _toldBefore);
        Files.DataFolder = _before;
        Directory.Delete(_folder, recursive: true);
    }
}
