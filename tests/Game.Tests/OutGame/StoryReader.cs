using Ostra.OutGame.Story;
using Ostra.Stores;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>Plays stories to their end as a player does, tap by tap, and notes what is wrong with them.</summary>
sealed class StoryReader
{
    const float Moment = .05f;
    const int MostTaps = 200;

    readonly List<string> _faults = [];
    string _story = "";

    public IReadOnlyList<string> Faults => _faults;

    /// <summary>Called with the story and the step when a step has come to rest.</summary>
    public Action<string, int>? Looked { get; init; }

    /// <summary>Every story of the content, without its language.</summary>
    public static IReadOnlyList<string> AllPaths => [.. Assets.Sources.SelectMany(source => source.Below("Story"))
        .Where(path => path.EndsWith("_en", StringComparison.Ordinal)).Select(path => path["Story/".Length..^"_en".Length])
        .Distinct().Order(StringComparer.Ordinal)];

    /// <summary>Plays a story once for each possible answer, so that every part is shown.</summary>
    public void Read(string path)
    {
        _story = $"{path}_{TextTables.Language.Code()}";
        var ways = 1;
        for (var way = 0; way < ways; way++) ways = Math.Max(ways, Read(path, way));
    }

    /// <returns>The most answers to one question.</returns>
    int Read(string path, int way)
    {
        var isOver = false;
        using var end = StoryStore.Instance.StoryClosed.Take(1).Subscribe(_ => isOver = true);
        Log.Written += Note;
        try
        {
            SceneNavigator.OpenSubScene(new StorySceneContext(StoryPosition.Middle, path, null, false, 0));
            WaitUntil("the story begins", () => Scenes.IsLoaded(SceneNames.OutGameStory) && Find<CommonButton>("_nextButton") is not null);
            var answers = 1;
            var step = 0;
            for (var taps = 0; !isOver; taps++)
            {
                if (taps == MostTaps) throw new TimeoutException($"{_story} does not end");
                for (var time = 0f; time < .4f; time += Moment) Loop.Step(Moment);
                if (isOver) break;
                if (step != StoryStore.Instance.CommandIndex.CurrentValue)
                {
                    step = StoryStore.Instance.CommandIndex.CurrentValue;
                    if (way == 0) Look(step);
                }
                var options = Find<StorySelectView>()!.Node.All<StorySelectCellView>().ToArray();
                answers = Math.Max(answers, options.Length);
                if (options.Length > 0) Tap(options[Math.Min(way, options.Length - 1)].SelectButton);
                else TapAt(new(320, 250));
            }
            WaitUntil("the story has gone", () => !Scenes.IsLoaded(SceneNames.OutGameStory));
            return answers;
        }
        finally
        {
            Log.Written -= Note;
        }
    }

    void Look(int step)
    {
        var boxes = Find<StoryCommandView>()!.Node.All<StoryMessageView>().ToArray();
        if (boxes.Length == 0) Note(step, "no text box can be seen");
        foreach (var text in boxes.SelectMany(box => box.Node.All<Text>()).Concat(Find<StorySelectView>()!.Node.All<Text>()))
        {
            // A little smaller does no harm; what needs much smaller letters can't be read.
            if (text.Overflow == Overflow.Shrink ? text.PreferredWidth * .8f > text.Box.Width : text.PreferredHeight(text.Box.Width) > text.Box.Height)
                Note(step, $"\"{text.Value}\" is too long for its place");
        }
        Looked?.Invoke(_story, step);
    }

    void Note(LogLine line)
    {
        // GameTest already fails for these.
        if (line.Text.StartsWith(EventBus.UnhandledMessage, StringComparison.Ordinal)) return;
        if (line.Kind is LogKind.Warning or LogKind.Error) Note(StoryStore.Instance.CommandIndex.CurrentValue, line.Text);
    }

    void Note(int step, string fault) => _faults.Add($"{_story}, step {step}: {fault}");
}
