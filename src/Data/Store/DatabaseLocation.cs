using Shared.Utility;

namespace Ostra.Data;

/// <summary>The player's database file and its key, which stays the same for good: every stored copy needs it.</summary>
/// <param name="Key">Nothing for a file that isn't encrypted.</param>
public sealed record DatabaseLocation(string FilePath, string? Key)
{
    public const string FileName = "Master.db";

    public DatabaseLocation() : this(Files.Path(FileName), Deployment.Get("database.key")) { }

    public SqliteConnection Open()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(FilePath)!);
        return new(FilePath, Key);
    }
}
