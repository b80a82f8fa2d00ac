using Ostra.OutGame.Title;
using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.Start;

public sealed class DamagedDataTests : GameTest
{
    static string Path => new DatabaseLocation().FilePath;
    static string CopyPath => new BackUpSettings(App.Name).BackUpFilePath;

    [Fact]
    public void Who_can_no_longer_be_read_goes_on_with_the_last_copy()
    {
        SkipFirstSteps();
        RecordStore.Instance.Release();
        File.Copy(Path, CopyPath);
        Damage();
        Answer(yes: true);
        Assert.True(StatusAPI.IsTutorialFinished());
        Assert.Single(Directory.GetFiles(Files.Data, "*damaged*"));
    }

    /// <summary>As a power cut leaves it. Nobody may take that for a new player, whose first backup would write over the copy.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Data_that_is_gone_comes_back_from_the_copy(bool leavesAnEmptyFile)
    {
        SkipFirstSteps();
        RecordStore.Instance.Release();
        File.Move(Path, CopyPath);
        if (leavesAnEmptyFile) File.WriteAllBytes(Path, []);
        Answer(yes: true);
        Assert.True(StatusAPI.IsTutorialFinished());
    }

    [Fact]
    public void Nobody_begins_anew_while_it_cannot_be_told_whether_the_copy_is_good()
    {
        SkipFirstSteps();
        RecordStore.Instance.Release();
        File.Move(Path, CopyPath);
        using (var other = (new DatabaseLocation() with { FilePath = CopyPath }).Open())
        {
            other.Execute("PRAGMA journal_mode = DELETE; BEGIN EXCLUSIVE;");
            Scenes.Load(SceneNames.OutGameTitle);
            TapToStart();
            Reply(yes: false);   // there is an error, and nothing else to say to it
        }
        Assert.False(File.Exists(Path));
        Loop.RunFor(1);
        TapToStart();
        Reply(yes: true);
        WaitUntil("the game has started", () => OstraApplicationStarter.Runner.IsInitialized);
        Assert.True(StatusAPI.IsTutorialFinished());
    }

    [Fact]
    public void Without_a_copy_nothing_is_touched_until_the_player_wants_to_begin_anew()
    {
        AnswerFirstQuestions();
        Damage();
        var before = File.ReadAllBytes(Path);
        Answer(yes: false);
        Assert.False(OstraApplicationStarter.Runner.IsInitialized);
        Assert.Equal(before, File.ReadAllBytes(Path));

        Loop.RunFor(1);
        TapToStart();
        Reply(yes: true);
        WaitUntil("the new player is asked for agreement", () => RecordStore.HasInstance && AccountAPI.Get() is not null);
        Assert.Equal(before, File.ReadAllBytes(Directory.GetFiles(Files.Data, "*damaged*").Single()));
    }

    /// <summary>One bad spot somewhere in the middle is as bad as a file of nothing else.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_copy_that_is_damaged_too_is_neither_used_nor_lost(bool isDatabaseThere)
    {
        SkipFirstSteps();
        RecordStore.Instance.Release();
        var bytes = File.ReadAllBytes(Path);
        bytes[bytes.Length / 2] ^= 1;
        File.WriteAllBytes(CopyPath, bytes);
        if (isDatabaseThere) File.WriteAllBytes(Path, bytes);
        else File.Delete(Path);
        Scenes.Load(SceneNames.OutGameTitle);
        TapToStart();
        Reply(yes: true);
        WaitUntil("everything begins anew", () => !StatusAPI.IsTutorialFinished());
        Assert.All(Directory.GetFiles(Files.Data, "*damaged*.db"), kept => Assert.Equal(bytes, File.ReadAllBytes(kept)));
        Assert.Equal(isDatabaseThere ? 2 : 1, Directory.GetFiles(Files.Data, "*damaged*.db").Length);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void When_the_copy_is_damaged_or_gone_too_the_last_one_that_was_uploaded_counts(bool isAllGone)
    {
        SkipFirstSteps();
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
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
            File.Copy(Path, CopyPath, overwrite: true);
        }
        Answer(yes: true);
        Assert.True(StatusAPI.IsTutorialFinished());
        Assert.Equal(isAllGone ? 0 : 2, Directory.GetFiles(Files.Data, "*damaged*.db").Length);
    }

    /// <summary>It holds what was paid for. Without a copy the backend takes for a stranger whom it has long known.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_comes_home_to_a_damaged_book_of_the_backend_is_told_and_keeps_the_name(bool hasCopy)
    {
        SkipFirstSteps();
        Start();
        Loop.Run(UserProfileActions.ChangeUserNameAsync("Wren", default));
        Loop.Run(new BackendStore().BuyAsync("fernquill.gems.3", "t", default));
        Loop.Run(GameApi.Instance.FetchUserInformation());
        var gems = GameApi.Instance.PaidCoin.CurrentValue;
        Restart();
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
        var me = Game.Backend.Town.Players.Find(AccountAPI.GetDisplayableUserId())!;
        Assert.Equal(("Wren", "Wren", hasCopy), (AccountAPI.GetNickName(), me.Profile.Nickname, GameApi.Instance.PaidCoin.CurrentValue == gems));
        Assert.True(gems > 0);
    }

    [Theory]
    [InlineData("")]
    [InlineData("Moss")]
    public void Whose_name_did_not_get_to_the_backend_hears_of_no_damage_and_keeps_it(string before)
    {
        SkipFirstSteps();
        Start();
        if (before != "") Loop.Run(UserProfileActions.ChangeUserNameAsync(before, default));
        // What is stored when the game ends while the name is on its way.
        AccountAPI.SetNickName("Wren");
        StatusAPI.SetIsNoNeedUploadUserData(false);
        Restart();
        Start();
        Assert.Null(Find<CommonPopup>());
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        Assert.Equal(("Wren", "Wren"), (AccountAPI.GetNickName(), Game.Backend.Town.Players.Find(AccountAPI.GetDisplayableUserId())!.Profile.Nickname));
    }

    static void Start()
    {
        Scenes.Load(SceneNames.OutGameTitle);
        TapToStart();
        WaitUntil("the game has started", () => OstraApplicationStarter.Runner.IsInitialized);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_has_played_a_newer_game_is_told_so(bool isOnlyCopyLeft)
    {
        SkipFirstSteps();
        RecordStore.Instance.Release();
        using (var newer = new DatabaseLocation().Open()) newer.Execute("ALTER TABLE player_account ADD COLUMN news INTEGER;");
        if (isOnlyCopyLeft) File.Move(Path, CopyPath);
        Scenes.Load(SceneNames.OutGameTitle);
        TapToStart();
        if (isOnlyCopyLeft) Reply(yes: true);
        WaitUntil("the player is told", () =>
            Find<CommonPopup>()?.Node.All<Text>().Any(text => text.Value == LocalizedText.Get("later-data-popup-content")) == true);
        Assert.True(File.Exists(isOnlyCopyLeft ? CopyPath : Path));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_deletes_everything_agrees_to_nothing_first_however_little_is_left(bool isMissing)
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
        TitleStore.Instance.UserDataDeleted.Subscribe(_ => isDeleted = true);
        EventBus.Instance.Publish(new DeleteUserDataAction());
        WaitUntil("all is deleted", () => isDeleted);
        Assert.Null(Find<ServiceTermsPopup>());
    }

    static void Damage() => File.WriteAllBytes(Path, [.. Enumerable.Range(0, 8192).Select(i => (byte)(i * 7))]);

    static void Answer(bool yes)
    {
        Scenes.Load(SceneNames.OutGameTitle);
        TapToStart();
        Reply(yes);
        if (yes) WaitUntil("the game has started", () => OstraApplicationStarter.Runner.IsInitialized);
        else WaitUntil("the popup has gone", () => Find<CommonPopup>() is null);
    }

    static void Reply(bool yes)
    {
        WaitUntil("the player is told", () => Find<CommonPopup>() is not null);
        Loop.RunFor(.5f);
        var popup = Find<CommonPopup>()!;
        Tap((CommonButton)(yes ? popup.YesButtonInput : popup.CloseButtonInput));
    }
}
