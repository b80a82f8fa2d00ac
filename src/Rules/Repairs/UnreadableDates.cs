/*
 * Passes the date columns of the player's records one by one to the generic Repair, with one
 * function that reads the column and one that writes it. That method picks the rows whose text
 * IsReadable rejects and changes only those. A record that exists once is wrapped in a list, and
 * skipped if it is null. A column that isn't listed here is not checked, so a new date needs a
 * call of its own.
 */
using SharedOutGame.LoginBonus;

namespace Ostra;

/// <summary>Replaces invalid dates in the player's data, mostly by the current time. Code that reads them would otherwise fail at every start.</summary>
public static class UnreadableDates
{
    public static void Repair()
    {
        if (Player.PlayerDate is { } dates) Repair([dates], row => row.NextDateUpdateAt, (row, now) => row.NextDateUpdateAt = now);
        if (Player.PlayerLotteryState is { } raffle)
        {
            // Each column is judged by itself, so one invalid date leaves the other two of this
            // record as they are.
            Repair([raffle], row => row.NextDailyLoginLotteryWithGoldPassValidateAt,
                (row, now) => row.NextDailyLoginLotteryWithGoldPassValidateAt = now);
            Repair([raffle], row => row.NextDailyAdRewardLotteryValidateAt, (row, now) => row.NextDailyAdRewardLotteryValidateAt = now);
            Repair([raffle], row => row.NextDailyAnalyticsValidateAt, (row, now) => row.NextDailyAnalyticsValidateAt = now);
        }
        Repair(Player.PlayerIdleMileageList, row => row.LastSaveMileageAt, (row, now) => row.LastSaveMileageAt = now);
        Repair(Player.PlayerIdleMileageList, row => row.BikeWashScheduleAt, (row, now) => row.BikeWashScheduleAt = now);
        Repair(Player.PlayerAcquireItemLogList, row => row.AcquisitionAt, (row, now) => row.AcquisitionAt = now);
        Repair(Player.PlayerGiftBoxList, row => row.PresentAt, (row, now) => row.PresentAt = now);
        Repair(Player.PlayerLoginBonusList, row => row.NextLoginValidateAt, (row, now) => row.NextLoginValidateAt = now);
        Repair(Player.PlayerLocalPeriodLoginBonusList, row => row.NextLoginValidateAt, (row, now) => row.NextLoginValidateAt = now);
        // Start and end are repaired separately. A row with only an invalid end keeps its start
        // and gets the maximum date as its end.
        Repair(Player.PlayerLocalPeriodLoginBonusList, row => row.StartDate, (row, now) => row.StartDate = now);
        // The next bonus that is received sets a new end.
        Repair(Player.PlayerLocalPeriodLoginBonusList, row => row.EndDate, (row, _) => row.EndDate = LoginBonusDefaultDates.MaximumDate);
        Repair(Player.PlayerGoldPassList, row => row.EndDate, (row, now) => row.EndDate = now);
        Repair(Player.PlayerGoldPassList, row => row.NextLoginValidateAt, (row, now) => row.NextLoginValidateAt = now);
        // Empty for an offer that was never shown.
        var shownOffers = Player.PlayerShopAppealList.FindAll(row => row.LatestAppealDate != "");
        // Rows left out by the filter keep their text, which would otherwise be replaced by a time
        // at which nothing was shown.
        Repair(shownOffers, row => row.LatestAppealDate, (row, now) => row.LatestAppealDate = now);
        if (Player.PlayerHideoutCharacterPresentPublish is { } present)
            Repair([present], row => row.NextPublishAt, (row, now) => row.NextPublishAt = now);
    }

    /// <summary>
    /// Takes the time once, so the rows changed by one call get the same text. The warning appears
    /// only if ChangeList reports a change, and names the record type but not the column.
    /// </summary>
    static void Repair<T>(List<T> rows, Func<T, string> read, Action<T, string> write) where T : class, IRecord
    {
        var now = TimeUtility.FormatDate(TimeUtility.Now);
        if (Store.ChangeList(rows.FindAll(row => !IsReadable(read(row))), row => write(row, now)))
            Log.Warning($"unreadable dates of {typeof(T).Name} were replaced");
    }

    /// <summary>
    /// The three constants are accepted without asking IsDate, so these special values are never
    /// overwritten, whatever IsDate says of them.
    /// </summary>
    static bool IsReadable(string date) =>
        date is AppConstants.UnsetText or LoginBonusDefaultDates.MinimumDate or LoginBonusDefaultDates.MaximumDate
        || TimeUtility.IsDate(date);
}
