/*
 * Moves the device clock through Clock.Ahead and checks which login bonuses and daily missions are
 * due before and after the player comes home. The steps depend on their order: the runner is
 * initialized, the due bonuses are read, and only then is the map opened, because its opening
 * hands the gifts out. Restart carries the saved records into the next session, so a second day or
 * a corrected clock meets the data of the first.
 */
using Ostra.OutGame.LoginBonus;
using Ostra.UI;
using SharedOutGame.LoginBonus;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.Start;

public sealed class DailyRewardTests : GameTest
{
    [Fact]
    public void Each_due_login_bonus_is_given_once_a_day()
    {
        SkipFirstSteps();
        for (var day = 1; day <= 2; day++)
        {
            Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
            // Both counts are taken before the map opens, since afterwards nothing is due and the
            // gifts have already arrived.
            var due = LoginBonusFacade.GetDueBonuses(TimeUtility.Now).Count;
            var gifts = GiftBoxAPI.GetAll().Count;
            Assert.NotEqual(0, due);

            ComeHome();
            WaitForMap();
            Assert.Equal(gifts + due, GiftBoxAPI.GetAll().Count);
            Assert.Empty(LoginBonusFacade.GetDueBonuses(TimeUtility.Now));
            // Some calendars are only open on certain days of the year.
            var always = new OstraLoginBonusAdapter().LoginBonuses.Where(bonus => !bonus.ValidTerm).Select(bonus => bonus.LoginBonusId).ToHashSet();
            // Bonuses with a ValidTerm are left out, as their count can lag behind the number of
            // days played.
            var counted = DataContainers.Instance.PlayerData.PlayerLoginBonusList.Where(record => always.Contains(record.LoginBonusId));
            Assert.All(counted, record => Assert.Equal(day, record.LoginCount));

            Clock.Ahead += TimeSpan.FromDays(1);
            Restart();
        }
    }

    [Fact]
    public void Returning_players_get_one_welcome_bonus_even_if_the_game_was_only_paused()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        ComeHome();
        WaitForMap();
        for (var nap = 0; nap < 2; nap++)
        {
            App.Pause();
            // Only the first nap lasts 30 days. The second resumes at once and must not add
            // another record.
            if (nap == 0) Clock.Ahead += TimeSpan.FromDays(30);
            App.Resume();
            WaitUntil("the game goes on", () => !LoadingScreen.Instance.IsShowing);
            Assert.Single(DataContainers.Instance.PlayerData.PlayerLocalPeriodLoginBonusList);
        }
    }

    /// <summary>The backend in the game takes its time from the device, so nothing else corrects it.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(400)]
    public void Daily_rewards_continue_after_the_clock_was_ahead(int daysAhead)
    {
        SkipFirstSteps();
        Clock.Ahead = TimeSpan.FromDays(daysAhead);
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        ComeHome();
        WaitForMap();

        // The offset goes back to zero, so the saved records now lie 3 or 400 days in the future.
        Clock.Ahead = default;
        Restart();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        Assert.NotEmpty(LoginBonusFacade.GetDueBonuses(TimeUtility.Now));
        Assert.True(DateAPI.IsDailyMissionDue());
        ComeHome();
        WaitForMap();
        Assert.Empty(LoginBonusFacade.GetDueBonuses(TimeUtility.Now));
        Assert.False(DateAPI.IsDailyMissionDue());
        // A date kept from the time ahead would lie far beyond one day and fail here.
        Assert.InRange(TimeUtility.Parse(DateAPI.Get()!.NextDateUpdateAt) - TimeUtility.Now, TimeSpan.Zero, TimeSpan.FromDays(1));
    }

    static void ComeHome() =>
        SceneNavigator.ChangeScene(new MapSceneContext());
}
