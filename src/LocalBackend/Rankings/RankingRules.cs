using System.Globalization;

namespace LocalBackend;

/// <summary>
/// The ids of the rankings of all published events. Each event, and each part of one, has two rankings: their ids are the event's or part's id
/// with the digit 1 appended for best scores, or 2 for totals. For the rare prizes of scratch cards, the id is a base number plus the grade.
/// </summary>
public sealed class RankingRules(Func<string, byte[]?> readDownload)
{
    const int GradeCount = 8;

    Dictionary<int, RankingRule>? _rankings;

    Dictionary<int, RankingRule>? ReadRankings()
    {
        if (MasterDataReader.Read(readDownload, "raid") is not { } raids) return null;
        if (MasterDataReader.Read(readDownload, "marathon") is not { } runs) return null;
        if (MasterDataReader.Read(readDownload, "scratch") is not { } cards) return null;
        var rankings = new Dictionary<int, RankingRule>();
        foreach (var card in cards("scratch_base"))
        {
            var rule = new RankingRule(RankingKind.FirstComers, CardsFrom: DateOf(card, "start_date"));
            for (var grade = 1; grade <= GradeCount; grade++) rankings[int.Parse(card["send_ranking_base_value"]) + grade] = rule;
        }
        var ends = Ends(raids("raid_base"), raids("raid_detail"), "raid")
            .Concat(Ends(runs("marathon_base"), runs("marathon_detail"), "marathon"));
        foreach (var (id, end) in ends)
            for (var number = id * 10 + 1; number <= id * 10 + 2; number++) rankings[number] = RuleOfEvent(number, end)!;
        return rankings;
    }

    /// <summary>Returns the rule of a ranking, or null if there is no such ranking. Without master data, every event may exist.</summary>
    public RankingRule? Find(int number)
    {
        _rankings ??= ReadRankings();
        return _rankings is null ? RuleOfEvent(number, DateTime.MaxValue) : _rankings.GetValueOrDefault(number);
    }

    static RankingRule? RuleOfEvent(int number, DateTime end) => (number > 10 ? number % 10 : 0) switch
    {
        1 => new(RankingKind.BestScore, end),
        2 => new(RankingKind.Total, end),
        _ => null,
    };

    /// <summary>Returns when each event and each of its parts ends: a part ends where a later one begins.</summary>
    static IEnumerable<(int Id, DateTime End)> Ends(IEnumerable<Dictionary<string, string>> events, IEnumerable<Dictionary<string, string>> parts,
        string kind)
    {
        var partsOf = parts.Select(row => (Id: int.Parse(row[$"{kind}_detail_id"]), Start: DateOf(row, "start_date"))).ToLookup(part => part.Id / 10);
        foreach (var row in events)
        {
            var id = int.Parse(row[$"{kind}_id"]);
            var end = DateOf(row, "end_date");
            yield return (id, end);
            foreach (var part in partsOf[id])
            {
                var laterStarts = partsOf[id].Select(other => other.Start).Where(start => start > part.Start);
                yield return (part.Id, laterStarts.Append(end).Min());
            }
        }
    }

    static DateTime DateOf(Dictionary<string, string> row, string column) => DateTime.Parse(row[column], CultureInfo.InvariantCulture);
}
