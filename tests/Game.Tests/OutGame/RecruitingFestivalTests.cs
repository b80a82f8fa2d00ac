using Ostra.OutGame.Gacha;
using Ostra.Stores;
using Ostra.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class RecruitingFestivalTests : GameTest
{
    const int Purse = 3500;

    [Fact]
    public void The_recruiting_festival_gives_a_present_for_ten_draws()
    {
        SkipFirstSteps();
        SceneNavigator.ChangeScene(new FesGachaTopSceneContext());
        WaitUntil("the festival is explained", () => Find<TutorialSlidePopup>() is not null);
        Loop.RunFor(1);
        GoOn();
        Loop.RunFor(1);
        Loop.Run(Gems.GiveAsync(Purse));
        var ostra = StatusAPI.GetOstraCoin();

        Tap(Find<FesGachaPlayButtonAreaView>()!.Node.All<FesGachaPlayButton>()[1]);
        Loop.RunFor(1);
        Tap(Find<FesGachaPlayConfirmPopup>()!.PlayButton);
        WaitUntil("the gauge has reached a present", () => Find<FesGachaRewardGaugePopup>() is not null);
        Assert.True(StatusAPI.GetOstraCoin() > ostra);
        WaitUntil("the gauge rises", () => Find<Image>("_fillImage")!.Fill > 0);
        // The first tap brings the present at once, the second one goes on.
        TapAt(new(320, 950));
        Assert.NotNull(Find<FesGachaRewardThumbView>());
        Loop.RunFor(2);
        Assert.Equal(("20", "10"), (Find<Text>("_nextDrawCountText")!.Value, Find<Text>("_requireDrawCountText")!.Value));
        TapAt(new(320, 950));
        WaitUntil("the film runs", () => Scenes.IsLoaded(SceneNames.OutGameGacha));
        Assert.Equal(10, FesGachaStore.Instance.LastResult!.Items.Count);
    }

    [Theory]
    [InlineData(0, 0f)]
    [InlineData(5, .25f)]
    [InlineData(20, .75f)]
    [InlineData(30, 1f)]
    [InlineData(99, 1f)]
    public void Every_step_of_the_gauge_is_equally_long(int draws, float part) => Assert.Equal(part, FesGachaProgressRewardView.PartOf([0, 10, 30], draws));
}
