/*
 * Checks how the game copes when a step fails, either during the start or later while it runs. The
 * first test plants unreadable dates and expects the start to finish with an entry in the error
 * log. The second throws from inside a subscription and expects only a full disk to bring up a
 * popup leading back to the title.
 */
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.Start;

public sealed class FailingStepTests : GameTest
{
    [Fact]
    public void Who_has_something_odd_in_their_data_still_gets_in_and_support_can_read_why()
    {
        SkipFirstSteps();
        // Neither "yesterday" here nor "soon" below can be read as a date.
        RecordStore.Instance.Change(StatusAPI.GetStatus(), status => (status.IsTrainingBoost, status.BuyTrainingBoostDate) = (true, "yesterday"));
        RecordStore.Instance.Save(new PlayerLoginBonusRecord { Id = 1, LoginBonusId = 1, LoginCount = 1, NextLoginValidateAt = "soon" });
        Scenes.Load(SceneNames.OutGameTitle);
        TapToStart();
        WaitUntil("the game has started", () => OstraApplicationStarter.Runner.IsInitialized);
        Assert.Contains("TrainingBoost error", File.ReadAllText(StartupErrorLog.InitializeErrorLogPath), StringComparison.Ordinal);
    }

    /// <summary>Whatever fails half way may leave a screen from which nothing leads on.</summary>
    [Fact]
    public void Who_gets_stuck_because_the_disk_is_full_is_told_and_gets_back_to_the_title()
    {
        SkipFirstSteps();
        Scenes.Load(SceneNames.OutGameShop);
        WaitUntil("the market is there", () => OstraApplicationStarter.Runner.IsInitialized && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);
        var taps = new Subject<Exception>();
        // Throwing in the subscriber makes each failure arise inside a subscription, as it would
        // in a tap handler.
        taps.Subscribe(failure => throw failure);
        taps.OnNext(new InvalidOperationException("something else"));
        Loop.RunFor(.5f);
        // The half second gives a popup time to appear, so its absence means something.
        Assert.Null(Find<CommonPopup>());

        taps.OnNext(new SqliteException(SqliteResult.Full, 13, "the disk is full"));
        WaitUntil("the player is told", () => Find<CommonPopup>()?.YesButton.Node.IsActive == true);
        Loop.RunFor(.5f);
        Tap((CommonButton)Find<CommonPopup>()!.YesButtonInput);
        WaitUntil("the title is there", () => Scenes.IsLoaded(SceneNames.OutGameTitle));
    }
}
