/*
 * Runs the player initializer on a test store and inspects the rows after a reload. One test
 * changes settings and coins between two runs, to show that the second run neither adds rows nor
 * resets values. The other damages stored dates between two runs and expects the second run to
 * replace them. In both, the store has to be open before the first run.
 */
using SharedOutGame.LoginBonus;

namespace Ostra;

public sealed class PlayerInitializerTests : RulesTest
{
    [Fact]
    public void A_new_player_is_initialized_once_and_keeps_later_changes()
    {
        OpenStore();
        // The first stage and map ids expected below, 1001 and 101, are one above these lap
        // numbers.
        Constants(("country_number", 1_000_000), ("stage_lap_number", 1000), ("map_lap_number", 100));
        PlayerInitializer.Run();
        Reload();
        Assert.Equal((1, 1, 60, 1, 1), (CharacterAPI.Count(), SupportCardAPI.Count(), DeckAPI.GetAll().Count, EmblemAPI.Count(), MapLapAPI.GetAll().Count));
        Assert.Equal((1001, 101), (StageAPI.GetFirstLapStages()[0].StageId, StatusMapAPI.GetCurrentMapRecord()!.MapId));
        Assert.Equal((CountryType.Japan, 5), (MapAPI.GetCurrentCountry(), StatusAPI.GetStaminaCount()));
        Assert.Contains(Player.PlayerHideoutOwnedCharacterList, row => row.ResourceId == 1);

        OptionAPI.Change(option => option.BgmVolume = .5f);
        StatusAPI.AddOstraCoin(70);
        PlayerInitializer.Run();
        Reload();
        // A second set of rows would give 120 decks, and a reset would lose the volume and the 70
        // coins.
        Assert.Equal((.5f, 70, 60, 1), (OptionAPI.GetBgmVolume(), StatusAPI.GetOstraCoin(), DeckAPI.GetAll().Count, StageAPI.GetFirstLapStages().Count));
    }

    [Fact]
    public void Unreadable_dates_are_repaired_at_the_start()
    {
        // Has no day number, so it can't be parsed as a date.
        const string Damaged = "2026-6-?";
        OpenStore();
        PlayerInitializer.Run();
        Store.Change(Player.PlayerLotteryState, raffle => raffle.NextDailyAnalyticsValidateAt = Damaged);
        Store.Save(new PlayerIdleMileageRecord { Id = 1, LastSaveMileageAt = Damaged, BikeWashScheduleAt = Damaged });
        Store.Save(new PlayerShopAppealRecord { Id = 1, LatestAppealDate = Damaged });
        Store.Save(new PlayerGoldPassRecord { Id = 1, EndDate = Damaged, NextLoginValidateAt = Damaged });
        Store.Save(new PlayerLocalPeriodLoginBonusRecord { Id = 1, StartDate = Damaged, EndDate = Damaged, NextLoginValidateAt = Damaged });
        PlayerInitializer.Run();
        Reload();
        var ride = Player.PlayerIdleMileageList.Single();
        var pass = Player.PlayerGoldPassList.Single();
        var back = Player.PlayerLocalPeriodLoginBonusList.Single();
        string[] dates = [Player.PlayerLotteryState!.NextDailyAnalyticsValidateAt, ride.LastSaveMileageAt, ride.BikeWashScheduleAt,
            Player.PlayerShopAppealList.Single().LatestAppealDate, pass.EndDate, pass.NextLoginValidateAt, back.StartDate, back.NextLoginValidateAt];
        // This end date becomes the maximum date, while the end date of the gold pass becomes the
        // current time.
        Assert.Equal(LoginBonusDefaultDates.MaximumDate, back.EndDate);
        // The exact comparison works only while the test clock stands still between the repair and
        // this line.
        Assert.All(dates, date => Assert.Equal(TimeUtility.Now, TimeUtility.Parse(date)));
    }
}
