using Ostra.Desktop;
using Ostra.OutGame.Stage;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;

namespace Ostra.Tests;

public sealed class TutorialArrowTests : ContentTest
{
    /// <param name="words">The heights of texts, relative to the centre of the button.</param>
    /// <param name="sideX">The side of the button on which the arrow stands: -1 is left.</param>
    /// <param name="sideY">1 is above, -1 below.</param>
    [Theory]
    [InlineData(new float[0], 0, 1)]
    [InlineData(new[] { 90f }, 0, -1)]
    [InlineData(new[] { 90f, -90f }, -1, 0)]
    public void A_tutorial_arrow_covers_no_text(float[] words, int sideX, int sideY)
    {
        var eye = Node.Create("eye").Add<Camera>();
        var canvas = Node.Create("canvas").Add<Canvas>();
        canvas.Camera = eye;
        var button = Node.Create("key", canvas.Node).Add<Image>();
        button.Box.Size = new(200, 80);
        foreach (var height in words)
        {
            var text = Node.Create("words", canvas.Node).Add<Text>();
            text.Value = "You have 106";
            text.Align = Align.Center;
            text.Box.Size = new(400, 40);
            text.Box.Anchored = new(0, height);
        }
        var window = Assets.Load<Template>("Prefab/Popup/TutorialArrowModalWindow")!.Create(canvas.Node).Get<TutorialArrowModalWindow>()!;
        Loop.Step(0);

        window.Setup(button.Node, ArrowDirection.Down, 0);

        var arrow = window.Node.All<ClipPlayer>().Single().Node.Parent!.Box!.Anchored;
        Assert.Equal((sideX, sideY), (Math.Sign(arrow.X), Math.Sign(arrow.Y)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_visible_button_takes_the_first_tap_after_an_arrow_points_at_it(bool wasTappedBefore)
    {
        var canvas = Node.Create("canvas").Add<Canvas>();
        canvas.Camera = Node.Create("eye").Add<Camera>();
        var road = Assets.Load<Template>("Prefab/Popup/CommonPopup")!.Create(canvas.Node).Get<CommonPopup>()!;
        road.Setup("", "", "Ride");
        var arrow = Assets.Load<Template>("Prefab/Popup/TutorialArrowPopup")!.Create(canvas.Node).Get<TutorialArrowPopup>()!;
        var isTapped = false;
        arrow.Node.Run(() => arrow.SetupDelay(road.YesButton.Node, () => isTapped = true, ArrowDirection.Down, 0, 500));
        Loop.RunFor(.3f);
        if (wasTappedBefore) HeadlessGame.TapAt(road.YesButton.Box.MiddleOnScreen);
        Loop.RunFor(.3f);

        HeadlessGame.TapAt(road.YesButton.Box.MiddleOnScreen);

        Assert.True(isTapped);
    }

    /// <summary>Rows that slide in take no taps yet, and a slow machine still slides them when the arrow comes.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(15)]
    [InlineData(10)]
    public void The_target_of_an_arrow_can_be_tapped_however_low_the_frame_rate_is(float frames)
    {
        var canvas = Node.Create("canvas").Add<Canvas>();
        canvas.Camera = Node.Create("eye").Add<Camera>();
        var countries = Assets.Load<Template>("Prefab/Popup/SelectMapAreaPopup")!.Create(canvas.Node).Get<SelectMapAreaPopup>()!;
        var rows = new[] { CountryType.Japan, CountryType.America, CountryType.Hawaii, CountryType.Re }
            .Select(country => new CountryEntry(country, false, true, ""));
        countries.Setup(new([], [.. rows], StageClearPassOnSale: false));
        var arrow = Assets.Load<Template>("Prefab/Popup/TutorialArrowPopup")!.Create(canvas.Node).Get<TutorialArrowPopup>()!;
        var isTapped = false;
        arrow.Node.Run(() => arrow.SetupDelay(countries.FindCell(CountryType.America)!.Node, () => isTapped = true, ArrowDirection.Down, 0, 500));
        for (var frame = 0; frame < frames * 2; frame++) Loop.Step(1 / frames);

        HeadlessGame.Tap(arrow.Node.Below<CommonButton>()!);

        Assert.True(isTapped);
    }
}
