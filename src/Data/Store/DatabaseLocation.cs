using Shared.Utility;

namespace Ostra.Data;

/// <summary>
/// The path and encryption key of the player's database. The key must never change: every existing database and backup needs it.
/// </summary>
/// <param name="Key">Null for an unencrypted file.</param>
public sealed record DatabaseLocation(string FilePath, string? Key)
{
    public const string FileName = "Master.db";

    /// <summary>
    /// Suffixes of the files that SQLite keeps beside a database, and may leave behind after a crash.
    /// They belong to that one database: delete them before putting another file in its place.
    /// </summary>
    public static IReadOnlyList<string> CompanionSuffixes { get; } = ["-journal", "-wal", "-shm"];

    public DatabaseLocation() : this(Files.Path(FileName), Deployment.Get("database.key")) { }

    public SqliteConnection Open()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(FilePath)!);
        return new(FilePath, Key);
    }
}
