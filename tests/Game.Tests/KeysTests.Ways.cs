using System.Text.RegularExpressions;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests;

public sealed partial class KeysTests
{
    /// <summary>They only lead on, or lie over a page.</summary>
    [GeneratedRegex("InGame$|Gacha$|Result$|Title$|Download$|Story$|Effect$|TutorialMap$|Migration$|Travel$|Profile$|(Character|Card)Detail$|Chart$")]
    private static partial Regex NoPage();

    static IEnumerable<string> Pages => AllScenes.Where(scene => !NoPage().IsMatch(scene));

    /// <summary>Each page is come to from another, and left for a third.</summary>
    [Fact]
    public void Escape_leads_back_the_way_that_the_player_came()
    {
        Log.Written += NoteError;
        BeginAnew("2027-3-20 12:00:00");
        string[] pages = [.. Pages.Except(Homes).Except(Events)];
        for (var place = 0; place < pages.Length; place++)
        {
            Scenes.Load(SceneNames.OutGameMap);
            Settle();
            List<string> way = [Scenes.Active.Name];
            foreach (var step in (int[])[0, 7, 18])
            {
                Enter(pages[(place + step) % pages.Length]);
                // Some are closed today, and lead elsewhere.
                if (!way.Contains(Scenes.Active.Name)) way.Add(Scenes.Active.Name);
            }
            way.Reverse();
            var back = GoHome(string.Join(", ", way));
            if (!back.SequenceEqual(way)) _faults.Add($"from {string.Join(", ", way)} the way back is {string.Join(", ", back)}");
        }
        Log.Written -= NoteError;
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    /// <summary>Each of them on another page, to which they have come from the event's home.</summary>
    [Theory]
    [InlineData(EventKind.Marathon, Traits = ["Takes", "long"])]
    [InlineData(EventKind.Raid, Traits = ["Takes", "long"])]
    [InlineData(EventKind.Idle, Traits = ["Takes", "long"])]
    public void Whoever_is_out_when_an_event_ends_comes_home(EventKind kind)
    {
        Log.Written += NoteError;
        BeginAnew("2027-1-5 12:00:00");
        for (var courier = 1; courier <= 15; courier++) CharacterAPI.Acquire(courier, isGacha: false, 1, sendLog: false);
        var ends = kind switch
        {
            EventKind.Marathon => MarathonMasterAPI.GetMarathonEntities().Select(run => run.EndDate),
            EventKind.Raid => RaidMasterAPI.GetRaidBases().Select(run => run.EndDate),
            _ => IdleEventAPI.GetEvents().Select(run => run.EndDate),
        };
        DateTime[] later = [.. ends.Select(TimeUtility.Parse).Where(end => end > TimeUtility.Now).Order()];
        foreach (var (page, end) in Pages.Zip(later))
        {
            BeginAnew($"{end.AddMinutes(-20):yyyy-M-d HH:mm:ss}");
            Enter(Events[(int)kind - 1]);
            if (Scenes.Active.Name != Events[(int)kind - 1]) _faults.Add($"{end}: {Scenes.Active.Name} instead of the event");
            Enter(page);
            Pass(TimeSpan.FromMinutes(25));
            GoHome($"{page}, {end}");
        }
        Log.Written -= NoteError;
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    /// <summary>Month by month somebody stands on another page when the day, the half or the month is over, and taps on.</summary>
    [Theory]
    [InlineData(1, Traits = ["Takes", "long"])]
    [InlineData(15, Traits = ["Takes", "long"])]
    public void Keys_of_what_has_ended_meanwhile_do_no_harm(int day)
    {
        Log.Written += NoteError;
        BeginAnew("2027-1-5 12:00:00");
        BecomeRich();
        var month = new DateTime(2027, 2, day, 15, 58, 0);
        foreach (var page in Pages)
        {
            BeginAnew($"{month:yyyy-M-d HH:mm:ss}");
            Enter(page);
            Pass(TimeSpan.FromMinutes(5));
            Try(tapsKeys: true);
            // Rows that stay open learn of an end within seconds, those that are filled anew at once.
            _faults.RemoveWhere(fault => fault.Contains("something of the one before", StringComparison.Ordinal));
            month = month.AddMonths(1);
        }
        Log.Written -= NoteError;
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    /// <summary>Whoever leaves the game open finds no event of yesterday that still has three minutes.</summary>
    [Fact]
    public void No_page_says_that_something_ends_soon_when_it_has_ended()
    {
        var minutes = LocalizedText.Get("time-utility-minutes");
        var month = new DateTime(2027, 1, 1, 15, 56, 0);
        BeginAnew($"{month:yyyy-M-d HH:mm:ss}");
        foreach (var page in Pages)
        {
            BeginAnew($"{month:yyyy-M-d HH:mm:ss}");
            Enter(page);
            Pass(TimeSpan.FromMinutes(12));
            Loop.RunFor(6);
            month = month.AddMonths(1);
            var texts = Roots.SelectMany(root => root.All<Text>()).Where(text => text.Node.IsActive);
            foreach (var text in texts.Where(text => text.Value.EndsWith(minutes, StringComparison.Ordinal)))
                _faults.Add($"{page}: {text.Node.Parent?.Parent?.Name}/{text.Node.Name} says {text.Value}");
        }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    /// <summary>The game counts for itself between two looks at the town's clock.</summary>
    void Pass(TimeSpan time)
    {
        Clock.Ahead += time;
        TimeUtility.SetServerTime(Clock.GetUtcNow().ToUnixTimeSeconds());
    }

    void BeginAnew(string day)
    {
        Clock.Set(day);
        Restart();
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        SkipLessons();
        Scenes.Load(SceneNames.OutGameMap);
        Settle();
    }
}
