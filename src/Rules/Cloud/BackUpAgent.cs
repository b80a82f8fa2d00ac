using System.Globalization;
using Shared.Utility;
using ZQ.AWS;

namespace Ostra;

public enum BackUpResult
{
    Success = 1,
    /// <summary>It isn't due, or one is on its way.</summary>
    CannotBackUp = 2,
    FileOperationError = 100,
    FileUploadError = 200,
}

/// <param name="BackUpNumMax">Copies that are kept of each player; the oldest gives way.</param>
public sealed record BackUpSettings(string ProductName, string EnvironmentName, string BackUpFileName, int IntervalHours, int BackUpNumMax, string DatabasePath)
{
    public static BackUpSettings Game => new("Fernquill", CloudStoragePaths.Environment, "Master.bk.db", 24, 5, new DatabaseLocation().FilePath);

    public string BackUpFilePath => Path.Combine(Path.GetDirectoryName(DatabasePath)!, BackUpFileName);

    public string ObjectKey(string backUpId, int slot) => $"{ProductName}/{EnvironmentName}/{backUpId}/{slot}_{Path.GetFileName(DatabasePath)}";
}

/// <summary>Keeps copies of the player's database in the object storage, at most one in each interval. Main thread only.</summary>
public sealed class BackUpAgent : IDisposable
{
    const string TimeFormat = "yyyy-MM-dd HH:mm:ss";
    readonly BackUpSettings _settings;
    readonly CancellationTokenSource _end = new();
    bool _isRunning, _hasStarted;

    public BackUpAgent(BackUpSettings settings)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(settings.BackUpNumMax, 1);
        _settings = settings;
        RecordStore.Instance.Add(new BackUpTable());
    }

    /// <summary>The first call of a run, when there is time for it.</summary>
    public void BackUpOnce(string backUpId, DateTime now)
    {
        if (_hasStarted) return;
        _hasStarted = true;
        Log.Info("backup starts");
        _ = BackUp(backUpId, now);
    }

    /// <returns>How it ended, and the slot when there is a new copy. Never fails.</returns>
    public async Task<(BackUpResult Result, int Slot)> BackUp(string backUpId, DateTime now)
    {
        ArgumentException.ThrowIfNullOrEmpty(backUpId);
        var last = RecordStore.Instance.Load<BackUpRow>() ?? new();
        if (_isRunning || string.CompareOrdinal(last.LastBackUpAt, Text(now.AddHours(-_settings.IntervalHours))) > 0) return (BackUpResult.CannotBackUp, 0);

        _isRunning = true;
        var slot = last.BackUpNum < _settings.BackUpNumMax ? last.BackUpNum + 1 : 1;
        try
        {
            RecordStore.Instance.Close();   // an open database may be half written; the next use opens it again
            File.Copy(_settings.DatabasePath, _settings.BackUpFilePath, overwrite: true);
        }
        catch (Exception failure)
        {
            _isRunning = false;
            Log.Exception(failure);
            return (BackUpResult.FileOperationError, 0);
        }
        try
        {
            await AwsClient.PutObjectAsync(Deployment.Get("storage.bucket"), _settings.BackUpFilePath, _settings.ObjectKey(backUpId, slot), _end.Token);
            // Only now: a failed copy is due again at the next call.
            RecordStore.Instance.Save(new BackUpRow { LastBackUpAt = Text(now), BackUpNum = slot });
            return (BackUpResult.Success, slot);
        }
        catch (Exception failure)
        {
            if (failure is not OperationCanceledException) Log.Exception(failure);
            return (BackUpResult.FileUploadError, 0);
        }
        finally
        {
            _isRunning = false;
        }
    }

    public void Dispose() => _end.Cancel();

    static string Text(DateTime time) => time.ToString(TimeFormat, CultureInfo.InvariantCulture);
}
