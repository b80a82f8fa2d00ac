using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.Start;

public sealed class FailingStepTests : GameTest
{
    [Fact]
    public void Who_has_something_odd_in_their_data_still_gets_in_and_support_can_read_why()
    {
        SkipFirstSteps();
        RecordStore.Instance.Change(StatusAPI.GetStatus(), status => (status.IsTrainingBoost, status.BuyTrainingBoostDate) = (true, "yesterday"));
        RecordStore.Instance.Save(new PlayerLoginBonusRecord { Id = 1, LoginBonusId = 1, LoginCount = 1, NextLoginValidateAt = "soon" });
        Scenes.Load(SceneNames.OutGameTitle);
        TapToStart();
        WaitUntil("the game has started", () => OstraApplicationStarter.Runner.IsInitialized);
        Assert.Contains("TrainingBoost error", File.ReadAllText(StartupErrorLog.InitializeErrorLogPath), StringComparison.Ordinal);
    }
}
