/*
 * Checks how a scroll area turns dragging, rolling and wheel turns into an offset, and how it
 * shares a press with a button inside its content. The tests send input, step the Loop by hand and
 * read Offset. The range is the content's size minus the area's, so content 3000 high in an area
 * of 600 scrolls by 2400. Dragging towards greater y raises Offset.Y.
 */
namespace Engine.Tests;

public sealed class ScrollAreaTests : ControlTest
{
    [Fact]
    public void A_drag_over_a_button_scrolls_the_list_below_it_and_goes_on_with_its_speed()
    {
        var clicks = 0;
        var area = Make<ScrollArea>("area", 0, 0, 640, 600);
        area.Content.Size = new(640, 3000);
        var row = Make<Button>("row", 0, 0, 640, 3000, area.Content.Node);
        row.Clicked.Subscribe(_ => clicks++);
        // The row is released when the drag begins, so that no long press opens anything.
        List<bool> held = [];
        row.Pressed.Subscribe(held.Add);
        Drag(new(300, 100), new(300, 300));
        Assert.Equal([true, false], held);
        var released = area.Offset.Y;
        // The pointer moved 200. The range leaves room for the distance that passes before a drag
        // begins and for the rolling in the release frame.
        Assert.InRange(released, 150, 260);
        Loop.RunFor(2);
        Assert.True(area.Offset.Y > released + 50);
        area.Position = 0;
        // Position counts from the opposite end to Offset here, so 0 is the far end, 3000 - 600 =
        // 2400. The next drag pulls beyond it and the list must return.
        Assert.Equal(2400, area.Offset.Y);
        Drag(new(300, 100), new(300, 300));
        Loop.RunFor(2);
        Assert.Equal(2400, area.Offset.Y, 1f);
        Assert.Equal(0, clicks);
    }

    [Theory]
    [InlineData(.1f, false)]
    [InlineData(.7f, false)]
    [InlineData(1.6f, true)]
    public void A_tap_stops_a_rolling_list_and_clicks_only_what_the_player_can_aim_at(float after, bool isClick)
    {
        var clicks = 0;
        var area = Make<ScrollArea>("area", 0, 0, 640, 600);
        // The range of 4400 is long enough that the list does not meet its end while it rolls,
        // which would change the offset for another reason.
        area.Content.Size = new(640, 5000);
        Make<Button>("row", 0, 0, 640, 5000, area.Content.Node).Clicked.Subscribe(_ => clicks++);
        Drag(new(300, 100), new(300, 300));
        Loop.RunFor(after);
        Input.PressAt(0, new(300, 300));
        Loop.Step(1 / 60f);
        // The offset is read after the press frame and must be the same two seconds later, so the
        // press itself has to stop the rolling. At .1 and .7 seconds the press only stops the
        // list; at 1.6 it also clicks.
        var touched = area.Offset.Y;
        Input.ReleaseAt(0, new(300, 300));
        Loop.RunFor(2);
        Assert.Equal((touched, isClick ? 1 : 0), (area.Offset.Y, clicks));
        // The list now rests, so this tap clicks in each case, and a press that only stopped the
        // list leaves nothing behind that blocks the next one.
        Tap(300, 300);
        Assert.Equal(isClick ? 2 : 1, clicks);
    }

    [Theory]
    [InlineData(20, true)]
    [InlineData(30, false)]
    public void A_click_on_a_row_may_slip_a_little_without_dragging_the_list(float slip, bool isClick)
    {
        var clicks = 0;
        var area = Make<ScrollArea>("area", 0, 0, 640, 600);
        area.Content.Size = new(640, 3000);
        Make<Button>("row", 0, 0, 640, 3000, area.Content.Node).Clicked.Subscribe(_ => clicks++);
        // The limit for a drag lies between the two cases: a slip of 20 clicks and leaves the
        // offset at 0, while 30 moves the list and cancels the click.
        Drag(new(300, 100), new(300, 100 + slip));
        Assert.Equal((isClick ? 1 : 0, isClick), (clicks, area.Offset.Y == 0));
        // After a short drag, the list goes on at the speed of the pointer.
        Loop.RunFor(2);
        Assert.InRange(area.Offset.Y, 0, 200);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_list_springs_back_even_if_the_row_is_removed_or_the_list_disabled_during_the_drag(bool rowGoes)
    {
        var area = Make<ScrollArea>("area", 0, 0, 640, 600);
        area.Content.Size = new(640, 3000);
        var row = Make<Button>("row", 0, 0, 640, 3000, area.Content.Node);
        Input.PressAt(0, new(300, 500));
        Loop.Step(1 / 60f);
        Input.MoveTo(0, new(300, 200));
        Loop.Step(1 / 60f);
        // The finger pulled 300 the wrong way from the start, so the offset is now below its
        // lowest resting place, 0.
        Assert.True(area.Offset.Y < -50);
        if (rowGoes) row.Node.Destroy();
        else area.Enabled = false;
        // The release comes when the pressed row is gone or the area is disabled. The drag must
        // end all the same, or the list would stay out of its range.
        Input.ReleaseAt(0, new(300, 200));
        Loop.Step(1 / 60f);
        // A disabled area has to be enabled before it can spring back; in the other case it is
        // enabled already.
        area.Enabled = true;
        Loop.RunFor(2);
        Assert.Equal(0, area.Offset.Y);
    }

    [Theory]
    [InlineData(1, 0, 560)]
    [InlineData(16, 0, 560)]
    [InlineData(1, 30, 0)]
    public void A_list_goes_on_at_the_last_speed_of_the_finger_however_often_the_mouse_reports(int reportsInAFrame, int restingFrames, float goesOn)
    {
        var area = Make<ScrollArea>("area", 0, 0, 640, 600);
        area.Content.Size = new(640, 5000);
        Input.PressAt(0, new(300, 100));
        for (var i = 1; i <= 10 * reportsInAFrame; i++)
        {
            // The finger moves 20 in each frame, or 1200 a second, in both cases. With 16 reports,
            // each is a step of 1.25, and a speed taken from the last report alone would be far
            // too low.
            Input.MoveTo(0, new(300, 100 + 20f * i / reportsInAFrame));
            if (i % reportsInAFrame == 0) Loop.Step(1 / 60f);
        }
        // Half a second of rest before the release must use up the speed, so the list then stays
        // where it is.
        for (var i = 0; i < restingFrames; i++) Loop.Step(1 / 60f);
        Input.ReleaseAt(0, new(300, 300));
        Loop.Step(1 / 60f);
        var released = area.Offset.Y;
        Loop.RunFor(2);
        Assert.Equal(goesOn, area.Offset.Y - released, 20f);
    }

    [Theory]
    [InlineData(true, -1, 0, 90)]
    [InlineData(true, 0, 1, 0)]
    [InlineData(false, -1, 0, 90)]
    [InlineData(false, 0, 1, 90)]
    public void A_list_follows_the_wheel_and_a_row_also_sideways_scrolling(bool isVertical, float up, float right, float moved)
    {
        var area = Make<ScrollArea>("area", 0, 0, 200, 200);
        area.Content.Size = new(500, 500);
        area.Vertical = isVertical;
        area.Horizontal = !isVertical;
        Input.TurnWheel(new(100, 100), up, right);
        Loop.Step(1 / 60f);
        // One notch moves the list by 90, but gradually: after the first frame it has gone between
        // 18 and 45. The length is used because the axis depends on the case.
        Assert.InRange(area.Offset.Length(), moved * .2f, moved * .5f);
        Loop.RunFor(.5f);
        Assert.Equal(isVertical ? new(0, moved) : new(moved, 0), area.Offset);
    }

    [Theory]
    [InlineData(50)]
    [InlineData(60)]
    [InlineData(99)]
    public void A_list_that_is_thrown_against_its_end_brakes_softly_and_comes_back(int framesPerSecond)
    {
        var area = Make<ScrollArea>("area", 0, 0, 640, 600);
        area.Content.Size = new(640, 1200);
        Input.PressAt(0, new(300, 100));
        List<float> places = [];
        for (var frame = 0; frame < framesPerSecond * 2; frame++)
        {
            var seconds = (float)frame / framesPerSecond;
            // The finger moves at 2000 a second for .2 seconds, at most 400, so it lets go before
            // the end at 600 and the throw alone carries the list past it. Later frames repeat the
            // release, with no new press.
            if (seconds < .2f) Input.MoveTo(0, new(300, 100 + 2000 * seconds));
            else Input.ReleaseAt(0, Input.Position);
            Loop.Step(1f / framesPerSecond);
            places.Add(area.Offset.Y);
        }
        var speeds = places.Zip(places.Skip(1), (from, to) => (to - from) * framesPerSecond).ToArray();
        // Braking is the loss of speed from one frame to the next. The first quarter of a second
        // is skipped because it holds the drag and the release. A list that stopped dead at its
        // end would lose nearly all its speed in one frame and fail the limit of .6.
        var braking = speeds.Zip(speeds.Skip(1), (before, after) => before - after).Skip(framesPerSecond / 4).Max();
        Assert.InRange(places.Max(), 605, 660);
        Assert.InRange(braking, 0, speeds.Max() * .6f);
        Assert.Equal(600, places[^1]);
    }

    [Fact]
    public void Content_that_has_its_own_size_keeps_it()
    {
        var area = Make<ScrollArea>("area", 0, 0, 200, 200);
        area.Content = Make<Button>("content", 0, 0, 300, 500, area.Node).Box;
        // The range is 300 - 200 and 500 - 200, so assigning Content must not resize the box to
        // the area.
        Assert.Equal(new(100, 300), area.Range);
    }
}
