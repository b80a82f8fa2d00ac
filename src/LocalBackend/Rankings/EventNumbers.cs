using System.Globalization;

namespace LocalBackend;

/// <summary>
/// The numbers under which the published events have their rankings: an event or a part of it, with 1 for best scores and 2 for totals
/// behind it, and those of the rare prizes of scratch cards by their grades.
/// </summary>
public sealed class EventNumbers(Func<string, byte[]?> readDownload)
{
    const int Grades = 8;

    readonly Lazy<Dictionary<int, RankingRule>?> _rankings = new(() =>
    {
        if (MasterRows.Read(readDownload, "raid") is not { } raids || MasterRows.Read(readDownload, "marathon") is not { } runs
            || MasterRows.Read(readDownload, "scratch") is not { } cards)
        {
            return null;
        }
        int[] events =
        [
            .. raids("raid_base").Select(row => int.Parse(row["raid_id"])),
            .. raids("raid_detail").Select(row => int.Parse(row["raid_detail_id"])),
            .. runs("marathon_base").Select(row => int.Parse(row["marathon_id"])),
            .. runs("marathon_detail").Select(row => int.Parse(row["marathon_detail_id"])),
        ];
        var rankings = new Dictionary<int, RankingRule>();
        foreach (var card in cards("scratch_base"))
        {
            var rule = new RankingRule(RankingKind.FirstComers, DateTime.Parse(card["start_date"], CultureInfo.InvariantCulture));
            for (var grade = 1; grade <= Grades; grade++) rankings[int.Parse(card["send_ranking_base_value"]) + grade] = rule;
        }
        foreach (var number in events.SelectMany(id => new[] { id * 10 + 1, id * 10 + 2 })) rankings[number] = OfEvent(number)!;
        return rankings;
    });

    /// <summary>Nothing when there is no such ranking. Without master data every event may exist.</summary>
    public RankingRule? Find(int number) => _rankings.Value is { } known ? known.GetValueOrDefault(number) : OfEvent(number);

    static RankingRule? OfEvent(int number) => (number > 10 ? number % 10 : 0) switch
    {
        1 => new(RankingKind.BestScore),
        2 => new(RankingKind.Total),
        _ => null,
    };
}
