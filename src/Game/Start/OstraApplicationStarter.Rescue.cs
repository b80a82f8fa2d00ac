using System.Globalization;

namespace Ostra;

/// <summary>
/// This part helps players whose data is gone or can't be read any more, after a full disk or a power cut: with the copy that the
/// last backup has left on the device, with an older one, or with a new beginning. The damaged file stays for support in either case.
/// </summary>
public sealed partial class OstraApplicationStarter
{
    static async Task SetUpDatabaseAsync(CancellationToken token, bool isForDeletion)
    {
        await PlayerFolder.TidyAsync();
        try
        {
            await OpenOrRescueAsync(token, isForDeletion);
        }
        catch (ColumnMismatchException newer) when (newer.IsOfLaterVersion)
        {
            var (title, content) = (LocalizedText.Get("later-data-popup-title"), LocalizedText.Get("later-data-popup-content"));
            throw new GameException(title, content, FollowUpAction.Through, newer);
        }
    }

    /// <summary>
    /// Where a backup was made there was a game. A new one in its place would soon be written over that backup. Those that were uploaded
    /// are the player's only as long as the title knows whose game it is: after a deletion it doesn't.
    /// </summary>
    static bool HadGame => HasContent(new BackUpSettings(App.Name).BackUpFilePath)
        || Settings.GetText(SettingKeys.TitleDisplayUserId, AppConstants.UnsetText) != AppConstants.UnsetText && PlayerFolder.Uploaded.Any();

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

    /// <param name="isForDeletion">Whoever has just said twice that all of it is to go isn't asked whether to go on with it.</param>
    /// <exception cref="OperationCanceledException">The player wants to leave everything as it is for now.</exception>
    static async Task RescueAsync(CancellationToken token, bool isForDeletion)
    {
        var files = new BackUpSettings(App.Name);
        var backup = PlayerFolder.Uploaded.Prepend(files.BackUpFilePath).FirstOrDefault(IsReadable);
        var content = backup is not null
            ? LocalizedText.Format("damaged-data-popup-content-copy",
                File.GetLastWriteTime(backup).ToString("MMM.d,yyyy HH:mm", CultureInfo.InvariantCulture))
            : LocalizedText.Get("damaged-data-popup-content-no-copy");
        var isAgreed = isForDeletion;
        if (!isAgreed) await AskAsync<CommonPopup>(popup =>
        {
            popup.Setup(LocalizedText.Get("damaged-data-popup-title"), content,
                LocalizedText.Get(backup is not null ? "damaged-data-popup-use-copy" : "damaged-data-popup-begin-anew"), PopupTexts.Close);
            popup.YesButtonInput.OnClickOnce.Subscribe(_ => isAgreed = true).AddTo(popup);
        }, token);
        if (!isAgreed) throw new OperationCanceledException("the player's data is damaged");

        var copy = files.DatabasePath + ".rescue";
        if (backup is not null) MakeCopy(backup, copy);
        RecordStore.Instance.Release();
        // An unfinished change belongs to the damaged file; the copy must not get it.
        foreach (var ending in DatabaseLocation.Companions.Prepend("")) PutAside(files.DatabasePath, ending);
        if (backup is not null) DatabaseCopy.PutInPlace(copy);
        // The next backup would be written over what may still be saved of it.
        if (backup != files.BackUpFilePath) PutAside(files.BackUpFilePath, "");
    }

    static void PutAside(string damaged, string ending)
    {
        if (File.Exists(damaged + ending))
            File.Move(damaged + ending, Path.ChangeExtension(damaged, $".damaged-{DateTime.UtcNow:yyyyMMddHHmmss}.db") + ending);
    }

    /// <summary>After a power cut a file may be there and have nothing in it.</summary>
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

    /// <exception cref="SqliteException">It can't be told for now, on a full disk for example.</exception>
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
