/*
 * Tests the player's status values and the records close to them: dates, tutorials, items and the
 * position on the map. The constructor opens the store and then initializes the status, so the
 * tests begin with a status record. Tests of dates set the clock before they stamp or ask, because
 * the results depend on the day that TimeUtility reports. The name test at the end uses only
 * constants and the table of forbidden words.
 */
namespace Ostra;

public sealed class PlayerStatusTests : RulesTest
{
    public PlayerStatusTests()
    {
        // Comes first because the status is initialized in the store that this opens.
        OpenStore();
        StatusAPI.InitializeStatus();
    }

    [Fact]
    public void Coins_never_go_below_zero_or_overflow()
    {
        // The calls build on each other: 5 coins, then a cost of 10 is refused as a whole and
        // leaves 5, a cost of 5 leaves 0, and the sum stops at the largest int.
        Assert.Equal([5, 5, 0, int.MaxValue, int.MaxValue], new[] { 5, -10, -5, int.MaxValue, 7 }.Select(StatusAPI.AddOstraCoin));
        Reload();
        Assert.Equal(int.MaxValue, StatusAPI.GetOstraCoin());
    }

    /// <summary>
    /// A birth date has only year and month. Someone born in May 2003 is still 15 on 2019-5-31,
    /// while someone born in May 1999 is 20 from 2019-6-1. A birth date of "0" gives band 0.
    /// </summary>
    [Theory]
    [InlineData("200105", "2019-12-25 0:00:00", 2)]
    [InlineData("200305", "2019-5-31 0:00:00", 1)]
    [InlineData("199905", "2019-6-1 0:00:00", 3)]
    [InlineData("0", "2019-6-1 0:00:00", 0)]
    public void Age_counts_from_the_end_of_the_birth_month(string birth, string now, int band)
    {
        NowIs(now);
        StatusAPI.SetBirthDate(birth);
        Assert.Equal(band, StatusAPI.GetAgeBand());
    }

    /// <summary>
    /// A costume or rarity of 0 is left out. The "r" keeps a key with only a rarity apart from one
    /// with only a costume.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "12")]
    [InlineData(3, 0, "12_3")]
    [InlineData(0, 4, "12_r4")]
    [InlineData(3, 4, "12_3_r4")]
    public void The_key_of_the_profile_picture_contains_costume_and_rarity(int skin, int rarity, string key)
    {
        StatusAPI.SetThumbnail(12, skin, rarity);
        Assert.Equal(key, StatusAPI.GetThumbnailKey());
    }

    [Fact]
    public void The_tutorial_status_stops_at_the_last_step()
    {
        // Nine steps are more than the tutorial has; the status must stay at 6 and not run past
        // it.
        for (var step = 0; step < 9; step++) StatusAPI.AdvanceTutorialStatus();
        Assert.Equal((6, true, 1), (StatusAPI.GetTutorialStatus(), StatusAPI.IsTutorialFinished(), Settings.GetInt("is_tutorial_completed")));
    }

    /// <summary>
    /// With a reset at 5:00, one second can separate two days, while 5:00:00 and 4:59:59 on the
    /// next date belong to the same day. The last case crosses the end of a month.
    /// </summary>
    [Theory]
    [InlineData("2026-6-15 4:59:59", "2026-6-15 5:00:00", true)]
    [InlineData("2026-6-15 5:00:00", "2026-6-16 4:59:59", false)]
    [InlineData("2026-6-30 23:00:00", "2026-7-1 5:00:00", true)]
    public void A_day_begins_at_the_reset_hour(string stamped, string now, bool isDue)
    {
        Constants(("date_reset_hour", 5));
        NowIs("2026-1-1 0:00:00");
        DateAPI.Initialize();
        // Right after initialization the daily mission and the ad are due, but the challenge
        // recovery isn't.
        Assert.Equal((true, true, false), (DateAPI.IsDailyMissionDue(), DateAPI.IsScratchAdDue(), DateAPI.IsChallengeRecoveryDue()));
        NowIs(stamped);
        DateAPI.StampDailyMissionUpdate();
        DateAPI.StampChallengeRecovery();
        // The boost is stored with its day, so it lapses at the same reset that makes the mission
        // due.
        StatusAPI.SetTrainingBoost(true, TimeUtility.FormatDate(TimeUtility.NowSeconds));
        NowIs(now);
        Assert.Equal((isDue, isDue), (DateAPI.IsDailyMissionDue(), DateAPI.IsChallengeRecoveryDue()));
        Assert.Equal((!isDue, !isDue), (DateAPI.IsDailyMissionSameDay(), StatusAPI.GetIsTrainingBoost()));
    }

    [Fact]
    public void Each_tutorial_has_its_own_flag()
    {
        TutorialAPI.Initialize();
        // RaidEventHowTo counts as completed from the start, without a call to SetCompleted, so it
        // is left out here.
        var kept = Enum.GetValues<TutorialType>().Where(type => !TutorialAPI.IsCompleted(type)).ToList();
        Assert.Equal(33, kept.Count);
        Assert.DoesNotContain(TutorialType.RaidEventHowTo, kept);
        foreach (var type in kept)
        {
            TutorialAPI.SetCompleted(type, true);
            // If two types shared a flag, completing one would leave fewer than 32 open. The flag
            // is cleared again before the next type is tried.
            Assert.Equal(32, kept.Count(other => !TutorialAPI.IsCompleted(other)));
            TutorialAPI.SetCompleted(type, false);
        }
    }

    [Fact]
    public void Items_are_found_by_kind_and_option()
    {
        ItemInventoryAPI.SetItems(
        [
            ("TradeTicket_7", new(ItemType.TradeTicket, 3, "7")), ("SkipTicket", new(ItemType.SkipTicket, 4)), ("SkipTicket", new(ItemType.SkipTicket, 5)),
            ("Parts_2", new(ItemType.Parts, 1, "2")),
        ]);
        Reload();
        // The ticket has option 7, so asking without an option finds 0. Of the two entries with
        // the same key, the later one wins with 5.
        Assert.Equal((0, 5), (ItemInventoryAPI.GetAmount(ItemType.TradeTicket), ItemInventoryAPI.GetAmount(ItemType.SkipTicket)));
        // Option 0 finds the ticket whatever its option is, 7 matches exactly and 8 finds nothing.
        Assert.Equal([3, 3, 0], new[] { 0, 7, 8 }.Select(option => ItemInventoryAPI.FindAmount(ItemType.TradeTicket, option)));
        Assert.Equal([ItemType.TradeTicket, ItemType.SkipTicket], ItemInventoryAPI.GetOwnedItems().Select(item => item.Type));
    }

    [Fact]
    public void The_position_on_the_map_is_stored_for_each_country()
    {
        StatusMapAPI.Initialize();
        Store.Change(StatusAPI.GetStatus(), status => (status.StayMapId, status.IsFirstClearNormalStage) = (105, true));
        StatusMapAPI.MigrateFromStatus();
        // The second migration sees 109 but must keep the 105 that was moved before, or it would
        // overwrite a newer position.
        StatusAPI.GetStatus()!.StayMapId = 109;
        StatusMapAPI.MigrateFromStatus();
        StatusMapAPI.SetTutorialCleared(CountryType.Hawaii);
        StatusMapAPI.SetStayMap(CountryType.America, 2_000_101);
        Reload();
        // Japan isn't pending although only Hawaii was marked here.
        Assert.Equal([CountryType.America, CountryType.Re], StatusMapAPI.GetTutorialPendingCountries());
        Assert.Equal((105, 2_000_101), (StatusMapAPI.GetCurrent()!.StayMapId, StatusMapAPI.Get(CountryType.America)!.StayMapId));
        Assert.True(StatusMapAPI.IsFirstClearNormalStage(CountryType.Japan));
    }

    /// <summary>
    /// U+3164 and U+2800 look blank but aren't white space in Unicode, so trimming alone wouldn't
    /// remove them. A combining accent is dropped and its base letter stays.
    /// </summary>
    [Theory]
    [InlineData("Ab-c_d.e", "Abcde", NameValidationResult.Ok)]
    [InlineData("\u3000 \u3164\u2800", "", NameValidationResult.NoName)]
    [InlineData("Ann 😀", "Ann", NameValidationResult.Ok)]
    [InlineData("e\u0301a", "ea", NameValidationResult.Ok)]
    [InlineData("\u00A0😀", "", NameValidationResult.NoName)]
    [InlineData("\u200B\uFEFF\u00AD", "", NameValidationResult.NoName)]
    [InlineData("\u202EAnn", "Ann", NameValidationResult.Ok)]
    [InlineData("Abcdefgh", "Abcdefgh", NameValidationResult.Ok)]
    [InlineData("Abcdefghi", "Abcdefghi", NameValidationResult.OverMaxLetters)]
    [InlineData("Ad min", "Admin", NameValidationResult.NgWord)]
    public void Names_are_cleaned_and_checked(string typed, string name, NameValidationResult result)
    {
        Constants(("user_name_max_letter_count", 8));
        Master.Outgame.NgWordList = [new() { Word = "Admin" }];
        Assert.Equal(name, TextInputSanitizer.Sanitize(typed));
        // Validation gets the cleaned name: "Ad min" matches the forbidden word only after its
        // space is gone.
        Assert.Equal(result, TextInputSanitizer.Validate(name));
    }
}
