namespace Ostra;

/// <summary>What the game keeps in the player's folder. Others may have put their files there, too.</summary>
public static class PlayerFolder
{
    /// <summary>With a / at the end, a folder that is ours with all that is in it.</summary>
    static readonly string[] Own =
    [
        .. OnTheWay, "Master.bk.db*", "Master.damaged-*", "Master.db*", "hideout/hideout_location_*.png",
        "settings.json", "settings.json.broken", "settings.json.*.new", "analytics.log", "DBStatus.log", "InitializeError.log",
        .. Enum.GetValues<Language>().Select(language => $"master/{language.Code()}/"), "bundles/*Bundle/", "cache/sound/",
    ];

    /// <summary>Copies that a game which ended in the middle of sending or fetching them has left.</summary>
    static string[] OnTheWay => ["Master.db.*.upload", "Master.db.download*", "snapshot-*.upload"];
    static readonly string[] Town = ["town/storage/", "town/backend.state*", "town/actions.log*"];

    /// <summary>The backups of the last days, the newest first: the backend inside the game keeps them here, too.</summary>
    public static IEnumerable<string> Uploaded => new DirectoryInfo(Files.Path("town/storage")) is { Exists: true } storage
        ? storage.GetFiles($"*_{DatabaseLocation.FileName}", SearchOption.AllDirectories)
            .OrderByDescending(file => file.LastWriteTimeUtc).Select(file => file.FullName)
        : [];

    /// <summary>The player's database under this name says that a deletion has begun.</summary>
    static string Mark => new DatabaseLocation().FilePath + ".deleted";

    /// <summary>
    /// Deletes all that the game has made here, but pictures that the player has taken, and where the window stands. Database and backend
    /// must be closed.
    /// </summary>
    /// <param name="withTown">Also what the backend inside the game knows.</param>
    public static void Delete(bool withTown)
    {
        var database = new DatabaseLocation().FilePath;
        // From here on there is no way back to half a game.
        if (withTown && File.Exists(database)) File.Move(database, Mark, overwrite: true);
        foreach (var own in withTown ? [.. Town, .. Own] : Own) Delete(own);
        File.Delete(Mark);
    }

    /// <summary>What the game left when it ended in the middle of something.</summary>
    public static async Task TidyAsync()
    {
        if (File.Exists(Mark)) await BackendConnection.WithoutInner(() => Delete(withTown: true));
        foreach (var own in OnTheWay) Delete(own);
    }

    static void Delete(string own)
    {
        var folder = Path.GetDirectoryName(Files.Path(own.TrimEnd('/')))!;
        if (!Directory.Exists(folder)) return;
        var name = Path.GetFileName(own.TrimEnd('/'));
        if (own.EndsWith('/')) foreach (var part in Directory.GetDirectories(folder, name)) Directory.Delete(part, recursive: true);
        else foreach (var file in Directory.GetFiles(folder, name).Where(file => file != Mark)) File.Delete(file);
        if (folder != Files.Data && !Directory.EnumerateFileSystemEntries(folder).Any()) Directory.Delete(folder);
    }
}
