/*
 * Checks in which order overlapping pictures are drawn and which nodes a tap hits. Each test
 * builds a small scene of cameras, pictures or canvases and then changes it step by step, so an
 * assertion depends on the changes made before it. The view is 640 by 1136 pixels, a unit takes
 * 100 of them, and the middle is at (320, 568). Layer names are static state that the constructor
 * sets before each test. The tap tests go through NodesHitAt, which updates the scene before it
 * asks for hits.
 */
namespace Engine.Tests.View;

public sealed class DisplayListTests : PictureTest
{
    public DisplayListTests()
    {
        Layers.Name(5, "Above");
        Layers.Sorting = ["Default", "Chara"];
    }

    [Fact]
    public void Pictures_are_sorted_by_layer_then_order_then_depth_then_position_in_the_tree()
    {
        AddCamera();
        var red = AddPicture(Red, 0, 0);
        var green = AddPicture(Green, 0, 0);
        Assert.Equal(Green, ColorAt(320, 568));
        // The smaller z is nearer to the camera and beats the place in the tree. Each later change
        // beats the previous one: order 1 beats depth, and Chara, the second name in
        // Layers.Sorting, beats order.
        red.Place.LocalPosition = new(0, 0, -1);
        Assert.Equal(Red, ColorAt(320, 568));
        green.Order = 1;
        Assert.Equal(Green, ColorAt(320, 568));
        red.SortLayer = "Chara";
        Assert.Equal(Red, ColorAt(320, 568));
    }

    [Fact]
    public void A_camera_can_set_the_axis_by_which_pictures_are_sorted()
    {
        var eye = AddCamera();
        AddPicture(Red, 0, -.1f);
        var green = AddPicture(Green, 0, .1f);
        Assert.Equal(Green, ColorAt(320, 568));
        // Both pictures cover the middle. Along y the lower one lies in front: red at -.1 before
        // green at .1, until green moves to -.2.
        eye.SortAxis = Vector3.UnitY;
        Assert.Equal(Red, ColorAt(320, 568));
        green.Place.LocalPosition = new(0, -.2f, 0);
        Assert.Equal(Green, ColorAt(320, 568));
    }

    [Fact]
    public void A_sort_group_counts_as_one_item_and_sorts_its_own_pictures()
    {
        AddCamera();
        var group = Node.Create("group").Add<SortGroup>();
        var high = AddPicture(Red, 0, 0, parent: group.Node);
        // This 9 counts only within the group. At x = 400 green meets blue, where the group's own
        // order 0 loses to blue's 1 and later wins with 2.
        high.Order = 9;
        AddPicture(Green, .5f, 0, parent: group.Node);
        var beside = AddPicture(Blue, 1, 0);
        beside.Order = 1;
        // Green lies below red within the group, and all of it below blue.
        Assert.Equal([Red, Blue], ColorsAt((360, 568), (400, 568)));
        group.Order = 2;
        Assert.Equal([Red, Green], ColorsAt((360, 568), (400, 568)));
    }

    [Fact]
    public void Cameras_draw_their_layers_in_order_of_depth()
    {
        // The upper camera is created first, so depth and not creation decides. Blue at (100, 100)
        // shows that it doesn't wipe what the lower one has drawn.
        AddCamera("upper", 2, "Above");
        AddCamera("lower", 1, "Default").Clear = ParseColor(Blue);
        var red = AddPicture(Red, 0, 0);
        AddPicture(Green, 0, 0);
        Assert.Equal([Green, Blue], ColorsAt((320, 568), (100, 100)));
        red.Node.SetLayer("Above");
        Assert.Equal(Red, ColorAt(320, 568));
        red.Node.SetLayer("Default");
        Assert.Equal(Green, ColorAt(320, 568));
    }

    [Fact]
    public void A_canvas_is_drawn_by_its_camera_except_for_layers_that_only_another_one_sees()
    {
        var below = AddCamera("below", 1, "Default");
        var above = AddCamera("above", 2, "Default", "Above");
        var lower = AddCanvas(below, "lower");
        var upper = AddCanvas(above, "upper");
        var red = AddImage(Red, lower.Node, 0, 0, 100, 100);
        AddImage(Green, upper.Node, 0, 0, 100, 100);
        Assert.Equal(Green, ColorAt(50, 50));
        // The camera of the lower canvas doesn't see this layer, but the other one does and draws
        // red in its place. The upper canvas is switched off because green would cover it.
        red.Node.SetLayer("Above");
        upper.Enabled = false;
        upper.Node.Active = false;
        Assert.Equal(Red, ColorAt(50, 50));
    }

    [Fact]
    public void Taps_hit_what_lies_in_front_even_if_it_is_transparent()
    {
        var upper = AddCamera("upper", 2, "Above");
        var lower = AddCamera("lower", 1, "Default");
        var red = AddImage(Red, AddCanvas(lower, "a").Node, 0, 0, 200, 200);
        var green = AddImage(Green, red.Node, 0, 0, 100, 100);
        var canvas = AddCanvas(upper, "b");
        canvas.Node.SetLayer("Above");
        var blue = AddImage(Blue, canvas.Node, 50, 0, 100, 100);
        blue.Node.SetLayer("Above");
        Assert.Equal([Green, Red], NodesHitAt(20, 20));
        Assert.Equal([Blue, Green, Red], NodesHitAt(75, 20));
        Assert.Equal([Red], NodesHitAt(180, 180));

        var group = blue.Node.Add<CanvasGroup>();
        group.Alpha = 0;
        Assert.Equal([Blue, Green, Red], NodesHitAt(75, 20));
        group.Blocks = false;
        Assert.Equal([Green, Red], NodesHitAt(75, 20));
        group.Enabled = false;
        // A disabled group no longer lets taps through, so blue has to be skipped by its own
        // setting. Green's outline contains (20, 20) but not (75, 20), although its box contains
        // both.
        blue.TakesTaps = false;
        green.HitByOutline = true;
        Assert.Equal([Green, Red], NodesHitAt(20, 20));
        Assert.Equal([Red], NodesHitAt(75, 20));

        // A button that has faded out can't be pressed by mistake.
        blue.Node.Add<Button>();
        Assert.Equal([Blue, Red], NodesHitAt(75, 20));
        group.Enabled = true;
        group.Blocks = true;
        Assert.Equal([Red], NodesHitAt(75, 20));
    }

    [Fact]
    public void Taps_in_the_world_hit_the_nearest_box_and_nothing_that_is_clipped_away()
    {
        var eye = AddCamera();
        var far = AddPicture(Red, 0, 0, 5).Node;
        var near = AddPicture(Green, 0, 0).Node;
        // The near node now comes first in the tree, so only its depth can put it in front.
        near.Index = 0;
        foreach (var node in (Node[])[far, near]) node.Add<HitBox>().Size = new(1, 1, 0);
        Assert.Equal([Green, Red], NodesHitAt(320, 568));

        var window = AddImage(Blue, AddCanvas(eye).Node, 0, 0, 100, 100);
        window.Node.Add<ClipBox>();
        AddImage(White, window.Node, 0, 0, 300, 300);
        Assert.Equal([White, Blue], NodesHitAt(50, 50));
        Assert.Equal([], NodesHitAt(150, 150));
    }

    /// <summary>
    /// Returns the names of the hit nodes, front to back; the helpers name nodes after their
    /// colours. Taps count y from the bottom, hence 1136 - top. Without hits, the default Hit has
    /// to agree with Input.NodeAt too.
    /// </summary>
    static string[] NodesHitAt(float left, float top)
    {
        Loop.Step(0);
        var hits = new List<Hit>();
        Display.FindHits(new(left, 1136 - top), hits);
        Assert.Equal(hits.FirstOrDefault().Node, Input.NodeAt(new(left, 1136 - top)));
        return [.. hits.Select(h => h.Node.Name)];
    }
}
