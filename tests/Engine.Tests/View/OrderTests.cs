/*
 * Checks the drawing order of pictures, groups, cameras and canvases, and the order in which taps
 * find them. Scenes are built with Eye for cameras, Interface for canvases and Put for pictures,
 * and are then altered between assertions, so the statements of a test can't be reordered. Drawing
 * is judged by colours at points of a view of 640 by 1136 pixels, with the middle at (320, 568)
 * and 100 pixels to a unit. Hits steps the loop once and returns node names, which equal the
 * colours.
 */
namespace Engine.Tests.View;

public sealed class OrderTests : PictureTest
{
    /// <summary>
    /// xUnit creates the class anew for each test, so a layer list changed elsewhere is replaced
    /// here. Later names in Sorting are drawn over earlier ones.
    /// </summary>
    public OrderTests()
    {
        Layers.Name(5, "Above");
        Layers.Sorting = ["Default", "Chara"];
    }

    [Fact]
    public void Pictures_are_sorted_by_layer_then_order_then_depth_then_position_in_the_tree()
    {
        Eye();
        var red = Put(Red, 0, 0);
        // Equal in layer, order and depth, green wins because it was added last.
        var green = Put(Green, 0, 0);
        Assert.Equal(Green, At(320, 568));
        red.Place.LocalPosition = new(0, 0, -1);
        Assert.Equal(Red, At(320, 568));
        green.Order = 1;
        Assert.Equal(Green, At(320, 568));
        red.SortLayer = "Chara";
        Assert.Equal(Red, At(320, 568));
    }

    [Fact]
    public void A_camera_can_set_the_axis_by_which_pictures_are_sorted()
    {
        var eye = Eye();
        Put(Red, 0, -.1f);
        var green = Put(Green, 0, .1f);
        Assert.Equal(Green, At(320, 568));
        // Without an axis, green lies in front as the later one. Along y, the lower picture comes
        // first.
        eye.SortAxis = Vector3.UnitY;
        Assert.Equal(Red, At(320, 568));
        green.Place.LocalPosition = new(0, -.2f, 0);
        Assert.Equal(Green, At(320, 568));
    }

    [Fact]
    public void A_sort_group_counts_as_one_item_and_sorts_its_own_pictures()
    {
        Eye();
        var group = Node.Create("group").Add<SortGroup>();
        var high = Put(Red, 0, 0, parent: group.Node);
        high.Order = 9;
        // Green spans x from 320 to 420. It is covered by red at 360 and competes with blue at
        // 400, so the two points test the inner and the outer order.
        Put(Green, .5f, 0, parent: group.Node);
        var beside = Put(Blue, 1, 0);
        beside.Order = 1;
        // Green lies below red within the group, and all of it below blue.
        Assert.Equal([Red, Blue], See((360, 568), (400, 568)));
        group.Order = 2;
        Assert.Equal([Red, Green], See((360, 568), (400, 568)));
    }

    [Fact]
    public void Cameras_draw_their_layers_in_order_of_depth()
    {
        // Depth 2 is drawn after depth 1 although this camera is added first.
        Eye("upper", 2, "Above");
        Eye("lower", 1, "Default").Clear = Hex(Blue);
        var red = Put(Red, 0, 0);
        Put(Green, 0, 0);
        Assert.Equal([Green, Blue], See((320, 568), (100, 100)));
        red.Node.SetLayer("Above");
        Assert.Equal(Red, At(320, 568));
        red.Node.SetLayer("Default");
        Assert.Equal(Green, At(320, 568));
    }

    [Fact]
    public void A_canvas_is_drawn_by_its_camera_except_for_layers_that_only_another_one_sees()
    {
        var below = Eye("below", 1, "Default");
        var above = Eye("above", 2, "Default", "Above");
        var lower = Interface(below, "lower");
        var upper = Interface(above, "upper");
        var red = Put(Red, lower.Node, 0, 0, 100, 100);
        Put(Green, upper.Node, 0, 0, 100, 100);
        Assert.Equal(Green, At(50, 50));
        red.Node.SetLayer("Above");
        // Disabling the canvas and deactivating its node removes green, which would otherwise hide
        // whether red is drawn.
        upper.Enabled = false;
        upper.Node.Active = false;
        Assert.Equal(Red, At(50, 50));
    }

    [Fact]
    public void Taps_hit_what_lies_in_front_even_if_it_is_transparent()
    {
        var upper = Eye("upper", 2, "Above");
        var lower = Eye("lower", 1, "Default");
        var red = Put(Red, Interface(lower, "a").Node, 0, 0, 200, 200);
        var green = Put(Green, red.Node, 0, 0, 100, 100);
        var canvas = Interface(upper, "b");
        canvas.Node.SetLayer("Above");
        var blue = Put(Blue, canvas.Node, 50, 0, 100, 100);
        blue.Node.SetLayer("Above");
        Assert.Equal([Green, Red], Hits(20, 20));
        Assert.Equal([Blue, Green, Red], Hits(75, 20));
        Assert.Equal([Red], Hits(180, 180));

        var group = blue.Node.Add<CanvasGroup>();
        // An invisible group still catches taps; only Blocks = false lets them through to what
        // lies below.
        group.Alpha = 0;
        Assert.Equal([Blue, Green, Red], Hits(75, 20));
        group.Blocks = false;
        Assert.Equal([Green, Red], Hits(75, 20));
        group.Enabled = false;
        blue.TakesTaps = false;
        green.HitByOutline = true;
        Assert.Equal([Green, Red], Hits(20, 20));
        Assert.Equal([Red], Hits(75, 20));

        // A button that has faded out can't be pressed by mistake.
        blue.Node.Add<Button>();
        Assert.Equal([Blue, Red], Hits(75, 20));
        group.Enabled = true;
        group.Blocks = true;
        Assert.Equal([Red], Hits(75, 20));
    }

    [Fact]
    public void Taps_in_the_world_hit_the_nearest_box_and_nothing_that_is_clipped_away()
    {
        var eye = Eye();
        var far = Put(Red, 0, 0, 5).Node;
        var near = Put(Green, 0, 0).Node;
        // Moves the near node ahead of the far one in the tree, where it would lose if depth
        // didn't count.
        near.Index = 0;
        foreach (var node in (Node[])[far, near]) node.Add<HitBox>().Size = new(1, 1, 0);
        Assert.Equal([Green, Red], Hits(320, 568));

        var window = Put(Blue, Interface(eye).Node, 0, 0, 100, 100);
        window.Node.Add<ClipBox>();
        Put(White, window.Node, 0, 0, 300, 300);
        Assert.Equal([White, Blue], Hits(50, 50));
        // White reaches to 300, but the clip box of its parent ends at 100, so nothing is hit
        // here.
        Assert.Equal([], Hits(150, 150));
    }

    /// <summary>
    /// Steps by zero seconds, which applies changes without moving time on. It also checks that
    /// Input picks the first of the hits, or agrees with a default Hit when there are none. The
    /// height of 1136 turns a distance from the top into one from the bottom.
    /// </summary>
    static string[] Hits(float left, float top)
    {
        Loop.Step(0);
        var hits = new List<Hit>();
        Display.FindHits(new(left, 1136 - top), hits);
        Assert.Equal(hits.FirstOrDefault().Node, Input.NodeAt(new(left, 1136 - top)));
        return [.. hits.Select(h => h.Node.Name)];
    }
}
