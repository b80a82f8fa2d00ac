/*
 * Checks buttons, lists, toggles and text fields through the whole way that input takes. The
 * constructor builds a canvas with a camera, Make puts a control on it, and the test then feeds
 * Input with presses, moves, wheel turns and keys. Pointer input is followed by steps of Loop,
 * while typed letters and keys reach the focused field at once. What comes out is read from
 * events, which the tests collect in lists to check their order too, and from the state of the
 * control.
 */
namespace Engine.Tests;

/// <summary>Everything is done as the player does it: presses and moves at places of the screen.</summary>
public sealed class ControlTests : TemplateTest
{
    readonly Canvas _canvas;

    public ControlTests()
    {
        var camera = Node.Create("eye").Add<Camera>();
        _canvas = Node.Create("canvas").Add<Canvas>();
        _canvas.Camera = camera;
    }

    /// <summary>
    /// Anchors and pivot are all zero, so x and y are the distance of the control's corner from the
    /// same corner of its parent. Without a parent it goes onto the canvas, in front of what was
    /// made before. The box is finished before the component is added, so that the component finds
    /// its place and size.
    /// </summary>
    T Make<T>(string name, float x, float y, float width, float height, Node? parent = null) where T : Component, new()
    {
        var node = Node.Create(name, parent ?? _canvas.Node);
        var box = node.MakeBox();
        (box.AnchorMin, box.AnchorMax, box.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        (box.Size, box.Anchored) = (new(width, height), new(x, y));
        return node.Add<T>();
    }

    /// <summary>
    /// Press, each move and release get a frame of their own, as with a real finger. With 0 frames
    /// nothing moves in between, which makes it a tap of two frames.
    /// </summary>
    static void Drag(Vector2 from, Vector2 to, int frames = 5)
    {
        Input.PressAt(0, from);
        Loop.Step(1 / 60f);
        for (var i = 1; i <= frames; i++)
        {
            Input.MoveTo(0, Vector2.Lerp(from, to, i / (float)frames));
            Loop.Step(1 / 60f);
        }
        Input.ReleaseAt(0, to);
        Loop.Step(1 / 60f);
    }

    static void Tap(float x, float y) => Drag(new(x, y), new(x, y), 0);

    [Fact]
    public void The_topmost_button_gets_the_tap_even_when_it_is_disabled()
    {
        var clicks = new List<string>();
        // The two overlap from 200 to 300, so 150 hits only the lower one and 250 hits both.
        var below = Make<Button>("below", 100, 100, 200, 100);
        var above = Make<Button>("above", 200, 100, 200, 100);
        below.Clicked.Subscribe(_ => clicks.Add("below"));
        above.Clicked.Subscribe(_ => clicks.Add("above"));
        Tap(150, 150);
        Tap(250, 150);
        // A disabled button still keeps the tap from the one below, so this tap adds nothing to
        // the list. Only an inactive node lets it through.
        above.Enabled = false;
        Tap(250, 150);
        above.Node.Active = false;
        Tap(250, 150);
        Assert.Equal(["below", "above", "below"], clicks);
    }

    [Fact]
    public void A_double_click_doesnt_hit_what_its_first_click_has_opened()
    {
        var clicks = new List<string>();
        Make<Button>("door", 100, 100, 200, 100).Clicked.Subscribe(_ =>
        {
            clicks.Add("door");
            // The new button covers the place of the first. The second tap comes a thirtieth of a
            // second later and must reach neither of them; after half a second the place works
            // again.
            Make<Button>("behind", 100, 100, 200, 100).Clicked.Subscribe(_ => clicks.Add("behind"));
        });
        Tap(150, 150);
        Tap(150, 150);
        Assert.Equal(["door"], clicks);
        Loop.RunFor(.5f);
        Tap(150, 150);
        Assert.Equal(["door", "behind"], clicks);
    }

    /// <summary>By a key, with the mouse still held. Nobody tells when it is let go.</summary>
    [Fact]
    public void When_the_window_goes_nothing_is_held_any_more_and_nothing_was_tapped()
    {
        var (heard, pointer) = (new List<string>(), Make<Pointer>("piece", 100, 100, 100, 100));
        pointer.Click.Subscribe(_ => heard.Add("click"));
        pointer.Drag.Subscribe(_ => heard.Add("drag"));
        pointer.EndDrag.Subscribe(e => heard.Add(e.IsCancelled ? "taken away" : "let go"));
        // With 0 the finger rests, and the pause must not turn the press into a click. With 30 a
        // drag has begun, and the pause has to end it as cancelled.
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
            // This release comes after the press was already taken away, so it must add neither a
            // click nor a second end of the drag.
            Input.ReleaseAt(0, new(150, 150));
            Loop.Step(.1f);
        }
        Tap(150, 150);
        Assert.Equal(["drag", "taken away", "click"], heard);
    }

    [Fact]
    public void A_release_elsewhere_a_used_long_press_and_a_deaf_group_make_no_click()
    {
        var clicks = 0;
        var button = Make<Button>("button", 100, 100, 100, 100);
        button.Clicked.Subscribe(_ => clicks++);
        // The press begins on the button but ends outside of it.
        Drag(new(150, 150), new(300, 300));
        Input.PressAt(0, new(150, 150));
        Loop.Step(.6f);
        // This has to come while the finger is still down, as it takes away the click that the
        // release would make.
        button.SuppressClick();
        Input.ReleaseAt(0, new(150, 150));
        Loop.Step(.1f);
        // The group sits on the canvas and so makes every control below it deaf.
        _canvas.Node.Add<CanvasGroup>().Interactable = false;
        Tap(150, 150);
        Assert.Equal(0, clicks);
        _canvas.Get<CanvasGroup>()!.Interactable = true;
        Tap(150, 150);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_drag_over_a_button_scrolls_the_list_below_it_and_goes_on_with_its_speed()
    {
        var clicks = 0;
        var area = Make<ScrollArea>("area", 0, 0, 640, 600);
        area.Content.Size = new(640, 3000);
        var row = Make<Button>("row", 0, 0, 640, 3000, area.Content.Node);
        row.Clicked.Subscribe(_ => clicks++);
        // The row isn't held down meanwhile, so that nothing opens that a long press would.
        List<bool> held = [];
        row.Pressed.Subscribe(held.Add);
        Drag(new(300, 100), new(300, 300));
        Assert.Equal([true, false], held);
        var released = area.Offset.Y;
        // The finger moved by 200. The range leaves room for what is lost before the drag is
        // recognised and for what the list glides in the last frame.
        Assert.InRange(released, 150, 260);
        Loop.RunFor(2);
        Assert.True(area.Offset.Y > released + 50);
        area.Position = 0;
        // Position 0 is the far end: 3000 of content less 600 in view leave an offset of 2400.
        Assert.Equal(2400, area.Offset.Y);
        Drag(new(300, 100), new(300, 300));
        Loop.RunFor(2);
        // The drag pulls the list beyond its end, and it has to spring back there.
        Assert.Equal(2400, area.Offset.Y, 1f);
        Assert.Equal(0, clicks);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_list_comes_back_though_the_row_under_the_finger_has_gone_or_the_list_was_off_when_it_was_let_go(bool rowGoes)
    {
        var area = Make<ScrollArea>("area", 0, 0, 640, 600);
        area.Content.Size = new(640, 3000);
        var row = Make<Button>("row", 0, 0, 640, 3000, area.Content.Node);
        Input.PressAt(0, new(300, 500));
        Loop.Step(1 / 60f);
        Input.MoveTo(0, new(300, 200));
        Loop.Step(1 / 60f);
        // The list is pulled beyond its start, so it has somewhere to come back from.
        Assert.True(area.Offset.Y < -50);
        // Either the button that received the press is destroyed or the list is off at the moment
        // of the release. In both cases the list must notice that nobody holds it any more.
        if (rowGoes) row.Node.Destroy();
        else area.Enabled = false;
        Input.ReleaseAt(0, new(300, 200));
        Loop.Step(1 / 60f);
        area.Enabled = true;
        Loop.RunFor(2);
        Assert.Equal(0, area.Offset.Y);
    }

    /// <summary>
    /// The finger moves 20 a frame for ten frames, whether in one report or in sixteen of 1.25, so
    /// the throw has to be equally long. After half a second of rest no speed is left and the list
    /// stays where it is.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 560)]
    [InlineData(16, 0, 560)]
    [InlineData(1, 30, 0)]
    public void A_list_is_thrown_as_fast_as_the_finger_was_at_last_however_often_the_mouse_reports(int reportsInAFrame, int restingFrames, float goesOn)
    {
        var area = Make<ScrollArea>("area", 0, 0, 640, 600);
        area.Content.Size = new(640, 5000);
        Input.PressAt(0, new(300, 100));
        for (var i = 1; i <= 10 * reportsInAFrame; i++)
        {
            Input.MoveTo(0, new(300, 100 + 20f * i / reportsInAFrame));
            // The frame ends only after its last report, so both cases take the same time.
            if (i % reportsInAFrame == 0) Loop.Step(1 / 60f);
        }
        for (var i = 0; i < restingFrames; i++) Loop.Step(1 / 60f);
        Input.ReleaseAt(0, new(300, 300));
        Loop.Step(1 / 60f);
        var released = area.Offset.Y;
        Loop.RunFor(2);
        Assert.Equal(goesOn, area.Offset.Y - released, 20f);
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
        // Each drag carries the sum of its sixteen moves. The first has its full 16 too, so
        // nothing is lost at the start.
        Assert.Equal([new(0, 16), new(0, 16), new(0, 16)], drags);
    }

    /// <summary>
    /// A vertical list ignores the movement aside. A horizontal one follows both, so that a plain
    /// wheel can move it as well.
    /// </summary>
    [Theory]
    [InlineData(true, -1, 0, 90)]
    [InlineData(true, 0, 1, 0)]
    [InlineData(false, -1, 0, 90)]
    [InlineData(false, 0, 1, 90)]
    public void The_wheel_moves_a_list_along_and_two_fingers_aside_a_row(bool isVertical, float up, float right, float moved)
    {
        var area = Make<ScrollArea>("area", 0, 0, 200, 200);
        area.Content.Size = new(500, 500);
        (area.Vertical, area.Horizontal) = (isVertical, !isVertical);
        Input.TurnWheel(new(100, 100), up, right);
        Loop.Step(1 / 60f);
        Assert.Equal(isVertical ? new(0, moved) : new(moved, 0), area.Offset);
    }

    [Fact]
    public void Whoever_turns_the_wheel_over_sliders_moves_none()
    {
        var slider = Make<Slider>("slider", 0, 0, 300, 50);
        (slider.Value, Input.MultiTouch) = (.9f, true);
        Input.TurnWheel(new(100, 25), 3);
        Loop.Step(1 / 60f);
        // While several touches are allowed, the wheel appears as two of them. Neither may take
        // hold of the slider that lies under it.
        Assert.Equal((.9f, 2), (slider.Value, Input.Touches.Count));
    }

    [Fact]
    public void Content_of_a_size_of_its_own_keeps_it()
    {
        var area = Make<ScrollArea>("area", 0, 0, 200, 200);
        area.Content = Make<Button>("content", 0, 0, 300, 500, area.Node).Box;
        // The range is what doesn't fit into view: 300 - 200 = 100 across and 500 - 200 = 300
        // along.
        Assert.Equal(new(100, 300), area.Range);
    }

    [Fact]
    public void One_toggle_of_a_group_is_on_and_the_others_report_first()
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
        // Tapping the toggle that is already on neither turns it off nor reports anything.
        Tap(50, 50);
        Tap(150, 50);
        // Only the toggle itself is silent. The other one still reports that it went off.
        toggles[0].SetSilently(true);
        Assert.Equal(["t0 True", "t0 False", "t1 True", "t1 False"], said);
        Assert.Equal(toggles[0], group.Current);
    }

    [Fact]
    public void A_text_field_takes_what_it_may_and_ends_with_a_tap_elsewhere()
    {
        var field = Make<TextField>("name", 0, 0, 200, 50);
        (field.MaxLength, field.Accept) = (4, letter => letter != '!');
        var ended = new List<string>();
        field.Ended.Subscribe(ended.Add);
        Tap(100, 25);
        // The exclamation mark is refused and the fifth letter finds no room, which leaves "Pipp".
        // Backspace then makes it "Pip".
        Input.Type("P!ippo");
        Input.PressKey(Key.Backspace);
        Loop.Step(.1f);
        Tap(400, 500);
        // The tap elsewhere has ended the typing, so this letter goes nowhere.
        Input.Type("x");
        Loop.Step(.1f);
        Assert.Equal(["Pip"], ended);
        Assert.Equal("Pip", field.Text);
    }

    [Fact]
    public void Letters_of_two_characters_are_never_cut_in_half()
    {
        var field = Make<TextField>("name", 0, 0, 200, 50);
        field.Focus();
        Input.Type("😀");
        // One press of Left or Right has to pass both characters of the emoji, or the next letter
        // would land between its halves.
        Input.PressKey(Key.Left);
        Input.Type("a");
        Input.PressKey(Key.Right);
        Input.Type("b");
        // Four characters are in use and only one is free, so the emoji is refused as a whole.
        field.MaxLength = 5;
        Input.Type("😀");
        Assert.Equal("a😀b", field.Text);
        field.MaxLength = 2;
        // Cutting after two characters would leave half of the emoji, so all of it goes.
        field.Text = "a😀";
        Assert.Equal("a", field.Text);
    }

    [Fact]
    public void Tab_leads_to_the_next_field_that_takes_letters_and_round_again()
    {
        TextField[] fields = [.. Enumerable.Range(0, 4).Select(i => Make<TextField>($"{i}", 0, 60 * i, 200, 50))];
        // The third field is passed over in both directions.
        fields[2].Interactable = false;
        fields[0].Focus();
        var way = new List<int>();
        foreach (var back in new[] { false, false, false, true, true })
        {
            if (back) Input.PressKey(Key.Shift);
            Input.PressKey(Key.Tab);
            way.Add(Array.IndexOf(fields, TextField.Focused));
        }
        Assert.Equal([1, 3, 0, 3, 1], way);
    }

    [Fact]
    public void What_an_input_method_was_composing_stays_when_typing_ends_and_is_not_delivered_twice()
    {
        var (first, second) = (Make<TextField>("name", 0, 0, 200, 50), Make<TextField>("other", 0, 100, 200, 50));
        first.Focus();
        Input.Type("김민");
        first.Compose("수");
        // Both keys belong to the input method while it composes, so nothing is deleted and the
        // field keeps its focus.
        Input.PressKey(Key.Backspace);
        Input.PressKey(Key.Enter);
        Assert.True(first.IsFocused);
        second.Focus();
        // The change of focus has already put this syllable into the first field. The input method
        // delivers it once more, and the second field must drop it but take the next one.
        Input.Type("수");
        Input.Type("이");
        Assert.Equal(("김민수", "이"), (first.Text, second.Text));
        first.Focus();
        Input.Type("!");
        // Escape leaves the field and brings back the text from before the typing.
        Input.PressKey(Key.Escape);
        Assert.Equal((false, "김민수"), (first.IsFocused, first.Text));
    }

    [Fact]
    public void The_first_click_selects_all_and_the_next_moves_the_caret()
    {
        var field = Make<TextField>("name", 0, 0, 200, 50);
        var words = Make<Text>("words", 0, 0, 200, 50, field.Node);
        words.Align = Align.Left;
        field.Accept = letter => letter != '!';
        field.Text = "Pip";
        Tap(100, 25);
        // A refused letter must not delete the selected text either.
        Input.Type("!");
        Assert.Equal((true, "Pip"), (field.IsAllSelected, words.Value));
        Input.Type("Oskar");
        Assert.Equal("Oskar", field.Text);

        Tap(1, 25);
        Assert.Equal(0, field.Caret);
        // The text is aligned to the left and ends well before 190, so the caret goes behind its
        // last letter.
        Tap(190, 25);
        Assert.Equal(5, field.Caret);
        var (low, high, caret) = field.Spot!.Value;
        Assert.True(low.X < caret.X && caret.X < high.X);
        field.SelectAll();
        Input.PressKey(Key.Backspace);
        Assert.Equal("", field.Text);
    }

    /// <summary>
    /// The template's element Parcel names this class.
    /// </summary>
    sealed class Parcel : Cell;

    sealed class Rows(int count, Template template) : IListSource
    {
        public int Count => count;
        /// <summary>
        /// Every third row is lower, so a list can't work out its places from a single height.
        /// </summary>
        public float SizeOf(int index) => index % 3 == 0 ? 60 : 100;
        public Cell CellFor(RecyclingList list, int index, int cellIndex) => list.Take(template);
    }

    [Fact]
    public void A_list_that_gets_room_for_all_before_its_first_frame_shows_all()
    {
        var list = Make<RecyclingList>("list", 0, 0, 640, 100);
        File("Prefab/Parcel", "<Parcel size=\"600 100\"/>");
        list.Source = new Rows(4, Assets.Load<Template>("Prefab/Parcel")!);
        list.Reload(1);
        // The rows take 60 + 100 + 100 + 60 = 320. They don't fit into the 100 that the list has
        // when it is reloaded, but do fit into 600.
        list.Box.Height = 600;
        Loop.RunFor(1);
        Assert.Equal([0, 1, 2, 3], list.VisibleCells.Select(c => c.Index));
    }

    [Fact]
    public void A_long_list_keeps_only_the_cells_in_view_and_uses_them_again()
    {
        var list = Make<RecyclingList>("list", 0, 0, 640, 500);
        File("Prefab/Parcel", "<Parcel size=\"600 100\"/>");
        var rows = new Rows(1000, Assets.Load<Template>("Prefab/Parcel")!);
        (list.Source, list.Spacing) = (rows, 10);
        list.Reload();
        // With the spacing of 10 the rows begin at 0, 70, 180, 290, 360 and 470. The next would
        // begin at 580, below the view of 500.
        Assert.Equal([0, 1, 2, 3, 4, 5], list.VisibleCells.Select(c => c.Index));
        var cells = new HashSet<Cell>(list.VisibleCells);
        // A step of 130 is longer than any row with its spacing, so rows leave and enter all the
        // time.
        for (var place = 0f; place < 20_000; place += 130)
        {
            list.Position = place;
            cells.UnionWith(list.VisibleCells);
        }
        // Cells that leave have to serve again: over 150 places need eight of them at most.
        Assert.InRange(cells.Count, 6, 8);
        list.JumpTo(500);
        Assert.Contains(list.VisibleCells, c => c.Index == 500);
        // 1 is the far end, where the last row shows and the position equals the whole way that
        // can be scrolled.
        list.Reload(at: 1);
        Assert.Equal(999, list.VisibleCells[^1].Index);
        Assert.Equal(list.ScrollSize, list.Position, .01f);
    }
}
