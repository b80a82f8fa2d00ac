using Ostra.Debugging;
using Ostra.InGame;
using Ostra.OutGame.LoginBonus;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class BootMockTests : GameTest
{
    static MockStageButton[] Buttons => [.. Find<BootMock>()!.Node.All<MockStageButton>()];

    static void Open()
    {
        Scenes.Load("BootMock");
        Loop.Step(0);
        WaitUntil("the menu is there", () => Find<BootMock>() is not null && OstraApplicationStarter.Runner.IsInitialized);
        Loop.RunFor(.1f);
    }

    [Fact]
    public void Every_scene_can_be_entered_on_its_own()
    {
        SkipFirstSteps();
        Open();
        var scenes = Buttons.Select(button => button.Node.Below<Text>()!.Value).Where(Scenes.Exists).ToArray();
        Assert.Contains(SceneNames.InGame, scenes);
        var faults = new List<string>();
        foreach (var scene in scenes)
        {
            void Note(LogLine line)
            {
                if (line.Kind == LogKind.Error) faults.Add($"{scene}: {line.Text}");
            }
            Log.Written += Note;
            Scenes.Load(scene);
            WaitUntil($"{scene} is there", () => Scenes.IsLoaded(scene) || Scenes.Active.Name != "BootMock");
            Loop.RunFor(2);
            Log.Written -= Note;
        }
        Assert.Empty(faults);
    }

    [Fact]
    public void Numbered_test_stages_are_listed_in_order_and_can_be_played()
    {
        SkipFirstSteps();
        Open();
        static string NoteOf(MockStageButton button) => button.Node.Below<Text>()!.Value;
        var notes = Buttons.Where(button => char.IsAsciiDigit(NoteOf(button)[0]) && NoteOf(button).Contains(": ", StringComparison.Ordinal)).ToArray();
        Assert.Equal(Enumerable.Range(1, 10).Select(number => $"{number}"), notes.Select(button => NoteOf(button).Split(':')[0]));
        var rows = DataContainers.Instance.Ingame.GetStageList(9)!;
        Assert.All(rows, row => Assert.NotEmpty(StageMasterAPI.BuildMapStageParameter(row.StageId, withEnemies: true).Enemies));
        Find<ScrollArea>()!.Offset += new System.Numerics.Vector2(0, Camera.Screen.Y / 2 - notes[3].Box.MiddleOnScreen.Y);
        Loop.RunFor(.1f);
        Tap(notes[3]);
        ReachScene(SceneNames.InGame);
        WaitUntil("the boss is there", () => EnemySide.Current.Enemies.CurrentValue.Any(enemy => enemy.IsBoss));
    }

    [Fact]
    public void Calendars_are_shown_day_by_day_and_give_nothing()
    {
        SkipFirstSteps();
        Open();
        var gifts = GiftBoxAPI.GetAll().Count;
        for (var day = 1; day <= 2; day++)
        {
            Tap(Buttons.First(button => button.Node.Below<Text>()!.Value == "Days to the new year"));
            WaitUntil("the calendar is there", () => Find<OstraLoginBonusPopup>() is not null);
            Assert.NotNull(Find<Image>("_countdownImage")?.Sprite);
            Assert.Distinct(Find<OstraLoginBonusPopup>()!.Node.All<Text>().Where(text => text.Node.Name == "_number").Select(text => text.Value));
            WaitUntil("the calendar has gone", () =>
            {
                TapAt(new(320, 560));
                return Find<OstraLoginBonusPopup>() is null;
            });
            Loop.RunFor(1);
        }
        Assert.Equal(gifts, GiftBoxAPI.GetAll().Count);
        Assert.All(DataContainers.Instance.PlayerData.PlayerLoginBonusList, record => Assert.Equal(0, record.LoginCount));
    }
}
