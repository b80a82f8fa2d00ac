/*
 * Checks what happens when something interrupts the start or a running game: maintenance, a lost
 * connection, a new day, a ban, or a return to the title while the backend is still silent. The
 * tests set up the cause in the backend, the connection handler or the records, and then look at
 * the popup shown and at whether the Runner is initialized. Where the cause can pass, they remove
 * it before closing the popup and start again from the title.
 */
using Ostra.OutGame.Title;
using Ostra.OutGame.UI.Popup;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.Start;

public sealed class InterruptionTests : GameTest
{
    /// <summary>
    /// Runs before each test, as xUnit creates a new instance for each one.
    /// </summary>
    public InterruptionTests() => SkipFirstSteps();

    [Fact]
    public void Maintenance_stops_the_start_and_afterwards_the_game_can_be_started()
    {
        Game.Backend.Time.MaintenanceText = "Back at six.";
        Scenes.Load(SceneNames.OutGameTitle);
        TapToStart();
        WaitUntil("the maintenance notice is shown", () => Find<InfoPopup>() is not null);
        Assert.False(OstraApplicationStarter.Runner.IsInitialized);
        // Maintenance ends before the notice is closed, so whatever closing it sets off already
        // finds the backend open.
        Game.Backend.Time.MaintenanceText = null;
        Press(Find<InfoPopup>()!.CloseButtonInput);

        Loop.RunFor(2);
        TapToStart();
        WaitUntil("the game has started", () => OstraApplicationStarter.Runner.IsInitialized);
    }

    [Fact]
    public void Without_a_connection_the_player_is_told_and_can_try_again()
    {
        var line = BackendConnection.Handler;
        BackendConnection.Handler = new NoConnection();
        Scenes.Load(SceneNames.OutGameTitle);
        TapToStart();
        WaitUntil("the player is told", () => Find<CommonPopup>() is not null);
        // The working handler is put back before the popup closes, for the same reason as with
        // maintenance.
        BackendConnection.Handler = line;
        Press(Find<CommonPopup>()!.CloseButtonInput);

        Loop.RunFor(2);
        TapToStart();
        WaitUntil("the game has started", () => OstraApplicationStarter.Runner.IsInitialized);
    }

    [Fact]
    public void A_new_day_leads_back_to_the_title()
    {
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        // One second in the past means that the day has already changed.
        RecordStore.Instance.Change(DateAPI.Get(), dates => dates.NextDateUpdateAt = TimeUtility.FormatDate(TimeUtility.NowSeconds - 1));
        Assert.True(Loop.Run(TallisHelper.ValidateInterruptionAsync(default)));
        Press(ErrorPopupUtility.CurrentPopup!.YesButtonInput);
        WaitUntil("the title is back", () => Find<BootViewSetting>() is not null);
        Assert.False(OstraApplicationStarter.Runner.IsInitialized);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(-1)]
    public void Banned_players_stay_out_even_if_a_new_day_has_begun(int secondsToNextDay)
    {
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        DataContainers.Instance.Outgame.BanUsersList = [new() { BannedId = AccountAPI.GetDisplayableUserId() }];
        RecordStore.Instance.Change(DateAPI.Get(), dates => dates.NextDateUpdateAt = TimeUtility.FormatDate(TimeUtility.NowSeconds + secondsToNextDay));
        Assert.True(Loop.Run(TallisHelper.ValidateInterruptionOnStartAsync(default)));
    }

    /// <summary>If something leads back to the title before the backend has answered, the next tap starts from the beginning.</summary>
    [Fact]
    public void A_start_that_waits_for_the_backend_is_cancelled_when_the_title_is_loaded_again()
    {
        // At this step a start that gets through asks for a name, which makes it visible whether
        // one did.
        RecordStore.Instance.Change(StatusAPI.GetStatus(), status => status.TutorialStatus = (int)TutorialStep.InputUserName);
        var line = new HeldResponses(BackendConnection.Handler!);
        BackendConnection.Handler = line;
        line.Hold("/api/lgn");
        Scenes.Load(SceneNames.OutGameTitle);
        TapToStart();
        WaitUntil("the player signs in", () => line.HasAnswer);
        var before = Scenes.Active;
        ErrorPopupUtility.ShowDateUpdatePopup();
        Press(ErrorPopupUtility.CurrentPopup!.YesButtonInput);
        WaitUntil("the title is loaded again", () => Scenes.Active != before && !LoadingScreen.Instance.IsShowing);
        // The answer is let go only now, so it reaches a start whose title no longer exists.
        line.Release();
        // Twenty rounds give the late answer ample time to take effect. If the old start went on,
        // its name popup would show up in the assertion below.
        for (var i = 0; i < 20; i++)
        {
            Loop.RunFor(.1f);
            Loop.LetTimePass(4);
        }
        Assert.False(PopupProvider.Instance.HasPopup);

        TapToStart();
        WaitUntil("a name is asked for", () => Find<NameInputPopup>() is not null);
    }

    static void Press(IButtonInput button)
    {
        // The popup needs time to come to rest before it takes a tap.
        Loop.RunFor(.5f);
        Tap((CommonButton)button);
    }
}
