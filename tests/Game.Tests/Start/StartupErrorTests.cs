using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.Start;

public sealed class StartupErrorTests : GameTest
{
    [Fact]
    public void Invalid_player_data_does_not_prevent_the_start_and_is_logged()
    {
        SkipFirstSteps();
        RecordStore.Instance.Change(StatusAPI.GetStatus(), status => (status.IsTrainingBoost, status.BuyTrainingBoostDate) = (true, "yesterday"));
        RecordStore.Instance.Save(new PlayerLoginBonusRecord { Id = 1, LoginBonusId = 1, LoginCount = 1, NextLoginValidateAt = "soon" });
        Scenes.Load(SceneNames.OutGameTitle);
        TapToStart();
        WaitUntil("the game has started", () => OstraApplicationStarter.Runner.IsInitialized);
        Assert.Contains("TrainingBoost error", File.ReadAllText(StartupErrorLog.InitializeErrorLogPath), StringComparison.Ordinal);
    }

    /// <summary>After an error in the middle of something, the player may be unable to leave the screen.</summary>
    [Fact]
    public void A_full_disk_is_reported_and_leads_back_to_the_title()
    {
        SkipFirstSteps();
        Scenes.Load(SceneNames.OutGameShop);
        WaitUntil("the market is there", () => OstraApplicationStarter.Runner.IsInitialized && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);
        var taps = new Subject<Exception>();
        taps.Subscribe(failure => throw failure);
        taps.OnNext(new InvalidOperationException("something else"));
        Loop.RunFor(.5f);
        Assert.Null(Find<CommonPopup>());

        taps.OnNext(new SqliteException(SqliteResult.Full, 13, "the disk is full"));
        WaitUntil("the player is told", () => Find<CommonPopup>()?.YesButton.Node.IsActive == true);
        Loop.RunFor(.5f);
        Tap((CommonButton)Find<CommonPopup>()!.YesButtonInput);
        WaitUntil("the title is there", () => Scenes.IsLoaded(SceneNames.OutGameTitle));
    }
}
