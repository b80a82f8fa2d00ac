/*
 * Checks that the window is repainted only where and when something changes, and that the result
 * is the same as painting it all. The tests build a scene with the helpers of PictureTest, step
 * the loop and look at window pixels or at Display.Version, which stays the same while nothing is
 * painted. AssertLikeFullRepaint compares the picture built up by partial repaints with one
 * painted anew after the window was resized.
 */
using SkiaSharp;

namespace Engine.Tests.View;

public sealed class ChangeFinderTests : PictureTest
{
    [Fact]
    public void The_window_is_painted_at_its_own_resolution_and_only_when_something_changes()
    {
        var eye = AddCamera();
        var picture = AddPicture(Red, 0, 0);
        Display.Resize(1000, 568);
        // The picture keeps the shape of 640 by 1136, so at a height of 568 it is 320 wide and
        // begins at (1000 - 320) / 2 = 340.
        Assert.Equal(SKRectI.Create(340, 0, 320, 568), Display.Area);
        // Half resolution: (500 - 340) * 2 = 320 and 284 * 2 = 568.
        Assert.Equal(new(320, 568), Display.ToScreen(new(500, 284)));
        Loop.Step(0);
        Loop.Step(0);
        // Taken only once the picture has settled, so that a further step without changes must
        // leave it alone.
        var version = Display.Version;
        Assert.Equal(0xffff0000u, WindowPixel(160, 284));
        Assert.Equal(0xff000000u, WindowPixel(10, 10));
        Loop.Step(.1f);
        Assert.Equal(version, Display.Version);
        picture.Place.LocalPosition = new(2, 0, 0);
        Loop.Step(.1f);
        Assert.NotEqual(version, Display.Version);
        Assert.Equal(0xff000000u, WindowPixel(160, 284));
        // What grows is painted from the image of its usual size.
        picture.Place.LocalScale = new(1.2f);
        Loop.Step(.1f);
        Assert.Equal(0xffff0000u, WindowPixel(260, 284));
        eye.Clear = ParseColor(Blue);
        Loop.Step(.1f);
        Assert.Equal(0xff0000ffu, WindowPixel(10, 10));
    }

    [Fact]
    public void Partial_repaints_give_the_same_picture_as_a_full_one()
    {
        AddCamera();
        var group = Node.Create("group");
        group.Add<SortGroup>();
        Node.Create("mask", group).Add<SpriteMask>().Sprite = Square(White);
        var masked = AddPicture(Blue, .2f, 0, parent: group);
        masked.Size = new(3);
        masked.Mask = MaskMode.Inside;
        Picture[] moving = [AddPicture(Red, -1, 2), AddPicture(Green, 1.3f, -2), masked];
        AddPicture(White, 0, 2);
        Display.Resize(640, 1136);
        for (var frame = 1; frame < 12; frame++)
        {
            var picture = moving[frame % 3];
            // The upward step goes through -.17, 0, .17 and .34, so the pictures move in both
            // directions and their old and new places partly overlap.
            picture.Place.LocalPosition += new Vector3(.31f, .17f * (frame % 4 - 1), 0);
            // This happens in frames 5 and 10 and hits the masked picture first and then the green
            // one.
            if (frame % 5 == 0) picture.Enabled = !picture.Enabled;
            Loop.Step(.1f);
        }
        // What moves is shown a little softer than what rests.
        AssertLikeFullRepaint();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Partial_repaints_under_a_fading_overlay_give_the_same_picture_as_a_full_one(bool hasPictureBelow)
    {
        var eye = AddCamera();
        AddPicture(Red, -1, 2);
        var moving = AddPicture(Green, 0, -2);
        var canvas = AddCanvas(eye).Node;
        Display.Resize(640, 1136);
        // Captured before the canvas gets its content, so it shows only the two pictures below.
        using var soft = Blur.Of(Loop.Run(Capture.Screen()));
        var picture = Node.Create("picture", canvas).Add<RawImage>();
        picture.Box.Size = Camera.Screen;
        picture.Texture = soft;
        var veil = Node.Create("veil", canvas).Add<Image>();
        veil.Box.Size = Camera.Screen;
        var popup = AddImage(White, canvas, 200, 200, 100, 100);
        for (var frame = 0; frame < 24; frame++)
        {
            // The factor rises from 0 in frame 5 to 4 in frame 9, holds until 13 and is back at 0
            // in frame 17. At its height this picture is opaque and hides what moves below it.
            picture.Color = ParseColor(White).WithAlpha(hasPictureBelow ? Math.Clamp(6 - Math.Abs(frame - 11), 0, 4) * .25f : 0);
            // The overlay appears, stays and goes, while one thing moves below it and one on top.
            veil.Color = ParseColor(Black).WithAlpha(Math.Clamp(6 - Math.Abs(frame - 11), 0, 4) * .2f);
            if (frame > 8) moving.Place.LocalPosition += new Vector3(.25f, 0, 0);
            popup.Box.Anchored += new Vector2(0, -20);
            Loop.Step(.1f);
            // Compares after frames 3, 7, 11, 15, 19 and 23: before the overlay, while it comes,
            // at its height, while it goes and twice afterwards.
            if (frame % 4 != 3) continue;
            AssertLikeFullRepaint();
        }
    }

    [Fact]
    public unsafe void A_changing_texture_does_not_repaint_the_rest_of_the_screen()
    {
        var screen = AddCamera("screen", 0, "Default");
        var viewer = AddCamera("viewer", 0, "UI");
        using var target = new RenderTarget(new Vector2(100));
        viewer.Target = target;
        var shown = Node.Create("shown", AddCanvas(screen).Node).Add<RawImage>();
        shown.Box.Size = new(100, 100);
        shown.Texture = target;
        Display.Resize(640, 1136);
        for (var frame = 0; frame < 3; frame++) Loop.Step(.1f);
        const uint Mark = 0xff123456;
        ((uint*)Display.Pixels)[0] = Mark;
        for (var frame = 0; frame < 3; frame++) Loop.Step(.1f);
        foreach (var (color, pixel) in new[] { (Red, 0xffff0000u), (Blue, 0xff0000ffu) })
        {
            viewer.Clear = ParseColor(color);
            Loop.Step(.1f);
            // One step is enough for the new colour to pass through the render target to the
            // middle of the window.
            Assert.Equal(pixel, WindowPixel(320, 568));
        }
        Assert.Equal(Mark, WindowPixels()[0]);
    }

    [Fact]
    public void Shaking_scenery_shows_the_picture_behind_it_at_the_side()
    {
        var canvas = AddCanvas(AddCamera()).Node;
        AddImage(Red, canvas, 0, 0, 640, 1136);
        var front = AddImage(Green, canvas, 0, 0, 640, 1136);
        AddImage(Blue, canvas, 0, 500, 40, 40);
        foreach (var (x, y) in new[] { (0, 0), (12, 0), (-12, 7), (200, 0) })
        {
            front.Box.Anchored += new Vector2(x, y);
            // Moved by 12, the front leaves the first 12 columns free, so red shows at x = 5 while
            // x = 635 stays green; moved by -12, it is the other way round. The blue image lies on
            // top and must stay visible.
            Assert.Equal([x > 0 ? Red : Green, x < 0 ? Red : Green, Blue, Green], ColorsAt((5, 700), (635, 700), (5, 520), (320, 700)));
            // Moves back, so that the offsets don't add up from one round to the next.
            front.Box.Anchored -= new Vector2(x, y);
        }
    }

    /// <summary>
    /// Needs a window of 640 by 1136, as it restores that size itself. It also steps the loop three
    /// times, and later partial repaints start from the full one made here.
    /// </summary>
    static void AssertLikeFullRepaint()
    {
        Loop.Step(.1f);
        // The steps without changes let what has just moved come to rest, since it is painted
        // differently while it moves.
        Loop.Step(.1f);
        var bitByBit = WindowPixels();
        // Going through an empty size discards the old picture, so the next step has to paint
        // everything.
        Display.Resize(0, 0);
        Display.Resize(640, 1136);
        Loop.Step(.1f);
        Assert.Equal(bitByBit, WindowPixels());
    }
}
