using Shared.Utility;

namespace Ostra.Data;

/// <summary>The player's database file and its key, which stays the same for good: every stored copy needs it.</summary>
/// <param name="Key">Nothing for a file that isn't encrypted.</param>
public sealed record DatabaseLocation(string FilePath, string? Key)
{
    public const string FileName = "Master.db";

    /// <summary>
    /// What may lie beside the file after a crash. It belongs to that file alone: another one in its place must not get it.
    /// </summary>
    public static IReadOnlyList<string> Companions { get; } = ["-journal", "-wal", "-shm"];

    public DatabaseLocation() : this(Files.Path(FileName), Deployment.Get("database.key")) { }

    public SqliteConnection Open()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(FilePath)!);
        return new(FilePath, Key);
    }
}
