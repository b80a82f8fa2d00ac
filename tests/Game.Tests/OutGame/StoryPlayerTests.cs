using System.Text;
using Ostra.OutGame.Story;
using Ostra.Stores;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class StoryPlayerTests : GameTest, IAssetSource
{
    const string Script = """
        {"command": [[], [],
        ["", 1, "Bg", "Show", "Sprite/OutGame/Story/BG_Story/lane_night"],
        ["", 1, "Chara", "Show", "Left", "StoryChara", "1"],
        ["", 1, "Text", "0", "one"],
        ["", 2, "Chara", "Show", "Right", "StoryChara", "nobody"],
        ["", 2, "Dance"],
        ["", 2, "Text", "0", "two"],
        ["", 3, "Wait", "1"],
        ["", 3, "Shake", "All", "2"],
        ["", 3, "Text", "", "three"],
        ["", 4, "Chara", "Hide", "All"],
        ["", 4, "Text", "Pip", "four"],
        ["", 5, "Select", "Once more", "3"],
        ["", 5, "Select", "On", "7"],
        ["", 6, "Text", "0", "six"],
        ["", 7, "Video", "missing"],
        ["", 7, "Text", "0", "seven"],
        ["", 8, "Text", "0", "eight"],
        ["", 9, "End"],
        ["", 10, "Text", "0", "ten"]
        ]}
        """;

    bool _isOver;

    static string Message => Find<StoryMessageView>()!.Node.All<Text>().First(text => text.Node.Name == "_messageText").Value;

    void Begin()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        RecordStore.Instance.Change(StatusAPI.GetStatus(), status => status.IsFirstBundleDownLoad = true);
        Assets.AddSource(this, first: true);
        Scenes.Load("BootMock");
        Loop.Step(0);
        StoryStore.Instance.StoryClosed.Take(1).Subscribe(_ => _isOver = true);
        SceneNavigator.OpenSubScene(new StorySceneContext(StoryPosition.Footer, "test", null, false, 0));
        WaitUntil("the story begins", () => Find<StoryMessageView>() is not null);
        Loop.RunFor(.5f);
    }

    static void TapOn()
    {
        TapAt(new(320, 250));
        Loop.RunFor(.5f);
    }

    static void Answer(string label)
    {
        Loop.RunFor(1);
        Tap(Find<StorySelectView>()!.Node.All<StorySelectCellView>().First(cell => cell.Node.Below<Text>()!.Value == label).SelectButton);
        Loop.RunFor(.5f);
    }

    [Fact]
    public void A_story_follows_taps_and_answers_and_ignores_invalid_commands()
    {
        Begin();
        Assert.Equal("one", Message);
        Assert.NotNull(Find<Image>("_bgImage")?.Sprite);
        TapOn();
        Assert.Equal("two", Message);
        TapOn();
        Assert.Equal("three", Message);
        // Nothing goes on before the longest of the two has ended.
        Loop.RunFor(1);
        TapOn();
        Assert.Equal("three", Message);
        Loop.RunFor(1);
        TapOn();
        Assert.Equal("four", Message);
        Assert.Empty(Find<StoryCharaView>()!.Node.All<StoryCharaObjectView>());
        TapOn();
        Answer("Once more");
        Assert.Equal("three", Message);
        Loop.RunFor(2);
        TapOn();
        TapOn();
        Answer("On");
        // A missing video ends at once.
        Assert.Equal("eight", Message);
        TapOn();
        Assert.True(_isOver);
    }

    [Fact]
    public void Skipping_a_story_stops_at_the_next_question_and_then_at_the_end()
    {
        Begin();
        Tap<CommonButton>("_skipButton");
        Loop.RunFor(1);
        Assert.Equal("four", Message);
        Answer("On");
        Tap<CommonButton>("_skipButton");
        Loop.RunFor(1);
        Assert.True(_isOver);
        Assert.False(Scenes.IsLoaded(SceneNames.OutGameStory));
    }

    byte[]? IAssetSource.Read(string path) => path == "Story/test_en" ? Encoding.UTF8.GetBytes(Script) : null;
    IEnumerable<string> IAssetSource.Below(string folder) => [];
}
