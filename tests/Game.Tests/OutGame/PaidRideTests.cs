using Ostra.InGame;
using Ostra.OutGame.Stage;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class PaidRideTests : GameTest
{
    [Theory]
    [InlineData(StageType.Normal, 1001, 0, false)]
    [InlineData(StageType.Normal, 1001, 0, true)]
    [InlineData(StageType.Training, 210001, 0, false)]
    [InlineData(StageType.Marathon, 101, 1, false)]
    public void A_ride_begins_even_if_the_line_breaks_as_soon_as_it_is_paid_for(StageType type, int stage, int happening, bool isRetry)
    {
        SkipFirstSteps();
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        Silence.BeginAt(StaminaStore.Instance.Stamina);
        var entered = StageGate.EnterAsync(new(type, stage, happening), "", isRetry: isRetry);
        WaitUntil("the ride begins", () => entered.IsCompleted && Scenes.Active.Name == SceneNames.InGame && !LoadingScreen.Instance.IsShowing);
        Assert.Equal((type, stage), (StageSession.Instance.Setup.Key.Type, StageSession.Instance.Setup.Key.StageId));
    }
}
