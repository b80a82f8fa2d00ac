using System.Collections;
using System.Reflection;

namespace Ostra.Tests.Safety;

// A screen may stay open until the next day, and the player then answers what it asked in the evening.
partial class InterruptedActionTests
{
    /// <summary>Day and month end in between, and with them a pass, a jar and two events. The missions are those of the same week.</summary>
    const string Evening = "2026-12-31 23:50:00", Midnight = "2026-12-31 23:59:59", Morning = "2027-1-1 16:10:00";

    /// <summary>A row with an end date, such as an event, an offer or a pass.</summary>
    sealed record Term(object Row, PropertyInfo End, object? Before);

    [Theory]
    [MemberData(nameof(Names))]
    public void An_answer_on_the_next_day_has_the_same_effect_as_in_time_or_none(string name) => Sleep(name, again: 1);

    [Theory]
    [MemberData(nameof(Names))]
    public void An_answer_after_every_event_has_ended_has_the_same_effect_as_in_time_or_none(string name)
    {
        Term[] terms =
        [
            .. from category in typeof(DataContainers).GetProperties()
               let tables = category.GetValue(DataContainers.Instance)
               from table in tables.GetType().GetProperties()
               where table.Name.EndsWith("BaseList", StringComparison.Ordinal) && table.GetIndexParameters().Length == 0
               from row in (table.GetValue(tables) as IEnumerable ?? Array.Empty<object>()).Cast<object>()
               let end = row.GetType().GetProperty("EndDate")
               where end is not null
               select new Term(row, end, end.GetValue(row)),
        ];
        Assert.NotEmpty(terms);
        // All tests share the rows.
        try
        {
            foreach (var (row, end, _) in terms) end.SetValue(row, Midnight);
            Sleep(name, again: 0);
        }
        finally
        {
            foreach (var (row, end, before) in terms) end.SetValue(row, before);
        }
    }

    /// <param name="again">How often the action is then repeated.</param>
    void Sleep(string name, int again)
    {
        var action = PlayerActions.All.Single(action => action.Name == name);
        NowIs(Evening);
        Begin();
        Run(() => action.Prepare(Backend));
        _start = _recorder.Begin();

        var questions = 0;
        var asked = 0;
        var done = Sleep(action, () => questions++, again);
        var left = Sleep(action, () => { if (++asked == questions) throw new OperationCanceledException("not now"); }, again * 2);
        asked = 0;
        var late = Sleep(action, () => { if (++asked == questions) NowIs(Morning); }, again);
        Compare("in the morning", late[0], done[0], left[0]);
        // What came late may count for the new day.
        if (again > 0) Compare("when it is done once more", late[1], done[1], left[1], left[2]);

        void Compare(string when, SortedDictionary<string, string> late, params SortedDictionary<string, string>[] expected)
        {
            var differences = expected.Select(all => PlayerSnapshot.Difference(all, late)).ToArray();
            Assert.True(differences.Contains(""),
                $"{name}, {when}, compared with an answer in time, and with no answer:\n{string.Join("\n\n", differences)}");
        }
    }

    /// <returns>What the player has in the morning, and each time after doing it again.</returns>
    SortedDictionary<string, string>[] Sleep(PlayerAction action, Action question, int again)
    {
        StartFrom(() => _start.PutBack(Files.Path(Book)));
        NowIs(Evening);
        Begin();
        PlayerActions.Pause = question;
        Try(action, request: -1, Loss.None);
        PlayerActions.Pause = () => { };
        NowIs(Morning);
        var all = new List<SortedDictionary<string, string>> { PlayerSnapshot.Undated(Settled()) };
        while (all.Count <= again)
        {
            Try(action, request: -1, Loss.None);
            all.Add(PlayerSnapshot.Undated(Settled()));
        }
        return [.. all];
    }
}
