/*
 * Checks how a slider turns pointer positions into values, for whole numbers with limits and for a
 * knob gripped off its middle. The tests drag on the screen and compare the values reported
 * through Released or Changed with Value.
 */
namespace Engine.Tests;

public sealed class SliderTests : ControlTest
{
    [Fact]
    public void An_amount_is_a_whole_number_between_the_ends_wherever_the_player_drags()
    {
        var slider = Make<Slider>("amount", 100, 100, 300, 50);
        slider.Max = 5;
        slider.WholeNumbers = true;
        var released = new List<float>();
        slider.Released.Subscribe(released.Add);
        // The slider spans x 100 to 400. At 290 the value is 190 / 300 * 5 = 3.17, rounded to 3;
        // 600 and 20 lie outside and give the ends.
        foreach (var end in new[] { 290, 600, 20 }) Drag(new(150, 125), new(end, 125));
        Assert.Equal([3, 5, 0], released);
        slider.Value = 9;
        Assert.Equal(5, slider.Value);
    }

    [Theory]
    [InlineData("352 18", "52", 20, 0)]
    [InlineData("18 352", "52", 0, -20)]
    [InlineData("10 352", "10 52", 11, -20)]    // a scroll bar, which is thin
    public void A_knob_that_is_pressed_beside_its_middle_does_not_jump(string size, string knob, float right, float up)
    {
        var slider = Make($"""<Slider size="{size}"><Node name="knob" size="{knob}"/></Slider>""", _canvas.Node).Get<Slider>()!;
        slider.Value = .5f;
        var beside = new Vector2(right, up);
        var changes = 0;
        slider.Changed.Subscribe(_ => changes++);
        var pressed = slider.Node.Find("knob")!.Box!.MiddleOnScreen + beside;
        Tap(pressed.X, pressed.Y);
        Assert.Equal(0, changes);
        // The knob's way is 300 long.
        Drag(pressed, pressed + 3 * beside);
        // The way is 352 - 52 = 300. The drag covers 3 * 20 = 60 along it, which adds .2 to .5.
        // Upright sliders grow downwards, hence the negative y.
        Assert.Equal(.7f, slider.Value, .001f);
    }
}
