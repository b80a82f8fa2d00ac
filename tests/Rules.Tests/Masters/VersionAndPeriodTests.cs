/*
 * Pins down how versions are parsed and compared, how a period and a required version close a row,
 * and how the offer wall picks its row by version. The first tests call pure functions; the last
 * goes through static master data and the static client version, which it restores.
 */
using SharedOutGame.Common;

namespace Ostra.Masters;

public sealed class VersionAndPeriodTests : RulesTest
{
    /// <summary>
    /// Missing, empty and non-numeric parts count as 0, and parts after the third are dropped.
    /// </summary>
    [Theory]
    [InlineData("1.2", "1.2.0")]
    [InlineData("1.2.3.4", "1.2.3")]
    [InlineData("1..3", "1.0.3")]
    [InlineData("1.a.3", "1.0.3")]
    public void Versions_are_read_leniently(string text, string same) => Assert.Equal(AppVersion.Parse(same), AppVersion.Parse(text));

    [Fact]
    public void Versions_are_compared_as_numbers()
    {
        // As text, "1.10.0" would sort before "1.9.9".
        Assert.True(AppVersion.Parse("1.10.0") > AppVersion.Parse("1.9.9"));
        Assert.True(AppVersion.Parse("2.0.0") <= AppVersion.Parse("2.0.0"));
        Assert.Throws<ArgumentException>(() => AppVersion.Parse("10"));
    }

    [Theory]
    [InlineData("2026-6-1 0:00:00", "2.0.0", false)]
    [InlineData("2026-5-31 23:59:59", "2.0.0", true)]
    [InlineData("2026-6-30 23:59:59", "2.0.0", false)]
    [InlineData("2026-7-1 0:00:00", "2.0.0", true)]
    [InlineData("2026-6-15 0:00:00", "1.9.9", true)]
    public void Periods_include_both_ends(string now, string app, bool isOut)
    {
        // The fourth argument decides: client 2.0.0 is let in despite the 9.9.9, and 1.9.9 is out
        // on a day within the period.
        var period = AvailabilityPeriod.Parse("2026-6-1 0:00:00", "2026-6-30 23:59:59", "9.9.9", "2.0.0");
        Assert.Equal(isOut, PeriodGate.IsOutOfPeriod(period, app, TimeUtility.Parse(now)));
    }

    [Theory]
    [InlineData("1.5.0", 3)]
    [InlineData("2.0.0", 4)]
    [InlineData("1.1.0", 5)]        // asks for no version
    public void The_offer_wall_uses_the_row_of_the_newest_version_that_the_client_has_reached(string client, int row)
    {
        var current = AppVersionCheck.Current;
        try
        {
            AppVersionCheck.Current = client;
            // Rows 1 to 3 tie for client 1.5.0, since 1.2 equals 1.2.0, and the last of them wins.
            // Row 5 is taken only when no version is reached, although it comes last.
            Master.FastDeploy.OfferWallConditionList =
                [.. new[] { "1.2", "1.2.0", "1.2.0", "2.0.0", "null" }.Select((version, place) =>
                    new OfferWallConditionEntity { Id = place + 1, VersionAndroid = version })];
            Assert.Equal(row, OfferWallAPI.GetSettingEntity()!.Id);
        }
        finally
        {
            AppVersionCheck.Current = current;
        }
    }
}
