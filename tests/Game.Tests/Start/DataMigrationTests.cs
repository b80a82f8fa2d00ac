/*
 * Plays transfers between devices and the deletion of the player's data through the real title
 * menu and its popups. One process acts as both devices: Reset clears the settings and the
 * database but leaves the backend's state, so the backend still holds what the first device
 * uploaded. A transfer runs through OpenMigration and TakeCode on the old device, then Reset,
 * OpenMigration and MoveIn on the new one. The helpers build on each other and expect the popup
 * that the previous one leaves open. The other tests look at the files in the data folder after
 * deletions, interrupted transfers and a move of the whole folder.
 */
using Kestrune;
using Ostra.OutGame.DataMigration;
using Ostra.OutGame.Title;
using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.Start;

public sealed class DataMigrationTests : GameTest
{
    [Fact]
    public void A_game_moves_to_another_device_with_the_id_and_the_password_that_the_old_one_shows()
    {
        // The old device is French and the new one English, so that the last check can tell whose
        // language the backend keeps.
        TextTables.Language = Language.French;
        SkipFirstSteps();
        StatusAPI.SetExp(321);
        OptionAPI.Change(options => options.BgmVolume = .3f);
        OpenMigration();
        var player = AccountAPI.GetDisplayableUserId();
        var (id, password) = TakeCode();

        Reset();
        TextTables.Language = Language.English;
        SkipFirstSteps();
        OpenMigration();
        // Proves that the second device began with a player of its own, so that the equal ids
        // after the transfer mean something.
        Assert.NotEqual(player, AccountAPI.GetDisplayableUserId());
        Write("_inputUserId", id);
        Write("_inputPassword", "wrong");
        // TickAll is not called here, because a wrong password is refused before the warnings with
        // their boxes appear.
        Tap<CommonButton>("_migrateButton");
        WaitUntil("the wrong password is refused", () => Find<DataMigrationErrorPopup>() is not null);
        Loop.RunFor(.5f);
        Tap<CommonButton>("_yesButton");
        WaitUntil("the popup has gone", () => Find<DataMigrationErrorPopup>() is null);

        MoveIn(id, password);
        Assert.Equal((player, player, 321), (AccountAPI.GetDisplayableUserId(), UserProfileStore.Instance.Profile!.DisplayableUserId, StatusAPI.GetExp()));
        // Reset had deleted the settings, so this volume can only have come with the transfer.
        Assert.Equal(.3f, Settings.GetFloat(SettingKeys.BgmVolume));
        const int english = 1;
        Assert.Equal(english, Game.Backend.Data.Players.Find(player)!.Account!.Language);
    }

    const string IsNewer = "later-data-popup-content", HasNoRoom = "no-room-popup-content";

    [Theory]
    [InlineData(IsNewer)]
    [InlineData(HasNoRoom)]
    public void A_transfer_that_needs_a_newer_version_or_disk_space_says_so(string reason)
    {
        SkipFirstSteps();
        OpenMigration();
        // The column is added before the code is taken, so that the uploaded data already contains
        // it.
        if (reason == IsNewer)
            using (var newer = new DatabaseLocation().Open()) newer.Execute("ALTER TABLE player_account ADD COLUMN news INTEGER;");
        var (id, password) = TakeCode();

        Reset();
        SkipFirstSteps();
        OpenMigration();
        // A folder with the name of the downloaded file, so that this can't be written.
        if (reason == HasNoRoom) Directory.CreateDirectory(new DatabaseLocation().FilePath + ".download");
        Write("_inputUserId", id);
        Write("_inputPassword", password);
        Tap<CommonButton>("_migrateButton");
        // Unlike a wrong password, these two failures show only after the warnings are confirmed.
        TickAll();
        WaitUntil("the player is told", () => Find<DataMigrationErrorPopup>() is not null);
        Assert.Contains(Find<DataMigrationErrorPopup>()!.Node.All<Text>(), text => text.Value == LocalizedText.Get(reason));
    }

    /// <summary>After a transfer, the backend refuses the old device. To play there again, the player deletes its data first.</summary>
    [Fact]
    public void A_game_that_has_moved_away_can_come_back()
    {
        SkipFirstSteps();
        OpenMigration();
        var player = AccountAPI.GetDisplayableUserId();
        var first = TakeCode();
        // The store is closed first, so that the bytes are read from a database no longer in use.
        // They later bring the old device back.
        RecordStore.Instance.Close();
        var oldDatabase = File.ReadAllBytes(new DatabaseLocation().FilePath);

        Reset();
        SkipFirstSteps();
        OpenMigration();
        MoveIn(first.Id, first.Password);
        // Only the second device has this value, so finding it at the end shows that its progress
        // came back and not the state in oldDatabase.
        StatusAPI.SetExp(321);
        // A game can't be transferred again within the first weeks: end that period.
        DataMigrationAPI.SetLimitReleaseAt(TimeUtility.Now);
        Restart();
        OpenMigration();
        var second = TakeCode();

        Reset();
        // Turns the empty device into the old one again. Reset has also deleted the settings, so
        // the id for the title is written anew below.
        File.WriteAllBytes(new DatabaseLocation().FilePath, oldDatabase);
        AnswerFirstQuestions();
        Settings.Set(SettingKeys.TitleDisplayUserId, player);
        OpenMenu();
        DeleteAll();
        Assert.False(File.Exists(new DatabaseLocation().FilePath));
        Loop.RunFor(.5f);
        Tap((Component)Find<TitleMenuCommonPopup>()!.YesButtonInput);
        Loop.RunFor(2);
        SkipFirstSteps();
        // The title is already loaded after the deletion, so it must not be loaded a second time.
        OpenMigration(isAtTitle: true);
        MoveIn(second.Id, second.Password);
        Assert.Equal((player, 321), (AccountAPI.GetDisplayableUserId(), StatusAPI.GetExp()));
    }

    /// <summary>Nothing is left in the folder, in the backend or in its backups, even if the game ends in the middle of it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Deleting_the_players_data_leaves_no_trace_and_keeps_foreign_files(bool endsInTheMiddle)
    {
        EnterMap();
        // Gives the backend a name that is easy to search for in the remaining files.
        Loop.Run(GameApi.Instance.UpdateUserInformation("Wrenfield", 0, "", 1, 0, 1, 1, 0, true, 0));
        var player = AccountAPI.GetDisplayableUserId();
        Assert.Equal(BackUpResult.Success, Loop.Run(BackUpService.Agent!.BackUp(AccountAPI.GetUserId(), TimeUtility.Now)).Result);
        // These names resemble those of the game or lie in folders that it uses. A deletion by
        // prefix or of a whole folder would take them along.
        string[] others = ["Master.docx", "thesis.upload", "town/plan.txt", "master/key.txt"];
        foreach (var file in others) File.WriteAllText(Files.Path(file), "theirs");
        if (endsInTheMiddle)
        {
            Restart();
            AnswerFirstQuestions();
            // A database that already bears this name is a deletion that did not finish. The next
            // start has to complete it and not restore the data.
            File.Move(new DatabaseLocation().FilePath, new DatabaseLocation().FilePath + ".deleted");
            Scenes.Load(SceneNames.OutGameTitle);
            TapToStart();
            WaitUntil("a new game has begun", () => Find<ServiceTermsPopup>() is not null);
        }
        else
        {
            OpenMenu();
            DeleteAll();
            // A late call must be refused, so that it cannot bring the deleted player back.
            Assert.Throws<KestruneInvalidParameterException>(() => Loop.Run(GameApi.Instance.SendActionLog(ActionLogType.ErrorLog, "too late")));
            string[] fresh = ["settings.json", "town/backend.state"];
            // Only the foreign files may remain, apart from the two that the game may write
            // afresh. Both sides are sorted, because GetFiles promises no order.
            Assert.Equal(others.Order(), FilesLeft().Except(fresh).Order());
        }
        Assert.All(others, file => Assert.Equal("theirs", File.ReadAllText(Files.Path(file))));
        WaitUntil("the backend has begun anew and knows nobody", () => Game.Backend.Data.Players.Find(player) is null);
        // Reads each remaining file as text, whatever its kind, and looks for the name and the id.
        // The pattern only names the content, so that it is read once for both searches.
        Assert.DoesNotContain(FilesLeft(), file => File.ReadAllText(Files.Path(file)) is var text && (text.Contains("Wrenfield") || text.Contains(player)));

        // Gives relative paths with forward slashes on each platform, so that they can be compared
        // with the names above.
        static IEnumerable<string> FilesLeft() => Directory.GetFiles(Files.DataFolder, "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(Files.DataFolder, file).Replace('\\', '/'));
    }

    [Fact]
    public void Damaged_data_is_deleted_without_a_question_about_its_backup()
    {
        EnterMap();
        Assert.Equal(BackUpResult.Success, Loop.Run(BackUpService.Agent!.BackUp(AccountAPI.GetUserId(), TimeUtility.Now)).Result);
        Restart();
        // Zero bytes are not a valid database, so the deletion has to manage without reading the
        // player from it.
        File.WriteAllBytes(new DatabaseLocation().FilePath, new byte[8192]);
        OpenMenu();
        DeleteAll();
        Assert.Contains(Find<TitleMenuCommonPopup>()!.Node.All<Text>(),
            text => text.Value == LocalizedText.Get("title-menu-popup-use-data-deletion-popup-description"));
        // The pattern also covers backups and other files whose names begin like the database.
        Assert.Empty(Directory.GetFiles(Files.DataFolder, "Master*"));
    }

    [Fact]
    public void Files_of_an_interrupted_transfer_are_deleted_at_the_next_start()
    {
        SkipFirstSteps();
        var copy = new DatabaseLocation().FilePath + ".download";
        // SQLite keeps a log with the ending "-wal" next to a database, so an interrupted transfer
        // can leave both files.
        foreach (var file in new[] { copy, copy + "-wal" }) File.WriteAllText(file, "half of it");
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        Assert.False(File.Exists(copy) || File.Exists(copy + "-wal"));
    }

    [Fact]
    public void The_folder_alone_takes_the_whole_game_to_another_computer()
    {
        EnterMap();
        Loop.Run(new BackendStore().BuyAsync("fernquill.gems.3", "t", default));
        Loop.Run(GameApi.Instance.FetchUserInformation());
        StatusAPI.SetExp(321);
        OptionAPI.Change(options => options.BgmVolume = .3f);
        var before = Owned();
        // Rules out that the comparison below succeeds just because both sides have no gems.
        Assert.True(before.Gems > 0);

        Restart(elsewhere: true);
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        // The gems belong to the backend, so they are fetched before the wallet is compared.
        Loop.Run(GameApi.Instance.FetchUserInformation());
        Assert.Equal(before, Owned());

        static (string Player, int Exp, int Gems, float Music) Owned() =>
            (AccountAPI.GetDisplayableUserId(), StatusAPI.GetExp(), CurrencyWalletStore.Instance.Coin.CurrentValue, Settings.GetFloat(SettingKeys.BgmVolume));
    }

    /// <summary>Turns this into a device on which the game was never played.</summary>
    void Reset()
    {
        Settings.DeleteAll();
        // The store has to release the database before its file is deleted, and the restart comes
        // last, so that the game finds neither settings nor data.
        RecordStore.Instance.Release();
        File.Delete(new DatabaseLocation().FilePath);
        Restart();
    }

    /// <summary>Deletes all data through the menu, which has to be open.</summary>
    static void DeleteAll()
    {
        Tap<CommonButton>("_dataDeletion");
        // The player has to confirm twice, in popups of the same type. The half second after each
        // tap lets the first one go before the next round searches again.
        for (var question = 0; question < 2; question++)
        {
            WaitUntil("the player is asked to confirm", () => Find<DataDeletionPopup>() is not null);
            Loop.RunFor(.5f);
            // A box is ticked only if the popup has one, and before the yes button is tapped.
            if (Find<Toggle>() is { } box) Tap(box);
            Tap((Component)Find<DataDeletionPopup>()!.YesButtonInput);
            Loop.RunFor(.5f);
        }
        WaitUntil("the data is deleted", () =>
        {
            var isTold = Find<TitleMenuCommonPopup>() is not null;
            // Checked at each poll, not just at the end: until the message appears, the loading
            // screen has to cover the title.
            Assert.True(isTold || LoadingScreen.Instance.IsShowing, "the title can be tapped while the data is being deleted");
            return isTold;
        });
    }

    /// <summary>
    /// Needs the popup opened by OpenMigration. The id and the password come from the store once
    /// the result popup shows that they have arrived, and the third value is dropped.
    /// </summary>
    static (string Id, string Password) TakeCode()
    {
        Tap<CommonButton>("_createButton");
        TickAll();
        WaitUntil("the password is there", () => Find<DataMigrationPutMigrationDataResultPopup>() is not null);
        var (id, password, _) = DataMigrationStore.Instance.OwnMigrationData.CurrentValue;
        return (id, password);
    }

    /// <summary>
    /// Needs the popup opened by OpenMigration and ends with the moved game running.
    /// </summary>
    static void MoveIn(string id, string password)
    {
        Write("_inputUserId", id);
        Write("_inputPassword", password);
        Tap<CommonButton>("_migrateButton");
        TickAll();
        WaitUntil("the transfer is done", () => Find<DataMigrationSuccessPopup>() is not null);
        // Done before the success popup is closed, because nothing after TapToStart below would
        // answer these questions.
        AnswerFirstQuestions();
        Loop.RunFor(.5f);
        Tap<CommonButton>("_yesButton");
        WaitUntil("the title is loaded again", () => !Scenes.IsLoaded(SceneNames.OutGameDataMigration));
        Loop.RunFor(2);
        TapToStart();
        WaitUntil("the game has started", () => OstraApplicationStarter.Runner.IsInitialized);
    }

    static void OpenMenu(bool isAtTitle = false)
    {
        if (!isAtTitle) Scenes.Load(SceneNames.OutGameTitle);
        // The pattern fails both without a title and while its blocker is active, so the menu
        // button is tapped only when taps get through.
        WaitUntil("the title waits for a tap", () => Find<BootViewSetting>() is { TapBlocker.Active: false });
        Tap(Find<BootViewSetting>()!.TitleMenuButton);
        WaitUntil("the menu is open", () => Find<TitleMenuPopup>() is not null);
        Loop.RunFor(.5f);
    }

    static void OpenMigration(bool isAtTitle = false)
    {
        OpenMenu(isAtTitle);
        Tap<CommonButton>("_dataMigration");
        WaitUntil("the terms are there", () => Find<DataMigrationAgreementPopup>() is not null);
        Loop.RunFor(.5f);
        var terms = Find<ScrollArea>("_scrollView")!;
        // Scrolls to the end of the terms before agreeing.
        terms.Offset = terms.Range;
        Tap<CommonButton>("_agreeButton");
        WaitUntil("both ways are offered", () => Find<DataMigrationPopup>() is not null);
        Loop.RunFor(.5f);
    }

    /// <summary>
    /// Confirms the warnings that come before both an upload and a download, so TakeCode and MoveIn
    /// share it.
    /// </summary>
    static void TickAll()
    {
        WaitUntil("warnings are there", () => Find<DataMigrationConfirmWithCheckBoxPopup>() is not null);
        Loop.RunFor(.5f);
        var popup = Find<DataMigrationConfirmWithCheckBoxPopup>()!;
        // Inactive boxes are skipped, as they cannot be tapped. ToList fixes the selection before
        // the taps change anything.
        foreach (var box in popup.Node.All<Toggle>().Where(box => box.Node.IsActive).ToList())
        {
            // Checked before each tap, the last included: with three boxes, the button must still
            // be locked after two.
            Assert.False(((CommonButton)popup.YesButtonInput).GetInteractable());
            Tap(box);
        }
        Tap<CommonButton>("_confirmButton");
    }

    static void Write(string field, string text)
    {
        // The tap gives the field the focus, without which the typed text would not reach it.
        Tap<TextField>(field);
        Input.Type(text);
    }
}
