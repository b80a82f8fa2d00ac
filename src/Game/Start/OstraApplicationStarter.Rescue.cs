using System.Globalization;

namespace Ostra;

/// <summary>
/// This part helps players whose database is missing or unreadable, for example after a full disk or a power cut. It restores
/// the latest backup on this device, or else an older one, or starts a new game. The damaged file is always kept for support.
/// </summary>
public sealed partial class OstraApplicationStarter
{
    static async Task SetUpDatabaseAsync(CancellationToken token, bool isForDeletion)
    {
        await PlayerFolder.DeleteUnfinishedTransfersAsync();
        try
        {
            await OpenOrRescueAsync(token, isForDeletion);
        }
        catch (ColumnMismatchException newer) when (newer.IsOfLaterVersion)
        {
            var title = LocalizedText.Get("later-data-popup-title");
            var content = LocalizedText.Get("later-data-popup-content");
            throw new GameException(title, content, FollowUpAction.Through, newer);
        }
    }

    /// <summary>
    /// Whether there was a game on this device. If so, a missing database must not simply be replaced by a new one,
    /// whose first backup would overwrite the old. Uploaded backups count only while the settings contain the player's
    /// id: when players delete their data, the id is always removed, but the backups may stay.
    /// </summary>
    static bool HadGame => HasContent(new BackUpSettings(App.Name).BackUpFilePath) || IsPlayerKnown && PlayerFolder.UploadedBackups.Any();
    static bool IsPlayerKnown => Settings.GetText(SettingKeys.TitleDisplayUserId, AppConstants.UnsetText) != AppConstants.UnsetText;

    static async Task OpenOrRescueAsync(CancellationToken token, bool isForDeletion)
    {
        if (!HasContent(new DatabaseLocation().FilePath) && HadGame) await RescueAsync(token, isForDeletion);
        try
        {
            SetUpDatabase();
        }
        catch (SqliteException damaged) when (damaged.IsUnreadable)
        {
            StartupErrorLog.WriteInitializeError("DBSetup", damaged);
            await RescueAsync(token, isForDeletion);
            Step("DBSetup", SetUpDatabase);
        }
    }

    /// <param name="isForDeletion">
    /// Whether the player is about to delete all data. They have confirmed that already, and aren't asked whether to restore it.
    /// </param>
    /// <exception cref="OperationCanceledException">The player has declined. Nothing was changed.</exception>
    static async Task RescueAsync(CancellationToken token, bool isForDeletion)
    {
        var files = new BackUpSettings(App.Name);
        var backup = PlayerFolder.UploadedBackups.Prepend(files.BackUpFilePath).FirstOrDefault(IsReadable);
        var isAgreed = isForDeletion || await AskToRescueAsync(backup, token);
        if (!isAgreed) throw new OperationCanceledException("the player's data is damaged");

        var copy = files.DatabasePath + ".rescue";
        if (backup is not null) MakeCopy(backup, copy);
        RecordStore.Instance.Release();
        // Move the journals, too: SQLite would apply them to the copy.
        foreach (var ending in DatabaseLocation.CompanionSuffixes.Prepend("")) PutAside(files.DatabasePath, ending);
        if (backup is not null) DatabaseCopy.PutInPlace(copy);
        // Keep an unreadable backup, too: the next one would overwrite it, and support may still be able to save something.
        if (backup != files.BackUpFilePath) PutAside(files.BackUpFilePath, "");
    }

    /// <summary>Asks the player whether to restore the backup, or to start again if there is none.</summary>
    static async Task<bool> AskToRescueAsync(string? backup, CancellationToken token)
    {
        var content = LocalizedText.Get("damaged-data-popup-content-no-copy");
        var yes = LocalizedText.Get("damaged-data-popup-begin-anew");
        if (backup is not null)
        {
            var savedAt = File.GetLastWriteTime(backup).ToString("MMM.d,yyyy HH:mm", CultureInfo.InvariantCulture);
            content = LocalizedText.Format("damaged-data-popup-content-copy", savedAt);
            yes = LocalizedText.Get("damaged-data-popup-use-copy");
        }
        var isAgreed = false;
        await AskAsync<CommonPopup>(popup =>
        {
            popup.Setup(LocalizedText.Get("damaged-data-popup-title"), content, yes, PopupTexts.Close);
            popup.YesButtonInput.OnClickOnce.Subscribe(_ => isAgreed = true).AddTo(popup);
        }, token);
        return isAgreed;
    }

    static void PutAside(string damaged, string ending)
    {
        if (File.Exists(damaged + ending))
            File.Move(damaged + ending, Path.ChangeExtension(damaged, $".damaged-{DateTime.UtcNow:yyyyMMddHHmmss}.db") + ending);
    }

    /// <summary>Whether the file exists and has any content. After a power cut, it may be empty.</summary>
    static bool HasContent(string path) => new FileInfo(path) is { Exists: true, Length: > 0 };

    static void MakeCopy(string from, string to)
    {
        try
        {
            File.Copy(from, to, overwrite: true);
            DatabaseCopy.Prepare(to);
        }
        catch
        {
            DatabaseCopy.Delete(to);
            throw;
        }
    }

    /// <exception cref="SqliteException">The file couldn't be checked, for example because the disk is full.</exception>
    static bool IsReadable(string path)
    {
        if (!HasContent(path)) return false;
        try
        {
            using var copy = (new DatabaseLocation() with { FilePath = path }).Open();
            copy.CheckAll();
            return true;
        }
        catch (SqliteException damaged) when (damaged.IsUnreadable)
        {
            return false;
        }
    }
}
