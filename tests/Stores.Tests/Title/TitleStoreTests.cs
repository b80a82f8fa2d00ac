using Ostra.Tests.Safety;
using ZQ.Lumenfold;

namespace Ostra.Tests.Title;

public sealed class TitleStoreTests : OnlineTest
{
    /// <summary>A setup of the game that succeeds or fails.</summary>
    sealed class Start(bool works) : ISharedSetupRunner
    {
        public bool IsInitialized { get; private set; }

        public Task InitializeOnceAsync(CancellationToken token = default, bool isSkipInputName = false)
        {
            IsInitialized = works;
            return works ? Task.CompletedTask : Task.FromException(new HttpRequestException("no way there"));
        }

        public void ResetInitialize() => IsInitialized = false;
    }

    [Theory]
    [InlineData(false, false, UserDataDeleteError.UnknownError)]
    [InlineData(true, false, UserDataDeleteError.CommunicationError)]
    [InlineData(true, true, null)]
    public void The_players_data_is_deleted_only_if_the_backend_agrees(bool starts, bool agrees, UserDataDeleteError? error) => Play(async () =>
    {
        await GameApi.Instance.FetchUserInformation();
        Locator.Instance.Register<ISharedSetupRunner>(new Start(starts));
        var store = TitleStore.Instance;
        var deleted = Hear(store.UserDataDeleted);
        var failed = Hear(store.UserDataDeleteFailed);
        Connection.IsDown = !agrees;
        string[] files =
        [
            DatabaseLocation.FileName, new BackUpSettings(App.Name).BackUpFileName, "Master.damaged-20260930.db", "Master.db.1.upload",
            ResourceLoader.GetHideoutLocationPicturePath(1),
        ];
        Directory.CreateDirectory(Files.Path("hideout"));
        foreach (var copy in files.Skip(1)) File.WriteAllText(Files.Path(copy), "");

        Bus.Publish(new DeleteUserDataAction());
        await Wait.Until(() => deleted.Count + failed.Count > 0);

        Assert.Equal(error is { } reason ? [reason] : [], failed);
        var isKept = error is not null;
        Assert.All(files, file => Assert.Equal(isKept, File.Exists(Files.Path(file))));
        Assert.Equal(isKept, Settings.Has(SettingKeys.TitleDisplayUserId));
    });

    [Theory]
    [InlineData(1, 1, "0,2099-12-31 23:59:59", true)]
    [InlineData(0, 1, "0,2099-12-31 23:59:59", false)]
    [InlineData(1, 0, "0,2099-12-31 23:59:59", false)]
    [InlineData(1, 1, "0,2020-01-31 23:59:59", false)]
    [InlineData(1, 1, "0", false)]
    [InlineData(1, 1, "0,0,0", false)]
    public void The_title_shows_an_event_only_in_its_period_and_after_the_tutorial(int isOn, int isTutorialCompleted, string period, bool isActive)
    {
        Settings.Set(SettingKeys.IsEnableBootEvent, isOn);
        Settings.Set(SettingKeys.IsTutorialCompleted, isTutorialCompleted);
        Settings.Set(SettingKeys.BootEventDate, period);
        Assert.Equal(isActive, TitleStore.IsBootEventActive);
    }

    [Fact]
    public void A_language_change_needs_the_backend_except_for_the_first_choice() => Play(async () =>
    {
        var store = LocalizationStore.Instance;
        store.Initialize();
        var changes = Hear(store.LocaleChanged);
        Connection.IsDown = true;
        await Bus.PublishAsync(new ChangeLocaleAction(Language.French));
        await Assert.ThrowsAsync<BackendErrorException>(() => Bus.PublishAsync(new ChangeLocaleAction(Language.Korean)));
        Assert.Equal(Language.French, TextTables.Language);
        Connection.IsDown = false;
        await Bus.PublishAsync(new ChangeLocaleAction(Language.English));
        Assert.Equal([(Language.French, true), (Language.English, false)], changes);
    });

    /// <summary>Players who contact support before they choose a language have already started the game, in the language of the title.</summary>
    [Fact]
    public void A_first_language_choice_after_the_start_sets_up_the_game_again() => Play(async () =>
    {
        var start = new Start(works: true);
        Locator.Instance.Register<ISharedSetupRunner>(start);
        await start.InitializeOnceAsync();
        LocalizationStore.Instance.Initialize();
        await Bus.PublishAsync(new ChangeLocaleAction(Language.French));
        Assert.False(start.IsInitialized);
    });

    [Fact]
    public void Friend_requests_are_counted_as_soon_as_the_player_comes_home() => Play(async () =>
    {
        await PlayerActions.All.Single(action => action.Name == "a friend").Prepare(Backend);
        await BadgeStore.Instance.RefreshAsync(default, fetchFriendRequests: true);
        Assert.Equal(1, FriendStore.Instance.FriendRequestCount.CurrentValue);
    });

    [Fact]
    public void Badges_that_a_scene_does_not_refresh_stay_as_they_are() => Play(async () =>
    {
        var store = BadgeStore.Instance;
        HideoutAPI.GrantFurniture(33, 1);
        await store.RefreshAsync(default, fetchFriendRequests: true);
        var before = store.Badges.CurrentValue;
        Connection.IsDown = true;
        await store.RefreshAsync(default, fetchFriendRequests: true, NotificationType.HasNewHideOutRewards);
        Assert.Equal(2, before.Count);
        Assert.Equal(before, store.Badges.CurrentValue);
        Assert.True(before[NotificationType.HasUnrecognizedHideoutResource]);
    });

    [Fact]
    public void Volumes_are_available_before_the_database_is_read()
    {
        var store = OptionStore.Instance;
        store.Initialize();
        Bus.Publish(new SetBgmVolumeAction(.25f));
        Bus.Publish(new SetSeVolumeAction(.5f));
        Bus.Publish(new SetVoiceVolumeAction(.75f));
        Bus.Publish(new SetVibrationAction(false));
        Reload();
        Assert.Equal((.25f, .5f, .75f, false),
            (OptionAPI.GetBgmVolume(), OptionAPI.GetSeVolume(), OptionAPI.GetVoiceVolume(), OptionAPI.IsVibrationEnabled()));
        Assert.Equal([.25f, .5f, .75f], new[] { SettingKeys.BgmVolume, SettingKeys.SeVolume, SettingKeys.VoiceVolume }.Select(key => Settings.GetFloat(key)));
    }
}
