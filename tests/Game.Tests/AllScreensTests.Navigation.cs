using System.Text.RegularExpressions;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests;

public sealed partial class AllScreensTests
{
    /// <summary>Scenes that aren't pages: they only lead on to others, or lie on top of a page.</summary>
    [GeneratedRegex("InGame$|Gacha$|Result$|Title$|Download$|Story$|Effect$|TutorialMap$|Migration$|Travel$|Profile$|(Character|Card)Detail$|Chart$")]
    private static partial Regex NoPage();

    static IEnumerable<string> Pages => AllScenes.Where(scene => !NoPage().IsMatch(scene));

    /// <summary>Opens three pages one after the other, beginning with each page in turn, and goes back.</summary>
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
                // Some pages are closed on this day and lead elsewhere.
                if (!way.Contains(Scenes.Active.Name)) way.Add(Scenes.Active.Name);
            }
            way.Reverse();
            var back = GoHome(string.Join(", ", way));
            if (!back.SequenceEqual(way)) _faults.Add($"from {string.Join(", ", way)} the way back is {string.Join(", ", back)}");
        }
        Log.Written -= NoteError;
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    /// <summary>At the end of each event, the player is on another page, which they opened from the event's home.</summary>
    [Theory]
    [InlineData(EventKind.Marathon, Traits = ["Takes", "long"])]
    [InlineData(EventKind.Raid, Traits = ["Takes", "long"])]
    [InlineData(EventKind.Idle, Traits = ["Takes", "long"])]
    public void Escape_still_leads_home_after_the_event_that_the_player_came_from_has_ended(EventKind kind)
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

    /// <summary>Each month, the player is on another page when the day ends, and with it the month or its first half. Then they tap its buttons.</summary>
    [Theory]
    [InlineData(1, Traits = ["Takes", "long"])]
    [InlineData(15, Traits = ["Takes", "long"])]
    public void Buttons_of_a_screen_that_stayed_open_into_a_new_day_cause_no_errors(int day)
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
            Try(tapsButtons: true);
            // Open lists notice the end of an event within seconds, reloaded ones at once, so that rows may differ.
            _faults.RemoveWhere(fault => fault.Contains("parts of another row", StringComparison.Ordinal));
            month = month.AddMonths(1);
        }
        Log.Written -= NoteError;
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    /// <summary>If the game stays open, it must not show an event of the day before as one that still has three minutes.</summary>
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

    /// <summary>Moves the clock on, and tells the game: it counts the time itself between two answers of the backend.</summary>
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
