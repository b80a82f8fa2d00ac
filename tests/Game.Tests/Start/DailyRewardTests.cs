using Ostra.Data;
using Ostra.Desktop;
using Ostra.Stores;
using SharedOutGame.LoginBonus;
using ZQ.Lumenfold;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.Start;

public sealed class DailyRewardTests : GameTest
{
    [Fact]
    public void Who_comes_home_on_a_new_day_gets_its_gifts_with_a_calendar_each_and_no_second_time()
    {
        SkipFirstSteps();
        for (var day = 1; day <= 2; day++)
        {
            Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
            var due = LoginBonusFacade.GetDueBonuses(TimeUtility.Now).Count;
            var gifts = GiftBoxAPI.GetAll().Count;
            Assert.NotEqual(0, due);

            ComeHome();
            WaitForMap();
            Assert.Equal(gifts + due, GiftBoxAPI.GetAll().Count);
            Assert.Empty(LoginBonusFacade.GetDueBonuses(TimeUtility.Now));
            Assert.All(DataContainers.Instance.PlayerData.PlayerLoginBonusList, record => Assert.Equal(day, record.LoginCount));

            Clock.Ahead += TimeSpan.FromDays(1);
            Restart();
        }
    }

    static void ComeHome() =>
        SceneNavigator.ChangeScene(SceneNames.OutGameMap, SceneConnectMode.Single, new MapSceneContext(SceneNames.OutGameTitle, 0, false, false, null), null, isFooterTransition: false);
}
