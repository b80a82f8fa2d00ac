using LocalBackend;
using Ostra.OutGame.Friend;
using Ostra.OutGame.Header;
using Ostra.OutGame.UI;
using Ostra.OutGame.UI.Popup;
using Ostra.OutGame.UserProfile.View;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>Tests friends, the profile and help, starting from the main menu.</summary>
public sealed class MainMenuTests : GameTest
{
    static void Open(string entry)
    {
        SkipFirstSteps();
        TutorialAPI.SetCompleted(TutorialType.Friend, true);
        TutorialAPI.SetCompleted(TutorialType.UserTitle, true);
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        Tap<CommonButton>("_menuButton");
        Tap<CommonButton>(entry);
    }

    /// <summary>Taps a component as soon as no answer of the backend is pending.</summary>
    static void Touch<T>(string name) where T : Component
    {
        WaitUntil("all answers are there", () => !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(.6f);
        Tap<T>(name);
    }

    [Fact]
    public void A_friend_request_can_be_accepted_and_the_friendship_ended_again()
    {
        Open("_friendButton");
        WaitUntil("the friends are there", () => Find<FriedMenuMainView>() is not null);
        WaitUntil("the requests are counted", () => FriendStore.Instance.FriendRequestCount.CurrentValue > 0);
        var asked = FriendStore.Instance.FriendRequestCount.CurrentValue;
        Touch<CommonButton>("_friendRequestsButton");
        WaitUntil("they are listed", () => Find<FriendListItemCellView>() is not null);
        Touch<CommonButton>("_confirmButton");
        Touch<CommonButton>("_approveButton");
        WaitUntil("it is done", () => Find<CommonPopup>() is not null);
        Touch<CommonButton>("_closeButton");
        WaitUntil("there is one request less", () => FriendStore.Instance.FriendRequestCount.CurrentValue == asked - 1);
        Touch<CommonButton>("_closeButton");
        WaitUntil("the list is gone", () => Find<FriendRequestListPopup>() is null);

        Touch<CommonButton>("_friendListButton");
        WaitUntil("the friend is listed", () => Find<FriendListItemCellView>() is not null);
        Touch<CommonButton>("_detailButton");
        WaitUntil("the profile is there", () => Find<UserProfileOtherUserStatusView>() is not null && !LoadingScreen.Instance.IsShowing);
        Assert.Null(Find<FriendListPopup>() is { } hidden && hidden.Node.Get<CanvasGroup>()!.Alpha > 0 ? hidden : null);
        Touch<CommonButton>("_cancelFriendButton");
        Touch<CommonButton>("_yesButton");
        WaitUntil("it is done", () => Find<CommonPopup>() is not null);
        Touch<CommonButton>("_closeButton");
        WaitUntil("the profile is gone", () => !Scenes.IsLoaded(SceneNames.OutGameUserProfile));
        WaitUntil("the friend list is empty", () => FriendStore.Instance.FriendCount.CurrentValue == 0);
    }

    [Fact]
    public void A_player_who_was_found_by_id_can_be_asked_for_friendship_once()
    {
        Open("_friendButton");
        WaitUntil("the friends are there", () => Find<FriedMenuMainView>() is not null);
        var stranger = Game.Backend.Data.Players.Simulated[^1].Id;
        Touch<CommonButton>("_searchFriendButton");
        Popup<FriendSearchPopup>().Node.Below<TextField>()!.Text = stranger;
        Touch<CommonButton>("_searchButton");
        WaitUntil("the player is found", () => Find<FriendConfirmPopup>() is not null);
        Touch<CommonButton>("_yesButton");
        WaitUntil("the request is sent", () => Find<CommonPopup>() is not null);
        Assert.Contains(stranger, Game.Backend.Data.Players.FindAccount(AccountAPI.GetUserId())!.Account!.Bonds.Keys);
        Touch<CommonButton>("_closeButton");
        WaitUntil("the popup is gone", () => Find<FriendConfirmPopup>() is null);
        Find<FriendSearchPopup>()!.Node.Below<TextField>()!.Text = stranger;
        Touch<CommonButton>("_searchButton");
        WaitUntil("the player is told", () => Find<CommonPopup>() is not null);
        Assert.Null(Find<FriendConfirmPopup>());
    }

    [Fact]
    public void A_full_friend_list_accepts_a_request_only_after_a_friend_was_removed()
    {
        Open("_friendButton");
        WaitUntil("the friends are there", () => Find<FriedMenuMainView>() is not null);
        var limit = Game.Backend.Data.Settings.FriendLimit;
        var friend = "";
        var stranger = "";
        Game.Backend.Locked(town =>
        {
            var player = town.Players.FindAccount(AccountAPI.GetUserId())!;
            player.Account!.Bonds.Clear();
            foreach (var other in town.Players.Simulated.Take(limit)) player.Account.Bonds[friend = other.Id] = new(BondKind.Friends, town.Clock.Now);
            player.Account.Bonds[stranger = town.Players.Simulated[limit].Id] = new(BondKind.WasAsked, town.Clock.Now);
            town.Players.Save(player);
        });
        Loop.Run(FriendActions.RefreshFriendListAsync(default));
        Assert.Equal(FriendMenuTexts.WarningPlayerReachingMaxFriend, Answer(stranger, "_confirmFriendButton", "_approveButton"));
        Assert.Equal(FriendMenuTexts.CompleteCancelFriend, Answer(friend, "_cancelFriendButton", "_yesButton"));
        Assert.Equal(FriendMenuTexts.CompleteAcceptFriend, Answer(stranger, "_confirmFriendButton", "_approveButton"));
        WaitUntil("the list is full again", () => AccountAPI.GetFriendCount() == limit);

        static string Answer(string player, params string[] buttons)
        {
            FriendIconThumbView.OpenProfile(player);
            WaitUntil("the profile is there", () => Find<UserProfileOtherUserStatusView>() is not null && !LoadingScreen.Instance.IsShowing);
            foreach (var button in buttons) Touch<CommonButton>(button);
            WaitUntil("the player is told", () => Find<CommonPopup>() is not null);
            Loop.RunFor(.6f);
            var told = Find<CommonPopup>()!.Node.All<Text>().Select(text => text.Value).First(text => text.Length > 20);
            Touch<CommonButton>("_closeButton");
            Loop.RunFor(1);
            // After a change, the profile closes automatically.
            if (Find<UserProfileMainView>() is { } still) Tap(still.Node.All<CommonButton>().First(button => button.Node.Name == "_backButton"));
            WaitUntil("the profile is gone", () => !Scenes.IsLoaded(SceneNames.OutGameUserProfile));
            Loop.RunFor(1);
            return told;
        }
    }

    [Fact]
    public void The_player_changes_name_and_emblem_on_the_profile()
    {
        var line = new UnreliableConnection(BackendConnection.Handler);
        BackendConnection.Handler = line;
        Open("_profileButton");
        WaitUntil("the profile is there", () => Find<UserProfilePlayerStatusView>() is not null && !LoadingScreen.Instance.IsShowing);
        EmblemAPI.Add(2);
        EmblemStore.Instance.Initialize();
        Touch<CommonButton>("_changeTitleButton");
        WaitUntil("the emblems are there", () => Find<UserProfileTitleSelectPopup>() is not null);
        // The emblems slide in one after another.
        Loop.RunFor(.6f);
        Tap(Find<UserProfileTitleSelectPopup>()!.Node.All<ProfileChoiceCellView>().Last(cell => cell.Node.IsActive));
        Touch<CommonButton>("_confirmButton");
        WaitUntil("the emblem has changed", () => StatusAPI.GetTitleId() == 2);
        Touch<CommonButton>("_changeThumbnailButton");
        Touch<CommonButton>("_sortButton");
        Touch<CommonButton>("_closeButton");
        Touch<CommonButton>("_closeButton");
        WaitUntil("the icons are gone", () => Find<UserProfileIconSelectPopup>() is null);

        Touch<CommonButton>("_renameButton");
        Input.Type("Juniper");
        Input.PressKey(Key.Enter);
        WaitUntil("the name has changed", () => AccountAPI.GetNickName() == "Juniper" && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);

        line.IsDown = true;
        Touch<CommonButton>("_renameButton");
        Input.Type("Wren");
        Input.PressKey(Key.Enter);
        WaitUntil("the player is told that the name can't be sent", () => Find<CommonPopup>() is not null);
        Assert.Equal(("Juniper", "Juniper"), (AccountAPI.GetNickName(), Find<TextField>()!.Text));
        line.IsDown = false;
        Loop.RunFor(1);
        GoOn();
        Loop.RunFor(1);

        // The back button also ends the typing, even if it is held for a moment.
        Touch<CommonButton>("_renameButton");
        Input.Type("Wren");
        Loop.RunFor(.5f);
        var back = Find<CommonButton>("_backButton")!.Box.MiddleOnScreen;
        Input.PressAt(0, back);
        Loop.RunFor(.1f);
        Input.ReleaseAt(0, back);
        WaitUntil("the menu is there again", () => !Scenes.IsLoaded(SceneNames.OutGameUserProfile)
            && Find<MenuPopup>() is { } menu && menu.Node.Get<CanvasGroup>()!.Alpha == 1);
        Assert.Equal((HeaderDisplayMode.Normal, "Wren"), (HeaderStore.Instance.DisplayMode.CurrentValue, AccountAPI.GetNickName()));
    }

    /// <summary>These tutorials are shown only once, and can be opened from every screen with the menu.</summary>
    [Fact]
    public void Tutorials_of_the_menu_are_shown_on_every_screen_that_has_it()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        string[] screens = [SceneNames.OutGameMiniGameTop, SceneNames.OutGameMiniGameMission, SceneNames.OutGameCharacterAwakeningDetail];
        foreach (var screen in screens)
        {
            Scenes.Load(screen);
            WaitUntil($"{screen} has the menu", () => Scenes.Active.Name == screen && Find<MenuView>() is not null && !LoadingScreen.Instance.IsShowing);
            Loop.RunFor(1);
            TutorialAPI.SetCompleted(TutorialType.UserTitle, false);
            TutorialStore.Instance.ShowTutorialIfNew(TutorialType.UserTitle);
            WaitUntil($"{screen} shows the lesson", () => Find<TutorialSlidePopup>() is not null);
        }
    }

    [Fact]
    public void Help_leads_from_a_topic_to_a_text_and_back()
    {
        Open("_helpButton");
        WaitUntil("the topics are there", () => Find<HelpListTopCellView>() is not null);
        Touch<CommonButton>("_button");
        WaitUntil("the texts are there", () => Find<HelpListDetailCellView>() is not null);
        Loop.RunFor(.6f);
        Tap(Find<HelpPopup>()!.Node.All<HelpListDetailCellView>().ElementAt(1));
        WaitUntil("a text is there", () => Find<HelpContentCellView>() is not null);
        Touch<Button>("_backButton");
        WaitUntil("the texts are there again", () => Find<HelpListDetailCellView>() is not null && Find<HelpContentCellView>() is null);
        Touch<Button>("_backButton");
        WaitUntil("the topics are there again", () => Find<HelpListTopCellView>() is not null);
        Assert.Equal(HelpAPI.GetAvailableHelps().Count + 1, HelpStore.BuildTopList().Count);
    }
}
