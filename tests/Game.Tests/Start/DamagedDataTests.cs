/*
 * Damages, removes or locks the local database, its backup or the backend's state, then starts the
 * game from the title and checks what the player is told and which data survives. Most tests
 * prepare a finished tutorial, release the RecordStore so that the files can be changed, and go
 * through Answer or Reply. A finished tutorial afterwards shows that old data came back, an
 * unfinished one that a new game began. Unusable files have to remain in the data folder under a
 * name that contains "damaged".
 */
using Ostra.OutGame.Title;
using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.Start;

public sealed class DamagedDataTests : GameTest
{
    /// <summary>
    /// Inside this class the name hides System.IO.Path, so that type needs its full name here.
    /// </summary>
    static string Path => new DatabaseLocation().FilePath;
    static string CopyPath => new BackUpSettings(App.Name).BackUpFilePath;

    [Fact]
    public void A_damaged_database_is_replaced_by_the_last_backup()
    {
        SkipFirstSteps();
        // The store has to let go of the database before its file is copied and overwritten.
        RecordStore.Instance.Release();
        File.Copy(Path, CopyPath);
        Damage();
        Answer(yes: true);
        Assert.True(StatusAPI.IsTutorialFinished());
        Assert.Single(Directory.GetFiles(Files.DataFolder, "*damaged*"));
    }

    /// <summary>A power cut can cause this. It must not look like a new player, whose first backup would overwrite the good one.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Data_that_is_gone_comes_back_from_the_copy(bool leavesAnEmptyFile)
    {
        SkipFirstSteps();
        RecordStore.Instance.Release();
        File.Move(Path, CopyPath);
        // The two cases are a database file of zero bytes and no file at all. Both must lead to
        // the offer of the copy.
        if (leavesAnEmptyFile) File.WriteAllBytes(Path, []);
        Answer(yes: true);
        Assert.True(StatusAPI.IsTutorialFinished());
    }

    [Fact]
    public void No_new_game_begins_while_the_backup_cannot_be_checked()
    {
        SkipFirstSteps();
        RecordStore.Instance.Release();
        File.Move(Path, CopyPath);
        using (var other = (new DatabaseLocation() with { FilePath = CopyPath }).Open())
        {
            // In SQLite's WAL mode others could still read during an exclusive transaction. The
            // DELETE journal mode makes the lock keep readers out too, until the connection is
            // disposed at the end of the block.
            other.Execute("PRAGMA journal_mode = DELETE; BEGIN EXCLUSIVE;");
            Scenes.Load(SceneNames.OutGameTitle);
            TapToStart();
            Reply(yes: false);   // an error message, which can only be closed
        }
        // A file here would mean that a new game had begun although the backup could not be read.
        Assert.False(File.Exists(Path));
        Loop.RunFor(1);
        // The lock is gone, so the same tap now finds the backup and yes restores it.
        TapToStart();
        Reply(yes: true);
        WaitUntil("the game has started", () => OstraApplicationStarter.Runner.IsInitialized);
        Assert.True(StatusAPI.IsTutorialFinished());
    }

    [Fact]
    public void A_damaged_database_without_a_backup_stays_unchanged_until_the_player_starts_over()
    {
        AnswerFirstQuestions();
        Damage();
        // These bytes are compared twice: with the untouched file after the refusal, and with the
        // file set aside after the player agrees to start over.
        var before = File.ReadAllBytes(Path);
        Answer(yes: false);
        Assert.False(OstraApplicationStarter.Runner.IsInitialized);
        Assert.Equal(before, File.ReadAllBytes(Path));

        Loop.RunFor(1);
        TapToStart();
        Reply(yes: true);
        // HasInstance comes first, so that AccountAPI is not asked while there is no store.
        WaitUntil("the new player is asked for agreement", () => RecordStore.HasInstance && AccountAPI.Get() is not null);
        Assert.Equal(before, File.ReadAllBytes(Directory.GetFiles(Files.DataFolder, "*damaged*").Single()));
    }

    /// <summary>A single wrong bit in the middle is enough to count as damaged.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_copy_that_is_damaged_too_is_neither_used_nor_lost(bool isDatabaseThere)
    {
        SkipFirstSteps();
        RecordStore.Instance.Release();
        var bytes = File.ReadAllBytes(Path);
        // The XOR flips the lowest bit of the middle byte, for example 0x40 to 0x41, and leaves
        // the file's length as it was.
        bytes[bytes.Length / 2] ^= 1;
        File.WriteAllBytes(CopyPath, bytes);
        if (isDatabaseThere) File.WriteAllBytes(Path, bytes);
        else File.Delete(Path);
        Scenes.Load(SceneNames.OutGameTitle);
        TapToStart();
        Reply(yes: true);
        // SkipFirstSteps had finished the tutorial, so an unfinished one can only belong to new
        // data.
        WaitUntil("a new game has begun", () => !StatusAPI.IsTutorialFinished());
        Assert.All(Directory.GetFiles(Files.DataFolder, "*damaged*.db"), kept => Assert.Equal(bytes, File.ReadAllBytes(kept)));
        // With the database there, it and the copy are both set aside, which makes two files.
        // Otherwise only the copy is left to keep.
        Assert.Equal(isDatabaseThere ? 2 : 1, Directory.GetFiles(Files.DataFolder, "*damaged*.db").Length);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_uploaded_backup_is_used_if_the_local_one_is_damaged_or_missing_too(bool isAllGone)
    {
        EnterMap();
        // The upload must succeed before the local files are spoiled, as it is the only good data
        // left afterwards.
        Assert.Equal(BackUpResult.Success, Loop.Run(BackUpService.Agent!.BackUp(AccountAPI.GetUserId(), TimeUtility.Now)).Result);
        Restart();
        if (isAllGone)
        {
            File.Delete(Path);
            File.Delete(CopyPath);
        }
        else
        {
            Damage();
            // The local backup gets the same damaged bytes. Without overwrite, File.Copy would
            // throw if a backup already existed.
            File.Copy(Path, CopyPath, overwrite: true);
        }
        Answer(yes: true);
        Assert.True(StatusAPI.IsTutorialFinished());
        // Deleted files leave nothing to set aside, while the damaged database and its damaged
        // copy make two.
        Assert.Equal(isAllGone ? 0 : 2, Directory.GetFiles(Files.DataFolder, "*damaged*.db").Length);
    }

    /// <summary>The backend's data contains what was paid for. Without a backup of it, the backend no longer knows the player.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Damaged_backend_data_is_reported_and_the_player_keeps_their_name(bool hasCopy)
    {
        SkipFirstSteps();
        Start();
        Loop.Run(UserProfileActions.ChangeUserNameAsync("Wren", default));
        Loop.Run(new BackendStore().BuyAsync("fernquill.gems.3", "t", default));
        Loop.Run(GameApi.Instance.FetchUserInformation());
        var gems = GameApi.Instance.PaidCoin.CurrentValue;
        Restart();
        // The backend is shut down before its state is replaced by as many zero bytes.
        Game.Backend.Dispose();
        var book = Files.Path("town/backend.state");
        File.WriteAllBytes(book, new byte[File.ReadAllBytes(book).Length]);
        if (!hasCopy) File.Delete(book + ".copy");
        Restart();
        Scenes.Load(SceneNames.OutGameTitle);
        TapToStart();
        WaitUntil("the player is told", () => Find<CommonPopup>() is not null);
        Assert.Contains(Find<CommonPopup>()!.Node.All<Text>(), text => text.Value == LocalizedText.Get("damaged-book-popup-title"));
        Reply(yes: false);
        WaitUntil("the game has started", () => OstraApplicationStarter.Runner.IsInitialized);
        var me = Game.Backend.Data.Players.Find(AccountAPI.GetDisplayableUserId())!;
        // The name has to survive in both cases, because the device still knows it. The gems are
        // equal only if the backend had its copy, so the third value must match hasCopy.
        Assert.Equal(("Wren", "Wren", hasCopy), (AccountAPI.GetNickName(), me.Profile.Nickname, GameApi.Instance.PaidCoin.CurrentValue == gems));
        // With zero gems the comparison above would prove nothing, as a backend that lost the
        // purchase would show zero too.
        Assert.True(gems > 0);
    }

    [Theory]
    [InlineData("")]
    [InlineData("Moss")]
    public void A_name_that_did_not_reach_the_backend_is_kept_and_not_reported_as_damage(string before)
    {
        SkipFirstSteps();
        Start();
        // With "Moss" the backend knows an older name, with the empty string the player has not
        // sent one yet. Neither difference may look like damage.
        if (before != "") Loop.Run(UserProfileActions.ChangeUserNameAsync(before, default));
        // The state that is saved if the game ends while the name is being sent.
        AccountAPI.SetNickName("Wren");
        // Mind the double negation: false means that the user data still has to be uploaded.
        StatusAPI.SetIsNoNeedUploadUserData(false);
        Restart();
        Start();
        Assert.Null(Find<CommonPopup>());
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        Assert.Equal(("Wren", "Wren"), (AccountAPI.GetNickName(), Game.Backend.Data.Players.Find(AccountAPI.GetDisplayableUserId())!.Profile.Nickname));
    }

    /// <summary>
    /// Starts from the title without answering any popup, so it only fits starts that get through
    /// without a question.
    /// </summary>
    static void Start()
    {
        Scenes.Load(SceneNames.OutGameTitle);
        TapToStart();
        WaitUntil("the game has started", () => OstraApplicationStarter.Runner.IsInitialized);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Data_from_a_newer_version_is_reported_and_kept(bool isOnlyCopyLeft)
    {
        SkipFirstSteps();
        RecordStore.Instance.Release();
        // A column that this version does not have makes the database look newer. The connection
        // is closed again before the file is moved.
        using (var newer = new DatabaseLocation().Open()) newer.Execute("ALTER TABLE player_account ADD COLUMN news INTEGER;");
        if (isOnlyCopyLeft) File.Move(Path, CopyPath);
        Scenes.Load(SceneNames.OutGameTitle);
        TapToStart();
        // If only the copy is left, the game first asks whether to use it, and finds out that it
        // is newer after the yes.
        if (isOnlyCopyLeft) Reply(yes: true);
        // The text is compared because the question before it is a CommonPopup as well. Without a
        // popup the expression is null, which does not equal true, so the wait goes on.
        WaitUntil("the player is told", () =>
            Find<CommonPopup>()?.Node.All<Text>().Any(text => text.Value == LocalizedText.Get("later-data-popup-content")) == true);
        Assert.True(File.Exists(isOnlyCopyLeft ? CopyPath : Path));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Deleting_damaged_or_missing_data_does_not_ask_for_the_terms_first(bool isMissing)
    {
        SkipFirstSteps();
        Start();
        Restart();
        RecordStore.Instance.Release();
        File.Delete(Path);
        File.Delete(CopyPath);
        if (!isMissing) Damage();
        Scenes.Load(SceneNames.OutGameTitle);
        WaitUntil("the title is there", () => Find<BootViewSetting>() is { TapBlocker.Active: false });
        var isDeleted = false;
        // Subscribed before the action is published, so that the event cannot be missed.
        TitleStore.Instance.UserDataDeleted.Subscribe(_ => isDeleted = true);
        EventBus.Instance.Publish(new DeleteUserDataAction());
        WaitUntil("all is deleted", () => isDeleted);
        Assert.Null(Find<ServiceTermsPopup>());
    }

    /// <summary>
    /// Writes 8192 bytes that are the same on each call: 0, 7, 14 and so on up to 252, then 3,
    /// because 37 * 7 = 259 is cut to one byte. A SQLite file starts with a fixed text, so this is
    /// not taken for one.
    /// </summary>
    static void Damage() => File.WriteAllBytes(Path, [.. Enumerable.Range(0, 8192).Select(i => (byte)(i * 7))]);

    /// <summary>
    /// Loads the title, taps and answers the first popup. After a yes it waits until the game is
    /// initialized, after a no only until the popup is gone, as the game must not start then.
    /// </summary>
    static void Answer(bool yes)
    {
        Scenes.Load(SceneNames.OutGameTitle);
        TapToStart();
        Reply(yes);
        if (yes) WaitUntil("the game has started", () => OstraApplicationStarter.Runner.IsInitialized);
        else WaitUntil("the popup has gone", () => Find<CommonPopup>() is null);
    }

    /// <summary>
    /// A no presses the close button, so it also works for messages that offer no choice. The popup
    /// is looked up again after the half second, so that the tap goes to the one shown by then.
    /// </summary>
    static void Reply(bool yes)
    {
        WaitUntil("the player is told", () => Find<CommonPopup>() is not null);
        Loop.RunFor(.5f);
        var popup = Find<CommonPopup>()!;
        Tap((CommonButton)(yes ? popup.YesButtonInput : popup.CloseButtonInput));
    }
}
