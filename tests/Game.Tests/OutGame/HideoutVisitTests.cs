using LocalBackend;
using Ostra.OutGame.Character;
using Ostra.OutGame.Header;
using Ostra.OutGame.Hideout;
using Ostra.OutGame.UI;
using Ostra.OutGame.UserProfile.View;
using Ostra.Stores;
using Ostra.Tests.UI;
using Ostra.UI;
using Shared.UI;
using ZQ.AWS;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>The player visits others, is liked, and comes home again.</summary>
public sealed class HideoutVisitTests : GameTest
{
    static bool IsFree => Find<HideoutGestureHandler>() is { BlockMode: GestureBlockMode.None } && !LoadingScreen.Instance.IsShowing;
    static bool IsHeaderThere => Find<HeaderView>()!.Box.MiddleOnScreen.Y < Camera.Screen.Y;
    static string Host => HideoutTravelSceneStarter.Instance?.Context.Target?.UserId ?? "";

    static void LookAround() => Assert.Empty(StuckAnimations.Find([IHideoutSceneContext.Current.LayoutElementRoot]));

    static void GoHome()
    {
        SkipFirstSteps();
        foreach (var courier in new[] { 1, 2 })
        {
            if (!CharacterAPI.IsOwned(courier)) CharacterAPI.AddNew(courier);
            HideoutAPI.GrantHideoutCharacter(courier);
            CharacterAPI.SetLevelAndExp(courier, 10, 0);
        }
        SkipLessons(TutorialType.EditHideOut, TutorialType.HideoutLocate, TutorialType.SocialHideOut);
        SceneNavigator.ChangeScene(new HideoutSceneContext());
    }

    static void ChooseHost(int number)
    {
        Tap<CommonButton>("_visitButton");
        WaitUntil("the list is there", () => Find<SocialVisitTargetSelectPopup>() is not null && !LoadingScreen.Instance.IsShowing);
        Tap<Toggle>("_trendTabLabel");
        Loop.RunFor(1.5f);
        var hosts = Find<SocialVisitTargetSelectPopup>()!.Node.All<SocialVisitTargetSelectCellView>();
        Tap(hosts.OrderByDescending(cell => cell.Place.Position.Y).ElementAt(number));
    }

    [Fact]
    public void The_player_likes_a_hideout_once_goes_on_to_the_next_and_comes_home()
    {
        GoHome();
        WaitUntil("the room is open", () => IsFree);
        FurnishWithCompany();
        ChooseHost(0);
        WaitUntil("the other room is open", () => Host != "" && IsFree);
        var first = Host;
        Assert.Null(Find<HideoutUIRootView>());
        Assert.NotEmpty(HideoutServices.Store.PlacedElements[HideoutResourceCategory.Character]);
        LookAround();

        Tap<CommonButton>("_likeRequestButton");
        WaitUntil("the like has arrived", () => !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);
        Assert.False(Find<CommonButton>("_likeRequestButton")!.GetInteractable());
        Assert.True(Loop.Run(GameApi.Instance.FetchOtherUserInformation(first, default)).IsLiked);

        Tap<CommonButton>("_friendRequestButton");
        Loop.RunFor(1);
        Tap<CommonButton>("_yesButton");
        WaitUntil("the request has arrived", () => Find<CommonPopup>() is not null);
        Loop.RunFor(1);
        Tap(Find<CommonPopup>()!.Node.All<CommonButton>().First(button => button.Node.Name == "_closeButton"));
        WaitUntil("the room is open", () => Find<FriendConfirmPopup>() is null && IsFree);
        Assert.False(Find<CommonButton>("_friendRequestButton")!.GetInteractable());

        ChooseHost(1);
        WaitUntil("the next room is open", () => Host != first && IsFree);
        Assert.True(Find<CommonButton>("_likeRequestButton")!.GetInteractable());
        Assert.True(Find<CommonButton>("_friendRequestButton")!.GetInteractable());
        Tap<CommonButton>("_backButton");
        WaitUntil("the player is home", () => HideoutTravelSceneStarter.Instance is null && Find<HideoutUIRootView>() is not null && IsFree);
        Assert.True(HideoutServices.IsAtHome);
        Assert.Equal(2, HideoutServices.Store.SetTriggersByLayoutId.Count);
        Assert.True(Find<SetAnimationView>()!.Node.All<ClipPlayer>().Any(player => player.IsPlaying("Wait")));
        LookAround();
    }

    /// <summary>Places two couriers side by side, who play an animation together.</summary>
    static void FurnishWithCompany()
    {
        var store = HideoutServices.Store;
        var editor = new PlacementEditor(new HideoutElementViews());
        foreach (var (courier, x) in new[] { (1, 14), (2, 16) })
        {
            editor.Pick(store.OwnedElements[HideoutResourceCategory.Character].Single(owned => owned.OwnedResource.ResourceId == courier), default);
            editor.Drag(store.FindCellGroup(LayoutModel.GroundGroupId)!, (x, 10));
            editor.Determine();
        }
        Loop.Run(HideoutServices.ActionCreator.SaveLayoutAsync(default));
        editor.ClearAll();
        Find<Designer>()!.Reload();
    }

    [Fact]
    public void Former_friends_are_no_longer_listed_among_the_friends_to_visit()
    {
        GoHome();
        WaitUntil("the room is open", () => IsFree);
        var friend = "";
        Game.Backend.Locked(town =>
        {
            var player = town.Players.FindAccount(AccountAPI.GetUserId())!;
            player.Account!.Bonds[friend = town.Players.Simulated[3].Id] = new(BondKind.Friends, town.Clock.Now);
        });
        Loop.Run(SocialActions.UpdateTrendAndFriendUserStatus(default));
        Assert.Single(HideoutSocialStore.Instance.FriendUsers.CurrentValue!);
        Loop.Run(FriendActions.CancelFriendAsync(friend, default));
        Loop.Run(SocialActions.UpdateTrendAndFriendUserStatus(default));
        Assert.Empty(HideoutSocialStore.Instance.FriendUsers.CurrentValue!);
    }

    [Fact]
    public void A_visit_from_the_map_leads_back_to_the_map()
    {
        EnterMap();
        var neighbour = Loop.Run(GameApi.Instance.FetchTrendUsers(default))[0].DisplayableUserId;
        FriendIconThumbView.OpenProfile(neighbour);
        WaitUntil("the profile is there", () => Find<UserProfileOtherUserStatusView>() is not null && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);
        Tap<CommonButton>("_gotoHideoutButton");
        WaitUntil("the room is open", () => Host == neighbour && IsFree);
        Loop.RunFor(1);
        Assert.False(IsHeaderThere);   // the host's name stands there
        Tap<CommonButton>("_backButton");
        WaitForMap();
        Loop.RunFor(1);
        Assert.True(IsHeaderThere);
        Assert.Equal((HeaderDisplayMode.Normal, false), (HeaderStore.Instance.DisplayMode.CurrentValue, Scenes.IsLoaded(SceneNames.HideoutTravel)));
    }

    [Fact]
    public void The_shop_opens_even_while_a_visit_is_loading()
    {
        GoHome();
        WaitUntil("the room is open", () => IsFree);
        _ = HideoutVisit.GoAsync(new("1", false, false, "Somebody", "", 1, 0, 0, 0, TimeUtility.Now));
        Loop.RunFor(.1f);
        SceneNavigator.ChangeScene(new ShopSceneContext(ShopCategory.Pack, 0, false));
        WaitUntil("the market is there", () => Scenes.IsLoaded(SceneNames.OutGameShop) && !LoadingScreen.Instance.IsShowing);
    }

    [Theory]
    [InlineData("no hideout")]
    [InlineData("""{"header":{"version":"9.0.0"}}""")]
    [InlineData(null)]
    public void A_hideout_that_cannot_be_fetched_or_read_is_an_empty_room(string? document)
    {
        GoHome();
        WaitUntil("the room is open", () => IsFree);
        var id = AccountAPI.GetDisplayableUserId();
        if (document is not null) Loop.Run(UserDataSnapshots.SaveHideoutLayoutAsync(id, document, default));
        else AwsClient.SetUp(CloudStorageClientSettings.Config with { MaxRetryCount = 0, Address = "http://127.0.0.1:1", Http = new() });
        var visit = HideoutVisit.GoAsync(new(id, false, false, "Somebody", "", 1, 0, 0, 0, TimeUtility.Now));
        WaitUntil("the room is open", () => visit.IsCompleted && Host == id && IsFree);
        Assert.All(HideoutServices.Store.PlacedElements.Values, Assert.Empty);
        // Only a failed download is reported, as it can be repeated.
        Assert.Equal(document is null, ErrorPopupUtility.CurrentPopup.IsAlive());
    }

    [Fact]
    public void Moves_of_other_players_couriers_are_described_with_the_visitors_own_texts()
    {
        const int tamsin = 1, planning = 1;
        GoHome();
        WaitUntil("the room is open", () => IsFree);
        HideoutAction[] moves = [.. ((int[])[planning, 999])
            .Select(id => new HideoutAction(id, true, true, HideoutActionType.Non, new(0, 0, ""), [], "<size=400>Ha!", ""))];
        var courier = new OwnedCharacter(tamsin, 1, 1, true, "", "", "", TimeUtility.Now, new(-5, 0, 0, 0, 0, 0, (Rarity)99, default, 0), moves, moves);
        var wall = HideoutLayoutDocument.CreateDefault().Background;
        var id = AccountAPI.GetDisplayableUserId();
        var layout = LayoutSerializerRegistry.Serialize(new([new(courier, "1_1", "", (20, 8), "Nonsense")], [], wall, []));
        Loop.Run(UserDataSnapshots.SaveHideoutLayoutAsync(id, layout, default));
        var visit = HideoutVisit.GoAsync(new(id, false, false, "Somebody", "", 1, 0, 0, 0, TimeUtility.Now));
        WaitUntil("the room is open", () => visit.IsCompleted && Host == id && IsFree);
        Loop.RunFor(2);

        var figure = (LayoutElementView)HideoutServices.Store.PlacedElements[HideoutResourceCategory.Character].Single().View;
        var at = Camera.Main!.ToScreen(figure.GetSpriteAABB().Center);
        Input.PressAt(0, at);
        Loop.RunFor(2);
        Input.ReleaseAt(0, at);
        Loop.RunFor(1);
        var told = Assert.Single(Find<HideoutActionDetailPopup>()!.Node.All<HideoutActionDetailView>());
        Assert.Contains(told.Node.All<Text>(), text => text.Value == HideoutAPI.GetAction(planning)!.ActivateConditionsText);
    }

    void GetLikes(int count, Func<BackendData, Player> from) => Game.Backend.Locked(town =>
    {
        var player = town.Players.FindAccount(AccountAPI.GetUserId())!;
        for (var like = 0; like < count; like++) player.Account!.Likes.Add(new($"{like}", from(town).Id, town.Clock.Now));
        town.Players.Save(player);
    });

    [Fact]
    public void A_player_who_liked_the_hideout_appears_there_and_a_tap_opens_their_profile()
    {
        GoHome();
        WaitUntil("the room is open", () => IsFree);
        GetLikes(1, town => town.Players.Simulated[0]);
        Loop.Run(SocialActions.UpdateReceivedLikeInformation(default));
        WaitUntil("the guest speaks", () => Find<GuestView>() is { } guest && guest.Node.All<HideoutBalloonView>().Any());
        TapAt(Camera.Main!.ToScreen(Find<GuestView>()!.Place.Position + new System.Numerics.Vector3(2.6f, 3.6f, 0)));
        WaitUntil("the profile is there", () => Find<UserProfileOtherUserStatusView>() is not null);
    }

    [Fact]
    public void A_gift_that_arrives_after_the_hideout_was_left_goes_to_the_gift_box()
    {
        var line = new HeldResponses(BackendConnection.Handler);
        BackendConnection.Handler = line;
        GoHome();
        WaitUntil("the room is open", () => IsFree);
        GetLikes(Game.Backend.Data.Settings.LikesForGift, town => town.Players.FindAccount(AccountAPI.GetUserId())!);
        var gifts = DataContainers.Instance.PlayerData.PlayerGiftBoxList.Count;
        line.Hold("/api/rugrd");
        SceneNavigator.ChangeScene(new HideoutSceneContext());
        WaitUntil("the gift is asked for", () => line.HasAnswer);
        Scenes.Load(SceneNames.OutGameMap);
        WaitUntil("the hideout is left", () => Scenes.IsLoaded(SceneNames.OutGameMap));
        line.Release();
        WaitForMap();
        Assert.Equal(gifts + 1, DataContainers.Instance.PlayerData.PlayerGiftBoxList.Count);
    }

    [Fact]
    public void Likes_bring_a_gift_that_is_opened_once_and_another_for_an_ad()
    {
        GoHome();
        WaitUntil("the room is open", () => IsFree);
        GetLikes(Game.Backend.Data.Settings.LikesForGift, town => town.Players.FindAccount(AccountAPI.GetUserId())!);
        DataContainers.Instance.Hideout.SocialGiftItemPoolList!.RemoveAll(row => row.StagingId != (int)RewardGrade.Second);
        var gifts = DataContainers.Instance.PlayerData.PlayerGiftBoxList.Count;

        SceneNavigator.ChangeScene(new HideoutSceneContext());
        WaitUntil("the parcel is there", () => Find<SocialReceiveGiftPopup>() is not null);
        OpenParcel();
        Assert.EndsWith("gift-second", Find<Image>("words")?.Sprite?.Name);
        var first = Find<SocialReceiveGiftPopup>();
        Tap<CommonButton>("_adButton");
        WaitUntil("another parcel is there", () => Find<SocialReceiveGiftPopup>() is { } next && next != first);
        OpenParcel();
        Tap<CommonButton>("_closeButton");
        WaitUntil("the room is open", () => Find<SocialReceiveGiftPopup>() is null && IsFree);
        Assert.Equal(gifts + 2, DataContainers.Instance.PlayerData.PlayerGiftBoxList.Count);
        Assert.Equal(0, HideoutSocialStore.Instance.LikeRewardState.CurrentValue?.ReceivableCount);
        Assert.Single(HideoutSocialStore.Instance.ReceivedLikeInformation.CurrentValue!.LikedUsers);

        static void OpenParcel()
        {
            var frame = 0;
            WaitUntil("the parcel is open", () =>
            {
                if (++frame % 60 == 0) TapAt(new(320, 560));
                return Find<CommonButton>("_tapInput") is null;
            });
            Loop.RunFor(.5f);
        }
    }
}
