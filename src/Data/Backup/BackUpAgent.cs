using System.Globalization;

namespace Ostra.Data;

/// <summary>Copies the database and uploads the copy into the next of a few slots, at most once a day.</summary>
public sealed class BackUpAgent : IDisposable
{
    const string TimeFormat = "yyyy-MM-dd HH:mm:ss";
    readonly BackUpSettings _settings;
    readonly IBackUpUploader _uploader;
    readonly CancellationTokenSource _disposal = new();
    bool _isRunning;

    /// <summary>The record store must be set up.</summary>
    public BackUpAgent(BackUpSettings settings, IBackUpUploader uploader)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(settings.BackUpNumMax, 1, "backUpNumMax");
        _settings = settings;
        _uploader = uploader;
        RecordStore.Instance.Add(new BackUpTable());
    }

    /// <param name="now">The current time. No backup is made if the last one is more recent than the interval.</param>
    /// <returns>The result, and the slot of a successful backup, otherwise 0. Failures to copy or upload are returned, not thrown.</returns>
    public async Task<(BackUpResult Result, int Slot)> BackUp(string backUpId, DateTime now)
    {
        ArgumentException.ThrowIfNullOrEmpty(backUpId);
        ObjectDisposedException.ThrowIf(_disposal.IsCancellationRequested, this);
        var store = RecordStore.Instance;
        var last = store.Load<BackUpRow>() ?? new() { Id = 1 };
        if (_isRunning || IsRecent(last.LastBackUpAt, now)) return (BackUpResult.CannotBackUp, 0);
        _isRunning = true;
        try
        {
            try
            {
                store.CheckpointAndClose();
                CopyDatabase();
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException or SqliteException)
            {
                Log.Exception(error);
                return (BackUpResult.FileOperationError, 0);
            }
            var slot = last.BackUpNum < _settings.BackUpNumMax ? last.BackUpNum + 1 : 1;
            try
            {
                await Task.Run(() => _uploader.UploadAsync(_settings.BackUpFilePath, _settings.ObjectKey(backUpId, slot), _disposal.Token));
            }
            catch (Exception error)
            {
                if (error is not OperationCanceledException) Log.Exception(error);
                return (BackUpResult.FileUploadError, 0);
            }
            // Record only successful backups: after a failed one, another is due at once. If
            // the player has deleted all data meanwhile, saving would recreate the database.
            if (RecordStore.HasInstance && RecordStore.Instance == store)
                store.Save(new BackUpRow { Id = 1, LastBackUpAt = Format(now), BackUpNum = slot });
            return (BackUpResult.Success, slot);
        }
        finally
        {
            _isRunning = false;
        }
    }

    /// <summary>Copies the database. The previous copy is replaced only once the new one is complete, so that there is always a usable one.</summary>
    void CopyDatabase()
    {
        var fresh = _settings.BackUpFilePath + ".new";
        try
        {
            File.Copy(_settings.DatabasePath, fresh, overwrite: true);
            File.Move(fresh, _settings.BackUpFilePath, overwrite: true);
        }
        finally
        {
            File.Delete(fresh);   // after a failure, a partial copy would take up disk space that the game needs
        }
    }

    public void Dispose() => _disposal.Cancel();

    /// <summary>Whether the last backup lies within the interval. A time in the future was recorded by a wrong clock, and doesn't count.</summary>
    bool IsRecent(string last, DateTime now) =>
        string.CompareOrdinal(last, Format(now.AddHours(-_settings.IntervalHours))) > 0 && string.CompareOrdinal(last, Format(now)) <= 0;

    static string Format(DateTime time) => time.ToString(TimeFormat, CultureInfo.InvariantCulture);
}
