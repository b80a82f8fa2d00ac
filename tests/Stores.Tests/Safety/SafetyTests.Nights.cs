namespace Ostra.Tests.Safety;

// A screen may stay open until the next day, and the player then answers what it asked in the evening.
partial class SafetyTests
{
    /// <summary>Day and month end in between, and with them a pass and a jar. The missions are those of the same week.</summary>
    const string Evening = "2027-3-31 23:50:00", Morning = "2027-4-1 16:10:00";

    [Theory]
    [MemberData(nameof(Names))]
    public void A_question_of_the_evening_means_the_same_in_the_morning(string name)
    {
        var deed = Deeds.All.Single(deed => deed.Name == name);
        NowIs(Evening);
        Begin();
        Run(() => deed.Need(Backend));
        _start = _recorder.Begin();

        var (questions, asked) = (0, 0);
        var done = Sleep(deed, () => questions++, again: 1);
        var left = Sleep(deed, () => { if (++asked == questions) throw new OperationCanceledException("not now"); }, again: 2);
        asked = 0;
        var late = Sleep(deed, () => { if (++asked == questions) NowIs(Morning); }, again: 1);
        Compare("in the morning", late[0], done[0], left[0]);
        // What came late may count for the new day.
        Compare("when it is done once more", late[1], done[1], left[1], left[2]);

        void Compare(string when, SortedDictionary<string, string> late, params SortedDictionary<string, string>[] expected)
        {
            var differences = expected.Select(all => Belongings.Difference(all, late)).ToArray();
            Assert.True(differences.Contains(""), $"{name}, {when}, compared with who answered in time, and with who never did:\n{string.Join("\n\n", differences)}");
        }
    }

    /// <returns>What the player has in the morning, and each time after doing it again.</returns>
    SortedDictionary<string, string>[] Sleep(Deed deed, Action question, int again)
    {
        StartFrom(() => _start.PutBack(Files.Path(Book)));
        NowIs(Evening);
        Begin();
        Deeds.Pause = question;
        Try(deed, request: -1, Loss.None);
        Deeds.Pause = () => { };
        NowIs(Morning);
        var all = new List<SortedDictionary<string, string>> { Belongings.Undated(Settled()) };
        while (all.Count <= again)
        {
            Try(deed, request: -1, Loss.None);
            all.Add(Belongings.Undated(Settled()));
        }
        return [.. all];
    }
}
