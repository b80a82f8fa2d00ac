using Ostra.Data;
using Ostra.Desktop;
using Ostra.OutGame.LoginBonus;
using SharedOutGame.LoginBonus;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.Start;

public sealed class DailyRewardTests : GameTest
{
    [Fact]
    public void The_first_login_of_a_day_brings_its_gifts_with_a_calendar_each_and_no_second_time()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        var before = GiftBoxAPI.GetAll().Count;

        var receiving = LoginBonusFacade.ReceiveDueBonusesAsync(TimeUtility.Now, default);
        for (var calendar = 0; calendar < 2; calendar++)
        {
            WaitUntil("the reward is shown", () => Find<OstraLoginBonusRewardPopup>() is not null);
            Loop.RunFor(.5f);
            TapAt(new(320, 560));
            WaitUntil("the reward has gone", () => Find<OstraLoginBonusRewardPopup>() is null);
            Loop.RunFor(.5f);
            TapAt(new(320, 560));
        }
        Loop.Run(receiving);

        Assert.Equal(before + 2, GiftBoxAPI.GetAll().Count);
        Assert.Empty(LoginBonusFacade.GetDueBonuses(TimeUtility.Now));
    }
}
