namespace Engine.Tests;

public sealed class LayoutTests : EngineTest
{
    static Box Make(string name, Node? parent, float width, float height)
    {
        var box = Node.Create(name, parent).MakeBox();
        box.Size = new(width, height);
        return box;
    }

    [Fact]
    public void A_column_grows_with_its_rows_and_skips_those_that_are_off()
    {
        var panel = Make("panel", null, 200, 0);
        panel.FitHeight = true;
        var column = panel.Node.Add<Column>();
        column.Padding = new(10);
        column.Spacing = 5;
        var rows = Enumerable.Range(0, 3).Select(i => Make($"row{i}", panel.Node, 100, 30)).ToArray();
        Assert.Equal(120, panel.Height);
        rows[1].Node.Active = false;
        Assert.Equal(85, panel.Height);
        Assert.Equal(new(0, 17.5f, 0), rows[0].Place.LocalPosition);
        Assert.Equal(new(0, -17.5f, 0), rows[2].Place.LocalPosition);
        rows[2].Height = 50;
        Assert.Equal(105, panel.Height);
    }

    [Fact]
    public void A_box_that_fits_its_content_follows_it_without_a_layout_too()
    {
        var panel = Make("panel", null, 200, 0);
        var inner = Make("inner", panel.Node, 100, 50);
        panel.FitHeight = true;
        Assert.Equal(50, panel.Height);
        Loop.Step(.1f);
        inner.Height = 70;
        Assert.Equal(70, panel.Height);
        Loop.Step(.1f);
        Make("core", inner.Node, 10, 30);
        inner.FitHeight = true;
        Assert.Equal(30, panel.Height);
    }

    [Fact]
    public void A_row_gives_the_remaining_width_to_boxes_that_fill()
    {
        var bar = Make("bar", null, 300, 40);
        bar.Node.Add<Row>().Spacing = 10;
        Make("fixed", bar.Node, 80, 40);
        var filling = Make("filling", bar.Node, 0, 20);
        filling.AnchorMin = new(0, .5f);
        filling.AnchorMax = new(1, .5f);
        Assert.Equal(new(210, 20), filling.Size);
        Assert.Equal(new(45, 0, 0), filling.Place.LocalPosition);
        bar.Width = 200;
        Assert.Equal(110, filling.Width);
    }

    [Fact]
    public void Stretched_boxes_follow_their_parent_and_report_their_new_size_once_a_frame()
    {
        var parent = Make("parent", null, 100, 100);
        var child = Make("child", parent.Node, 0, 0);
        child.AnchorMin = Vector2.Zero;
        child.AnchorMax = Vector2.One;
        child.Delta = new(-20, -10);
        var told = new List<Vector2>();
        child.Resized.Subscribe(told.Add);
        parent.Size = new(150, 150);
        parent.Size = new(200, 100);
        Loop.Step(.1f);
        Assert.Equal([new(180, 90)], told);
        Assert.Equal(new(-90, -45, 0), child.Corners()[0]);
    }

    [Fact]
    public void A_box_that_is_moved_before_its_layout_is_laid_out_in_its_new_parent()
    {
        var here = Make("here", null, 300, 300);
        var there = Make("there", null, 300, 300);
        Loop.Step(.1f);
        var row = Make("row", here.Node, 200, 100);
        row.Node.Add<Row>().Align = Align.Left;
        var cell = Make("cell", row.Node, 20, 20);
        row.Node.MoveTo(there.Node);
        Loop.Step(.1f);
        Assert.Equal(-90, cell.Anchored.X);
    }

    [Fact]
    public void A_canvas_fills_its_cameras_view_and_follows_it()
    {
        var camera = Node.Create("eye").Add<Camera>();
        var canvas = Node.Create("canvas").Add<Canvas>();
        canvas.Camera = camera;
        var child = Make("corner", canvas.Node, 10, 10);
        child.AnchorMin = child.AnchorMax = Vector2.One;
        Assert.Equal(new(640, 1136), canvas.Box.Size);
        Assert.Equal(new Vector2(640, 1136), camera.ToScreen(child.Place.Position), (a, b) => Vector2.Distance(a, b) < .01f);
        camera.Place.Position = new(3, 4, 0);
        camera.Size = 10;
        Assert.Equal(new Vector2(640, 1136), camera.ToScreen(child.Place.Position), (a, b) => Vector2.Distance(a, b) < .01f);
        Assert.True(child.Contains(new(638, 1134), camera));
        Assert.False(child.Contains(new(630, 1134), camera));
    }
}
