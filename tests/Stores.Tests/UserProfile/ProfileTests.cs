using Kestrune;
using ZQ.AWS;

namespace Ostra.Tests.Profile;

public sealed class ProfileTests : OnlineTest
{
    static UserProfileStore Store => UserProfileStore.Instance;

    [Theory]
    [InlineData("12_3_r4", 12, 3, 4)]
    [InlineData("12_r4", 12, 0, 4)]
    [InlineData("", 0, 0, 0)]
    [InlineData("x_r", 0, 0, 0)]
    [InlineData("0_5_7_r2", 0, 5, 0)]
    [InlineData(null, 0, 0, 0)]
    public void Thumbnail_keys_of_other_players_are_read_leniently(string? text, int character, int skin, int rarity) =>
        Assert.Equal(new(character, skin, rarity), ThumbnailKey.Parse(text));

    [Fact]
    public void A_profile_change_that_could_not_be_sent_is_kept_and_sent_next_time() => Play(async () =>
    {
        var updated = Hear(Store.ProfileUpdated);
        Connection.IsDown = true;
        await Assert.ThrowsAsync<Code27302TextException>(() => Bus.PublishAsync(new ChangeNicknameAction("Wren")));
        await Assert.ThrowsAsync<Code27302TextException>(() => Bus.PublishAsync(new ChangeTitleAction(7)));
        Assert.Empty(updated);
        Connection.IsDown = false;
        await Bus.PublishAsync(new SyncProfileAction());
        var known = await GameApi.Instance.FetchUserInformation();
        Assert.Equal(("Wren", 7, 1), (known.Nickname, known.Title, updated.Count));
    });

    [Fact]
    public void A_profile_change_whose_screen_was_closed_is_cancelled_and_not_a_failure() => Play(async () =>
    {
        var gone = new CancellationToken(canceled: true);
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => Bus.PublishAsync(new ChangeNicknameAction("Wren"), gone));
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => UserProfileStore.FetchOtherUserProfile("123", gone));
    });

    [Fact]
    public void Experience_raises_the_level_and_the_gauge_passes_every_level_on_the_way() => Play(async () =>
    {
        var need = UserLevelMasterAPI.GetNeedExp(4);
        await Bus.PublishAsync(new AddPlayerExpAction(need));
        Assert.Equal((4, 4), (Store.Level.CurrentValue, (await GameApi.Instance.FetchUserInformation()).Level));
        Assert.Equal([1, 2, 3, 4, 5], Store.ExpThresholds.Select(exp => UserLevelMasterAPI.GetLevelFromExp(exp)));
        await Bus.PublishAsync(new AddPlayerExpAction(1));
        Reload();
        Assert.Equal(need + 1, StatusAPI.GetExp());
    });

    [Fact]
    public void The_friend_list_comes_from_the_backend_and_a_failed_request_changes_nothing() => Play(async () =>
    {
        var friends = FriendStore.Instance;
        await Bus.PublishAsync(new FetchFriendListAction());
        await Bus.PublishAsync(new SearchFriendAction("123"));
        var sent = Hear(friends.FriendRequestSent);
        await Assert.ThrowsAsync<BackendErrorException>(() => Bus.PublishAsync(new SendFriendRequestAction("123")));
        Assert.Equal((0, 0, FriendParamStatusType.NoUser),
            (friends.Friends.CurrentValue!.Count, sent.Count, friends.SearchResult.CurrentValue!.FriendParamStatus));
    });

    [Fact]
    public void A_compensation_is_received_once_however_often_it_is_offered() => Play(async () =>
    {
        var gift = new OapRewardDto(77, "Sorry", (int)ItemType.FreeCoin, 0, 50, 50, "2026-1-1 0:00:00", "0", "1.0.0", "1.0.0");
        var account = await GameApi.Instance.FetchUserInformation() with { Compensations = [gift] };
        for (var tries = 0; tries < 3; tries++) await CompensationActions.ReceivePersonalCompensationsAsync(account, default);
        Assert.Single(GiftBoxStore.ReceivableEntries());
        Assert.Equal([77], PersonalCompensationAPI.GetUntrackedCompensationIds());
        // The backend no longer offers it, so it knows that the player has it.
        await CompensationActions.ReceivePersonalCompensationsAsync(account with { Compensations = [] }, default);
        Assert.Empty(PersonalCompensationAPI.GetUntrackedCompensationIds());

        // One for all players stays in the tables.
        DataContainers.Instance.Outgame.CompensationList =
            [new() { Id = 5, Desc = "Sorry", ItemType = (int)ItemType.SkipTicket, ItemVal = 3, StartDate = "2026-1-1 0:00:00", EndDate = "0" }];
        try
        {
            for (var start = 0; start < 3; start++) await CompensationActions.ReceiveCompensationsAsync(default);
            Assert.Equal(2, GiftBoxStore.ReceivableEntries().Count);
        }
        finally
        {
            DataContainers.Instance.Outgame.CompensationList = [];
        }
    });

    [Fact]
    public void Data_migration_issues_a_password_and_enables_its_buttons_after_a_failure() => Play(async () =>
    {
        AwsClient.SetUp(CloudStorageClientSettings.Config with { MaxRetryCount = 0 });
        await GameApi.Instance.FetchUserInformation();
        DataMigrationService.Setup(CloudStoragePaths.Settings, AccountAPI.GetDisplayableUserId());
        var store = DataMigrationStore.Instance;
        var issued = Hear(store.IssuedCredentials);
        var errors = Hear(store.ErrorPopup);
        var refused = Hear(store.ValidationFailed);

        await Bus.PublishAsync(new ValidateMigrationDataAction(" ", "x"));
        Assert.Empty(refused);
        await Bus.PublishAsync(new ValidateMigrationDataAction("1", "x"));
        Assert.Equal((1, 1, true), (errors.Count, refused.Count, store.ButtonsEnabled.CurrentValue));

        await Bus.PublishAsync(new PutMigrationDataAction());
        Assert.Equal(AccountAPI.GetDisplayableUserId(), Assert.Single(issued).Id);
        Assert.True(store.HasMigrationData.CurrentValue);
    });
}
