namespace Ostra;

/// <summary>The game's files in the player's folder. There may be others, which must not be touched.</summary>
public static class PlayerFolder
{
    /// <summary>Patterns for all files of the game. A / at the end means a folder with everything in it.</summary>
    static readonly string[] GameFiles =
    [
        .. UnfinishedTransfers, "Master.bk.db*", "Master.damaged-*", "Master.db*", "hideout/hideout_location_*.png",
        "settings.json", "settings.json.broken", "settings.json.*.new", "analytics.log", "DBStatus.log", "InitializeError.log",
        .. Enum.GetValues<Language>().Select(language => $"master/{language.Code()}/"), "bundles/*Bundle/", "cache/sound/",
    ];

    /// <summary>Temporary copies for uploads and downloads, which are left over if the game ends meanwhile.</summary>
    static string[] UnfinishedTransfers => ["Master.db.*.upload", "Master.db.download*", "snapshot-*.upload"];
    static readonly string[] BackendFiles = ["town/storage/", "town/backend.state*", "town/actions.log*"];

    /// <summary>The backups of the last days, the newest first. The built-in backend stores them in this folder.</summary>
    public static IEnumerable<string> UploadedBackups
    {
        get
        {
            var storage = new DirectoryInfo(Files.Path("town/storage"));
            if (!storage.Exists) return [];
            var backups = storage.GetFiles($"*_{DatabaseLocation.FileName}", SearchOption.AllDirectories);
            return backups.OrderByDescending(file => file.LastWriteTimeUtc).Select(file => file.FullName);
        }
    }

    /// <summary>The name that the database gets when a deletion of all data begins.</summary>
    static string DeletionMarker => new DatabaseLocation().FilePath + ".deleted";

    /// <summary>
    /// Deletes everything that the game has stored here, except pictures that the player has taken, the window's
    /// position and the log, which is still open. The database and the built-in backend must be closed.
    /// </summary>
    /// <param name="withBackend">Whether to delete the data of the built-in backend as well.</param>
    public static void Delete(bool withBackend)
    {
        var database = new DatabaseLocation().FilePath;
        // Mark the deletion as begun: if the game ends before it is complete, the next start finishes it.
        if (withBackend && File.Exists(database)) File.Move(database, DeletionMarker, overwrite: true);
        foreach (var pattern in withBackend ? [.. BackendFiles, .. GameFiles] : GameFiles) Delete(pattern);
        File.Delete(DeletionMarker);
    }

    /// <summary>Cleans up if the game was interrupted: finishes a deletion that has begun, and deletes temporary copies.</summary>
    public static async Task DeleteUnfinishedTransfersAsync()
    {
        if (File.Exists(DeletionMarker)) await BackendConnection.RunWhileStopped(() => Delete(withBackend: true));
        foreach (var pattern in UnfinishedTransfers) Delete(pattern);
    }

    static void Delete(string pattern)
    {
        var folder = Path.GetDirectoryName(Files.Path(pattern.TrimEnd('/')))!;
        if (!Directory.Exists(folder)) return;
        var name = Path.GetFileName(pattern.TrimEnd('/'));
        if (pattern.EndsWith('/')) foreach (var part in Directory.GetDirectories(folder, name)) Directory.Delete(part, recursive: true);
        else foreach (var file in Directory.GetFiles(folder, name).Where(file => file != DeletionMarker)) File.Delete(file);
        if (folder != Files.DataFolder && !Directory.EnumerateFileSystemEntries(folder).Any()) Directory.Delete(folder);
    }
}
