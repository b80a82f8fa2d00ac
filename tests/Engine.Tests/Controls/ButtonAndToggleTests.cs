/*
 * Checks who receives a click and when a toggle changes. Each test places controls on the canvas,
 * subscribes to their events, sends presses through Input and compares what the subscribers
 * collected. No test calls a click handler itself, so hit testing, disabling and double-click
 * handling all take part in the result.
 */
namespace Engine.Tests;

public sealed class ButtonAndToggleTests : ControlTest
{
    [Fact]
    public void The_topmost_button_gets_the_tap_even_when_it_is_disabled()
    {
        // The buttons share the strip from x 200 to 300. A tap at 250 goes to the upper one, and
        // while that is disabled it still swallows the tap. Only an inactive node lets the tap
        // through to the button below.
        var clicks = new List<string>();
        var below = Make<Button>("below", 100, 100, 200, 100);
        var above = Make<Button>("above", 200, 100, 200, 100);
        below.Clicked.Subscribe(_ => clicks.Add("below"));
        above.Clicked.Subscribe(_ => clicks.Add("above"));
        Tap(150, 150);
        Tap(250, 150);
        above.Enabled = false;
        Tap(250, 150);
        above.Node.Active = false;
        Tap(250, 150);
        Assert.Equal(["below", "above", "below"], clicks);
    }

    [Fact]
    public void A_release_elsewhere_a_handled_long_press_and_a_disabled_group_make_no_click()
    {
        var clicks = 0;
        var button = Make<Button>("button", 100, 100, 100, 100);
        button.Clicked.Subscribe(_ => clicks++);
        Drag(new(150, 150), new(300, 300));
        Input.PressAt(0, new(150, 150));
        Loop.Step(.6f);
        // The step of .6 seconds makes this a long press, and SuppressClick tells the button that
        // the press has been used, so the release over it must not count.
        button.SuppressClick();
        Input.ReleaseAt(0, new(150, 150));
        Loop.Step(.1f);
        _canvas.Node.Add<CanvasGroup>().Interactable = false;
        Tap(150, 150);
        Assert.Equal(0, clicks);
        _canvas.Get<CanvasGroup>()!.Interactable = true;
        Tap(150, 150);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_double_click_switches_a_toggle_once()
    {
        var toggle = Make<Toggle>("toggle", 0, 0, 100, 100);
        Tap(50, 50);
        Tap(50, 50);
        Assert.True(toggle.On);
        // Two taps in a row begin only two frames apart and count as a double click. After half a
        // second, the next tap counts by itself again.
        Loop.RunFor(.5f);
        Tap(50, 50);
        Assert.False(toggle.On);
    }

    [Fact]
    public void Only_one_toggle_of_a_group_is_on_and_the_one_that_goes_off_reports_first()
    {
        var said = new List<string>();
        var group = _canvas.Node.Add<ToggleGroup>();
        var toggles = Enumerable.Range(0, 2).Select(i => Make<Toggle>($"t{i}", i * 100, 0, 100, 100)).ToArray();
        foreach (var toggle in toggles)
        {
            toggle.Group = group;
            toggle.Changed.Subscribe(on => said.Add($"{toggle.Name} {on}"));
        }
        Tap(50, 50);
        Tap(50, 50);
        Tap(150, 50);
        // Silence covers only the toggle that is set: t0 reports nothing, but t1 is switched off
        // by the group and still says so.
        toggles[0].SetSilently(true);
        Assert.Equal(["t0 True", "t0 False", "t1 True", "t1 False"], said);
        Assert.Equal([true, false], toggles.Select(toggle => toggle.On));
    }
}
