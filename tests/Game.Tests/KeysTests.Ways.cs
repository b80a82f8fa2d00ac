using System.Text.RegularExpressions;
using Ostra.Stores;
using ZQ.Lumenfold;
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
            Clock.Set($"{end.AddMinutes(5):yyyy-M-d HH:mm:ss}");
            GoHome($"{page}, {end}");
        }
        Log.Written -= NoteError;
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    void BeginAnew(string day)
    {
        Clock.Set(day);
        Restart();
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        foreach (var lesson in Enum.GetValues<TutorialType>().Where(lesson => lesson != TutorialType.None)) TutorialAPI.SetCompleted(lesson, true);
        Scenes.Load(SceneNames.OutGameMap);
        Settle();
    }
}
