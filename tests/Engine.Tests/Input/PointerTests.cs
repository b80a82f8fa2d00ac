namespace Engine.Tests;

public sealed class PointerTests : ControlTest
{
    [Fact]
    public void A_double_click_doesnt_hit_what_its_first_click_has_opened()
    {
        var clicks = new List<string>();
        Make<Button>("door", 100, 100, 200, 100).Clicked.Subscribe(_ =>
        {
            clicks.Add("door");
            Make<Button>("behind", 100, 100, 200, 100).Clicked.Subscribe(_ => clicks.Add("behind"));
        });
        Tap(150, 150);
        Tap(150, 150);
        Assert.Equal(["door"], clicks);
        Loop.RunFor(.5f);
        Tap(150, 150);
        Assert.Equal(["door", "behind"], clicks);
    }

    [Fact]
    public void A_touch_that_moves_in_its_first_frame_begins_there()
    {
        Input.PressAt(1, new(100, 100));
        Input.MoveTo(1, new(120, 100));
        Loop.Step(1 / 60f);
        Assert.Equal((TouchPhase.Began, new Vector2(120, 100)), (Input.Touches.Single().Phase, Input.Touches.Single().Position));
        Input.ReleaseAt(1, new(120, 100));
    }

    [Theory]
    [InlineData(.1f, true)]
    [InlineData(.25f, true)]
    [InlineData(.4f, false)]
    public void A_tap_on_a_button_that_has_just_appeared_is_hasty(float after, bool isHasty)
    {
        var clicks = new List<bool>();
        Make<Button>("door", 100, 100, 100, 100).Clicked.Subscribe(_ =>
            Make<Button>("behind", 300, 100, 100, 100).Clicked.Subscribe(_ => clicks.Add(Input.IsHasty)));
        Tap(150, 150);
        Loop.RunFor(after);
        Tap(350, 150);
        Assert.Equal([isHasty], clicks);
    }

    /// <summary>The player taps every 0.6 s, and the cover over the button disappears between two taps. The tap before that may slip.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(20)]
    public void Repeated_taps_are_hasty_for_a_while_on_a_button_that_was_covered(float slip)
    {
        var clicks = new List<bool>();
        Make<Button>("key", 100, 100, 100, 100).Clicked.Subscribe(_ => clicks.Add(Input.IsHasty));
        var cover = Make<Pointer>("cover", 0, 0, 640, 600);
        cover.Drag.Subscribe();
        for (var tap = 0; tap < 5; tap++)
        {
            Loop.RunFor(.3f);
            if (tap == 2) cover.Node.Active = false;
            Loop.RunFor(.3f);
            Drag(new(150, 150), new(tap == 1 ? 150 + slip : 150, 150), 1);
        }
        Assert.Equal([true, true, false], clicks);
    }

    [Fact]
    public void Quick_taps_on_the_same_button_all_count_and_are_not_hasty()
    {
        var clicks = new List<bool>();
        var more = Make<Button>("more", 100, 100, 100, 100);
        more.Clicked.Subscribe(_ => clicks.Add(Input.IsHasty));
        Make<Image>("sign", 0, 0, 100, 100, more.Node);
        Loop.RunFor(.5f);
        for (var tap = 0; tap < 4; tap++) Tap(150, 150);
        Assert.Equal([false, false, false, false], clicks);
    }

    [Fact]
    public void Two_fingers_at_once_click_only_one_button()
    {
        Input.MultiTouch = true;
        var clicks = new List<string>();
        foreach (var (name, x) in new[] { ("left", 100), ("right", 300) }) Make<Button>(name, x, 100, 100, 100).Clicked.Subscribe(_ => clicks.Add(name));
        foreach (var isDown in new[] { true, false })
        {
            foreach (var (finger, x) in new[] { (0, 150), (1, 350) })
                if (isDown) Input.PressAt(finger, new(x, 150));
                else Input.ReleaseAt(finger, new(x, 150));
            Loop.Step(.1f);
        }
        Tap(350, 150);
        Assert.Equal(["left", "right"], clicks);
    }

    /// <summary>The player can leave the window with a key while holding the mouse button, whose release is then never reported.</summary>
    [Fact]
    public void Leaving_the_window_releases_everything_that_is_held_without_a_click()
    {
        var heard = new List<string>();
        var pointer = Make<Pointer>("piece", 100, 100, 100, 100);
        pointer.Click.Subscribe(_ => heard.Add("click"));
        pointer.Drag.Subscribe(_ => heard.Add("drag"));
        pointer.EndDrag.Subscribe(e => heard.Add(e.IsCancelled ? "taken away" : "let go"));
        foreach (var way in new[] { 0, 30 })
        {
            Input.PressAt(0, new(150, 150));
            Input.PressKey(Key.Escape);
            Loop.Step(.1f);
            Input.MoveTo(0, new(150 + way, 150));
            Loop.Step(.1f);
            App.Pause();
            App.Resume();
            Loop.Step(.1f);
            Assert.Equal((false, false), (Input.IsDown, Input.Key(Key.Escape)));
            Input.ReleaseAt(0, new(150, 150));
            Loop.Step(.1f);
        }
        Tap(150, 150);
        Assert.Equal(["drag", "taken away", "click"], heard);
    }

    [Fact]
    public void Many_moves_in_a_frame_are_one_drag()
    {
        var drags = new List<Vector2>();
        Make<Pointer>("pad", 0, 0, 640, 600).Drag.Subscribe(e => drags.Add(e.Delta));
        Input.PressAt(0, new(100, 100));
        for (var i = 1; i <= 48; i++)
        {
            Input.MoveTo(0, new(100, 100 + i));
            if (i % 16 == 0) Loop.Step(1 / 60f);
        }
        Assert.Equal([new(0, 16), new(0, 16), new(0, 16)], drags);
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(6, true)]
    public void A_switch_that_bounces_at_the_end_of_a_drag_clicks_nothing(int framesLater, bool isClick)
    {
        var clicks = 0;
        var area = Make<ScrollArea>("area", 0, 0, 640, 600);
        area.Content.Size = new(640, 600);
        area.Movement = Movement.Clamped;
        Make<Button>("row", 0, 0, 640, 600, area.Content.Node).Clicked.Subscribe(_ => clicks++);
        Drag(new(300, 100), new(300, 300));
        for (var frame = 1; frame < framesLater; frame++) Loop.Step(1 / 60f);
        Tap(300, 300);
        Assert.Equal(isClick ? 1 : 0, clicks);
    }

    [Fact]
    public void The_wheel_does_not_move_a_slider()
    {
        var slider = Make<Slider>("slider", 0, 0, 300, 50);
        slider.Value = .9f;
        Input.MultiTouch = true;
        Input.TurnWheel(new(100, 25), 3);
        Loop.Step(1 / 60f);
        Assert.Equal((.9f, 2), (slider.Value, Input.Touches.Count));
    }
}
