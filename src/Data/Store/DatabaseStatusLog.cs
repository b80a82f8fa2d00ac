using System.Globalization;

namespace Ostra.Data;

/// <summary>A log for support: the contents of the data folder at startup, one line per game version and per start without a database.</summary>
public sealed class DatabaseStatusLog
{
    const string TimeFormat = "yyyy/MM/dd HH:mm:ss";
    readonly string _path = Files.Path("DBStatus.log");

    /// <summary>Never throws: if the log can't be written, the game starts without it.</summary>
    public void WriteStatus()
    {
        try
        {
            var version = AppVersionCheck.Current;
            var lines = File.Exists(_path) ? File.ReadAllLines(_path).Where(line => !line.Contains($"version->{version},")) : [];
            var database = new FileInfo(new DatabaseLocation().FilePath);
            File.WriteAllLines(_path, [.. lines, Describe(database, version)]);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"no database status: {error.Message}");
        }
    }

    /// <param name="supportFolder">A folder in the object storage.</param>
    /// <param name="statusId">Identifies the log to support; part of the uploaded file's name.</param>
    public Task UploadAsync(IBackUpUploader uploader, string supportFolder, string statusId, CancellationToken cancellation) =>
        File.Exists(_path) ? uploader.UploadAsync(_path, $"{supportFolder}/db-status/DBStatus_{statusId}.log", cancellation) : Task.CompletedTask;

    static string Describe(FileInfo database, string version)
    {
        if (!database.Exists) return $"version=>{version},db_not_found,track_at->{Format(DateTime.Now)}";
        var folder = new DirectoryInfo(Files.DataFolder);
        return $"version->{version},db_create_at->{Format(database.CreationTime)} ,"
            + $"db_last_write_at->{Format(database.LastWriteTime)},track_at->{Format(DateTime.Now)},"
            + $"persistentFiles->{List(folder.GetFiles())},persistentDirectories->{List(folder.GetDirectories())}";
    }

    static string List(IEnumerable<FileSystemInfo> entries) =>
        string.Join(' ', entries.Select(entry => $"{entry.FullName}-create_at->{Format(entry.CreationTime)}"));
    static string Format(DateTime time) => time.ToString(TimeFormat, CultureInfo.InvariantCulture);
}
