using System.Globalization;

namespace Ostra;

/// <summary>Formats the numbers in event names, so that the names can be sorted and counted.</summary>
public static class AnalyticsEventNames
{
    public const int StageIdDigits = 6;
    const int IdDigits = 4;

    /// <summary>0, 50, 100 and so on up to 3000.</summary>
    public static readonly IReadOnlyList<int> MiniGameScoreBuckets = [.. Enumerable.Range(0, 61).Select(step => step * 50)];

    public static string Id(int number) => Digits(number, IdDigits);
    public static string StageId(int number) => Digits(number, StageIdDigits);
    public static string Plain(int number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>Returns the range of an ascending table that contains a value, such as "0100_0150", or "3000_" above the last entry.</summary>
    public static string Bucket(int value, IReadOnlyList<int> table)
    {
        if (value > table[^1]) return $"{Plain(table[^1])}_";
        var low = 0;
        var high = 1;
        for (var i = 0; value > table[i]; i++)
        {
            low = table[i];
            high = table[i + 1];
        }
        return $"{Id(low)}_{Id(high)}";
    }

    static string Digits(int number, int digits) => number.ToString($"D{digits}", CultureInfo.InvariantCulture);
}
