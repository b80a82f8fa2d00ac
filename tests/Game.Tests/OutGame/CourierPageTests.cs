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

    static void TapButton(string name)
    {
        Tap<CommonButton>(name);
        Loop.RunFor(1.2f);
    }

    [Fact]
    public void The_list_of_hideout_moves_leads_to_the_level_upgrade()
    {
        Enter(fromTheCrew: true);
        TapButton("_hideOutActionListButton");
        var rows = Find<SimpleHideoutActionPopup>()!.Node.All<HideoutActionDetailView>().Count(row => row.Node.IsActive);
        Assert.Equal(HideoutAPI.GetCharacterActions(1).Length, rows);
        TapButton("_gotoButton");
        WaitUntil("levels can be raised", () => Find<CharacterLevelUpgradeMainView>() is not null);
    }

    [Fact]
    public void The_portrait_can_be_dragged_and_zoomed_only_in_full_view()
    {
        Enter();
        var sheet = Find<PictureMover>()!.Node.All<Image>().Single(image => image.Node.Name == "_realCharacterImage").Node.Parent!;
        Drag();
        Assert.Equal(Vector2.Zero, sheet.Box!.Anchored);
        TapButton("_showCharaVisualButton");
        Drag();
        Assert.True(sheet.Box.Anchored.Y > 50);
        Input.TurnWheel(new(320, 700), 3);
        Loop.RunFor(.2f);
        Assert.True(sheet.Place.LocalScale.X > 1.2f);
        TapButton("_backButton");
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
    public void The_page_shows_the_portrait_again_after_the_small_figure_in_full_view()
    {
        Enter();
        TapButton("_showCharaVisualButton");
        TapButton("_changeCharacterVisualButton");
        Assert.Null(Find<Image>("_realCharacterImage"));
        TapButton("_backButton");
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
        WaitUntil("the outfit is presented", () => Find<AnotherCostumePopup>() is not null);
        Loop.RunFor(1);
        TapAt(new(320, 500));
        Loop.RunFor(2);
        Assert.NotNull(Find<AnotherCostumePopup>());
        TapAt(new(320, 500));
        WaitUntil("it is over", () => Find<AnotherCostumePopup>() is null);
        Assert.True(TutorialAPI.IsCompleted(TutorialType.AnotherCostumeTutorial) || Find<BasePopup>() is not null);
    }
}
