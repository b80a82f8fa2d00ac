using System.Numerics;
using Ostra.OutGame.Character;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class CourierPageTests : GameTest
{
    static void Enter(bool fromTheCrew = false)
    {
        SkipFirstSteps();
        // The master data comes with the first scene.
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        if (fromTheCrew)
        {
            SceneNavigator.ChangeScene(new CharacterTopSceneContext());
            WaitUntil("the crew is there", () => Scenes.Active.Name == SceneNames.OutGameCharacterTop && !LoadingScreen.Instance.IsShowing);
        }
        SceneNavigator.OpenDeepLink(SceneNames.OutGameCharacterDetail, "1");
        WaitUntil("the courier's page is there", () => Find<CharacterDetailUIView>() is not null);
        Loop.RunFor(1);
    }

    static void TapKey(string name)
    {
        Tap<CommonButton>(name);
        Loop.RunFor(1.2f);
    }

    [Fact]
    public void Hideout_moves_are_unlocked_by_the_level_that_they_ask_for()
    {
        Enter(fromTheCrew: true);
        TapKey("_hideOutActionListButton");
        var rows = Find<SimpleHideoutActionPopup>()!.Node.All<HideoutActionDetailView>().Count(row => row.Node.IsActive);
        Assert.Equal(HideoutAPI.GetCharacterActions(1).Length, rows);
        TapKey("_gotoButton");
        WaitUntil("levels can be raised", () => Find<CharacterLevelUpgradeMainView>() is not null);
    }

    [Fact]
    public void The_picture_follows_the_finger_only_when_nothing_else_is_there()
    {
        Enter();
        var sheet = Find<PictureMover>()!.Node.All<Image>().Single(image => image.Node.Name == "_realCharacterImage").Node.Parent!;
        Drag();
        Assert.Equal(Vector2.Zero, sheet.Box!.Anchored);
        TapKey("_showCharaVisualButton");
        Drag();
        Assert.True(sheet.Box.Anchored.Y > 50);
        Input.TurnWheel(new(320, 700), 3);
        Loop.RunFor(.2f);
        Assert.True(sheet.Place.LocalScale.X > 1.2f);
        TapKey("_backButton");
        Assert.Equal((Vector2.Zero, 1f), (sheet.Box.Anchored, sheet.Place.LocalScale.X));
    }

    static void Drag()
    {
        Input.PressAt(0, new(320, 700));
        for (var i = 1; i <= 10; i++)
        {
            Input.MoveTo(0, new(320, 700 + i * 12));
            Loop.RunFor(.03f);
        }
        Input.ReleaseAt(0, new(320, 820));
        Loop.RunFor(.1f);
    }

    [Fact]
    public void The_small_figure_is_for_a_closer_look_and_not_for_the_page()
    {
        Enter();
        TapKey("_showCharaVisualButton");
        TapKey("_changeCharacterVisualButton");
        Assert.Null(Find<Image>("_realCharacterImage"));
        TapKey("_backButton");
        Assert.NotNull(Find<Image>("_realCharacterImage"));
    }

    [Fact]
    public void A_new_outfit_has_its_entrance_and_then_its_explanation()
    {
        Enter();
        EventBus.Instance.Publish(new CloseCharacterDetailAction());
        Loop.RunFor(1);
        AnotherCostumeAPI.Acquire(101, default);
        EventBus.Instance.Publish(new RequestCharacterAnotherCostumeEffectAction(101));
        WaitUntil("the curtain opens", () => Find<AnotherCostumePopup>() is not null);
        Loop.RunFor(1);
        TapAt(new(320, 500));
        Loop.RunFor(2);
        Assert.NotNull(Find<AnotherCostumePopup>());
        TapAt(new(320, 500));
        WaitUntil("it is over", () => Find<AnotherCostumePopup>() is null);
        Assert.True(TutorialAPI.IsCompleted(TutorialType.AnotherCostumeTutorial) || Find<BasePopup>() is not null);
    }
}
