using Ostra.InGame;
using Ostra.InGame.View;
using Ostra.OutGame.Map;
using Ostra.OutGame.Story;
using Ostra.OutGame.Title;
using Ostra.OutGame.UI.Popup;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.Start;

/// <summary>A new player is led from the title to the open map, whatever comes in between.</summary>
[Trait("Kind", "sweep")]
public sealed class TutorialRestartTests : GameTest
{
    readonly HashSet<string> _seen = [];

    /// <summary>Restarts the game whenever something new is on the screen.</summary>
    [Fact]
    public void The_game_can_be_closed_between_any_two_steps()
    {
        Scenes.Load(SceneNames.OutGameTitle);
        for (var taps = 0; !IsOnTheOpenMap(); taps++)
        {
            Assert.True(taps < 2000, $"nothing leads on from {Place}, after {string.Join(", ", _seen)}");
            var frame = 0;
            WaitUntil("a moment has passed", () => frame++ == 30);
            if (_seen.Add(Place) && !Place.Contains(SceneNames.OutGameTitle, StringComparison.Ordinal))
            {
                Restart();
                Scenes.Load(SceneNames.OutGameTitle);
            }
            else Follow();
        }
        Assert.True(_seen.Count > 20);
        Assert.All([1001, 1002, 1003], stage => Assert.True(StageAPI.IsStageCleared(stage)));
        Assert.InRange(DeckAPI.GetCurrentDeck().Count(slot => slot.ChracterSlot > 0), 2, 6);
    }

    static string Place => $"{Scenes.Active.Name} {Find<BasePopup>()?.GetType().Name} {TutorialStore.Instance.Step.CurrentValue}";

    static bool IsOnTheOpenMap() => Scenes.Active.Name == SceneNames.OutGameMap && !PopupProvider.Instance.HasPopup && Find<ScrollArea>() is { Enabled: true };

    /// <summary>Does what the tutorial asks for: taps what is highlighted, types a name, or wins the stage.</summary>
    static void Follow()
    {
        if (Find<BootViewSetting>() is { TapBlocker.Active: false } && !PopupProvider.Instance.HasPopup) TapAt(new(320, 300));
        else if (Find<LanguageChoicePopup>() is not null) Tap(Find<CommonButton>("_buttonEnglish")!);
        else if (Find<NameInputPopup>() is { InputNameText: "" }) Input.Type("Moss");
        else if (Find<StorySelectCellView>() is { } answer) Tap(answer.SelectButton);
        else if (Find<ResultView>() is null && Find<PuzzleView>() is not null) Win();
        else if (!PopupProvider.Instance.HasPopup && NextSpot() is { } spot) TapAt(Camera.Main!.ToScreen(spot.Place.Position));
        else if (!PopupProvider.Instance.HasPopup && Scenes.Active.Name is SceneNames.OutGameGacha or SceneNames.OutGameGachaResult) TapAt(new(320, 560));
        else GoOn();
    }

    static MapNodeBaseView? NextSpot() =>
        Find<MapFieldView>()?.MapView?.Nodes.OfType<MapNodeBaseView>().FirstOrDefault(spot => spot.GetMapNode().IsCurrent);

    static void Win()
    {
        if (!BoardModel.Instance.IsInputEnabled) return;
        Find<TutorialMessagePopup>()?.HideImmediately();
        EventBus.Instance.Publish(new StageClearedMessage());
        EventBus.Instance.Publish(new StageClearSequenceMessage());
        WaitUntil("the result is there", () => Find<ResultView>() is not null);
    }
}
