using System.Collections;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;
using System.Text.RegularExpressions;

namespace Ostra.Tests.Safety;

/// <summary>Everything a player has, and everything that is counted about them, in a form that can be compared.</summary>
static partial class PlayerSnapshot
{
    /// <summary>Tables that record how something was received, not what the player has.</summary>
    static readonly string[] Traces =
    [
        nameof(UserDataStore.PlayerServerCurrencyRequestList), nameof(UserDataStore.PlayerStorageIdentity),
        nameof(UserDataStore.PlayerAccount), nameof(UserDataStore.PlayerAcquireItemLogList),
    ];

    /// <summary>A purchase that never reached the store leaves a receipt that says so.</summary>
    const string NeverSold = "never sold";

    /// <summary>Set when two calls have reported the same reward at once, which depends on whose answer comes first.</summary>
    const string ReportedTwice = "\"ErrorReason\":\"Duplicate\"", Unreported = "\"ErrorReason\":\"\"";

    const string Deleted = "\"IsLogicalDeleted\":true";

    /// <summary>Columns whose values differ each time.</summary>
    static readonly string[] Names = ["Id", "HistoryId", "TransactionId", "Receipt", "LotterySet", "LotteryNumber"];

    static readonly JsonSerializerOptions WithoutNames = new()
    {
        TypeInfoResolver = new DefaultJsonTypeInfoResolver
        {
            Modifiers = { row => { foreach (var name in row.Properties.Where(value => Names.Contains(value.Name)).ToList()) row.Properties.Remove(name); } },
        },
    };

    static readonly PropertyInfo[] Tables = [.. typeof(UserDataStore).GetProperties()
        .Where(table => table.Name.StartsWith("Player", StringComparison.Ordinal) && table.GetIndexParameters().Length == 0
            && table.Name != nameof(UserDataStore.PlayerGiftBoxList) && !Traces.Contains(table.Name))];

    public static SortedDictionary<string, string> Of(UserDataStore player)
    {
        var all = new SortedDictionary<string, string>(StringComparer.Ordinal)
        {
            ["paid gems"] = $"{GameApi.Instance.PaidCoin.CurrentValue}", ["free gems"] = $"{GameApi.Instance.FreeCoin.CurrentValue}",
            ["tickets"] = string.Join(' ', GameApi.Instance.TicketCounts
                .Where(ticket => ticket.Value > 0).OrderBy(ticket => ticket.Key).Select(ticket => $"{ticket.Key}:{ticket.Value}")),
            ["gifts"] = string.Join(' ', GiftBoxAPI.GetReceivable().Select(gift => $"{(ItemType)gift.ItemType}.{gift.OptionalId}:{gift.Amount}").Order()),
        };
        foreach (var table in Tables)
            if (table.GetValue(player) is { } rows) all[table.Name] = rows is ICollection { Count: 0 } ? "" : Text(rows);
        return all;
    }

    /// <summary>Ignores the order of the rows.</summary>
    static string Text(object rows) => rows is not IEnumerable list ? Row(rows) : string.Join('\n', list.Cast<object>().Select(Row)
        .Where(row => !row.Contains(Deleted, StringComparison.Ordinal) && !row.Contains(NeverSold, StringComparison.Ordinal)).Order(StringComparer.Ordinal));

    static string Row(object row) => JsonSerializer.Serialize(row, row.GetType(), WithoutNames).Replace(ReportedTwice, Unreported, StringComparison.Ordinal);

    /// <summary>Removes dates, so that it doesn't matter when something was done. Also leaves out free passes: stages count for the pass of the day.</summary>
    public static SortedDictionary<string, string> Undated(SortedDictionary<string, string> all) =>
        new(all.ToDictionary(table => table.Key, table => Undated(table.Value)), StringComparer.Ordinal);

    static string Undated(string rows) => string.Join('\n', Dates().Replace(rows, "").Split('\n')
        .Where(row => !row.Contains("\"IsPremium\":false", StringComparison.Ordinal)).Order(StringComparer.Ordinal));

    [GeneratedRegex(@"\d{4}-\d{1,2}-\d{1,2} [\d:]+|\b1\d{9}\b")]
    private static partial Regex Dates();

    /// <summary>Lists only what differs.</summary>
    public static string Difference(SortedDictionary<string, string> expected, SortedDictionary<string, string> actual)
    {
        var changed = expected.Keys.Union(actual.Keys).Where(key => expected.GetValueOrDefault(key) != actual.GetValueOrDefault(key));
        return string.Join('\n', changed.Select(key =>
        {
            var before = Lines(expected, key);
            var after = Lines(actual, key);
            return $"{key}\n  - {string.Join("\n  - ", before.Except(after))}\n  + {string.Join("\n  + ", after.Except(before))}";
        }));
    }

    static string[] Lines(SortedDictionary<string, string> all, string key) => all.GetValueOrDefault(key, "").Split('\n');
}
