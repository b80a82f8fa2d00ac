/*
 * Plays the way from the title into the game as a player would, through language, age, terms, name
 * and opening story, and checks what keyboard, refusal, restart and a lost account do to it. Each
 * test loads the title or the map, then alternates between waiting for a popup and tapping or
 * pressing a key. Answer does this for popups that are to be confirmed. Tests that call
 * SkipFirstSteps start with a player who has these questions behind them, and put back only the
 * one they need.
 */
using Ostra.Desktop;
using Ostra.OutGame.Story;
using Ostra.OutGame.Title;
using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.Start;

public sealed class FirstStartTests : GameTest
{
    [Fact]
    public void A_new_player_gets_from_the_title_to_the_opening_story_and_is_known_the_next_time()
    {
        Scenes.Load(SceneNames.OutGameTitle);
        TapToStart();
        Tap<CommonButton>("_buttonFrench");
        Tap<CommonButton>("_yesButton");
        // Both conditions count: the language popup must have closed and the next one opened, or
        // Answer could act too early.
        WaitUntil("the choice is confirmed", () => Find<LanguageConfirmPopup>() is null && Find<CommonPopup>() is not null);
        Assert.Equal(Language.French, TextTables.Language);
        Assert.Contains(Find<BootViewSetting>()!.Node.All<Text>(inactive: true), text => text.Value == LocalizedText.Get("label-boot-view-setting-start"));
        Answer<CommonPopup>();
        WaitUntil("the age is asked for", () => Find<CommonPopup>() is not null);
        Answer<CommonPopup>();
        Answer<ServiceTermsPopup>();
        Answer<CommonPopup>();
        WaitUntil("a name is asked for", () => Find<NameInputPopup>() is not null);
        var name = Find<NameInputPopup>()!;
        // Without a name the popup can't be confirmed, which is why Enter below must have no
        // effect.
        Assert.False(((CommonButton)name.YesButtonInput).GetInteractable());
        Loop.RunFor(.5f);
        // Enter comes too early, and the name can still be typed.
        Press(Key.Enter);
        Input.Type("Moss");
        Answer<NameInputPopup>();
        Assert.Equal("Moss", AccountAPI.GetNickName());
        // All pictures came with the game, so there is nothing to download.
        WaitUntil("the opening is told", () => Find<StoryMessageView>() is not null);
        // Each round either picks an offered answer or taps the screen to move the story on. The
        // limit ends the test if the story never reaches the map: the round with taps at 61 fails.
        for (var taps = 0; !IsAskedFor(SceneNames.OutGameTutorialMap); taps++)
        {
            Assert.InRange(taps, 0, 60);
            Loop.RunFor(.4f);
            if (Find<StorySelectCellView>() is { } answer) HeadlessGame.Tap(answer.SelectButton);
            else TapAt(new(320, 200));
        }
        var id = AccountAPI.GetDisplayableUserId();
        Assert.NotEmpty(id);
        // Loading by id shows that the backend has stored the new player's room, not just the
        // device.
        Assert.Equal(1, Loop.Run(UserDataSnapshots.LoadHideoutLayoutAsync(id, default))!.Background!.Owned.ResourceId);

        Restart();
        Scenes.Load(SceneNames.OutGameTitle);
        TapToStart();
        WaitUntil("the game has started without a question", () => OstraApplicationStarter.Runner.IsInitialized);
        Assert.Equal(id, AccountAPI.GetDisplayableUserId());
        // The check runs at each poll, not just at the end: as long as the title is loaded, a
        // loading screen or a popup has to cover it.
        WaitUntil("the title has gone", () =>
        {
            var isGone = !Scenes.IsLoaded(SceneNames.OutGameTitle);
            Assert.True(isGone || LoadingScreen.Instance.IsShowing || PopupProvider.Instance.HasPopup, "the menu can be opened while the title closes");
            return isGone;
        });
    }

    [Fact]
    public void Enter_shortens_the_opening_but_starts_the_game_only_after_it()
    {
        Scenes.Load(SceneNames.OutGameTitle);
        WaitUntil("the splash is shown", () => Find<BootViewSetting>() is not null);
        Press(Key.Enter);
        Press(Key.Enter);
        // Two presses have only brought the opening to its end: the title accepts taps, but the
        // language question, which marks the start, has not come up. The third press starts the
        // game.
        Assert.False(Find<BootViewSetting>()!.TapBlocker.Active);
        Assert.Null(Find<LanguageChoicePopup>());
        Press(Key.Enter);
        WaitUntil("the game starts", () => Find<LanguageChoicePopup>() is not null);
    }

    [Fact]
    public void Escape_closes_popups_over_the_title_but_neither_starts_the_game_nor_confirms_an_age()
    {
        Scenes.Load(SceneNames.OutGameTitle);
        WaitUntil("the title waits for a tap", () => Find<BootViewSetting>() is { TapBlocker.Active: false });
        // With no popup open, Escape must do nothing; the menu button can still be tapped
        // afterwards.
        Press(Key.Escape);
        Tap<CommonButton>("_titleMenuButton");
        WaitUntil("the menu is open", () => Find<TitleMenuPopup>() is not null);
        Loop.RunFor(.5f);
        Press(Key.Escape);
        Assert.Null(Find<TitleMenuPopup>());

        TapToStart();
        Tap<CommonButton>("_buttonFrench");
        Tap<CommonButton>("_yesButton");
        WaitUntil("the choice is confirmed", () => Find<LanguageConfirmPopup>() is null && Find<CommonPopup>() is not null);
        Answer<CommonPopup>();
        WaitUntil("the age is asked for", () => Find<CommonPopup>() is not null);
        Loop.RunFor(.5f);
        Press(Key.Escape);
        Press(Key.Enter);
        Assert.NotNull(Find<CommonPopup>());
        // Still 0, so neither key has stored a confirmed age.
        Assert.Equal(0, Settings.GetInt(SettingKeys.IsConfirmAge));

        // The second after the release lets any effect of the key show before the next assertion.
        static void Press(Key key)
        {
            Input.PressKey(key);
            Loop.RunFor(.1f);
            Input.ReleaseKey(key);
            Loop.RunFor(1);
        }
    }

    [Fact]
    public void Players_who_decline_the_terms_are_asked_again()
    {
        SkipFirstSteps();
        // Withdraws only the agreement, so the terms are the one question left at the start.
        RecordStore.Instance.Change(AccountAPI.Get(), account => account.IsAgreeServiceTerms = false);
        Scenes.Load(SceneNames.OutGameTitle);
        TapToStart();
        WaitUntil("the terms are there", () => Find<ServiceTermsPopup>() is not null);
        Loop.RunFor(.5f);
        HeadlessGame.Tap((CommonButton)Find<ServiceTermsPopup>()!.CloseButtonInput);
        WaitUntil("the popup has gone", () => Find<ServiceTermsPopup>() is null);
        Assert.False(OstraApplicationStarter.Runner.IsInitialized);

        // The loading screen stays until the title is loaded again.
        var before = Scenes.Active;
        // The loading screen must be seen first, because the next wait would otherwise be met at
        // once, before the screen has appeared.
        WaitUntil("the loading screen is shown", () => LoadingScreen.Instance.IsBetweenScenes);
        WaitUntil("the loading screen has gone", () => !LoadingScreen.Instance.IsShowing);
        // A different active scene proves that the title was loaded anew and didn't just stay.
        Assert.NotEqual(before, Scenes.Active);
        Loop.RunFor(2);
        TapToStart();
        Answer<ServiceTermsPopup>();
        WaitUntil("the game has started", () => OstraApplicationStarter.Runner.IsInitialized);
    }

    [Fact]
    public void An_account_that_begins_after_a_pause_is_known_to_others_as_well()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        SceneNavigator.ChangeScene(new MapSceneContext());
        WaitForMap();
        // Kept to tell when the id changes, since the new account only appears some time after the
        // resume.
        var before = AccountAPI.GetDisplayableUserId();
        AccountAPI.SetNickName("Moss");
        AccountAPI.SetCredentials("", "");
        App.Pause();
        App.Resume();
        WaitUntil("there is a new account", () => AccountAPI.GetDisplayableUserId() != before);
        WaitUntil("its room can be visited", () => Loop.Run(UserDataSnapshots.LoadHideoutLayoutAsync(AccountAPI.GetDisplayableUserId(), default)) is not null);
        // The nickname was set under the former id, so it must have been carried over and sent out
        // again.
        Assert.Equal("Moss", Loop.Run(UserProfileStore.FetchOtherUserProfile(AccountAPI.GetDisplayableUserId(), default)).Nickname);
    }

    /// <summary>Confirms a popup as soon as it has come to rest.</summary>
    static void Answer<T>() where T : BasePopup
    {
        // Waits for the popup and for its button to be active, then half a second more. The
        // instance is kept, because another popup of the same type can follow at once, as two
        // CommonPopups do after the language choice; waiting for the type to vanish could then go
        // on for ever.
        WaitUntil($"{typeof(T).Name} is there", () => Find<T>()?.YesButtonInput is CommonButton { Node.IsActive: true });
        Loop.RunFor(.5f);
        var popup = Find<T>()!;
        HeadlessGame.Tap((CommonButton)popup.YesButtonInput!);
        WaitUntil($"{typeof(T).Name} has gone", () => !popup.IsAlive());
    }
}
