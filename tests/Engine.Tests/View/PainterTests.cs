/*
 * Checks what the painter puts on the screen by building tiny scenes with the helpers of
 * PictureTest and comparing single pixels. Two routes lead to a pixel: ColorsAt steps the loop by
 * zero time and renders a picture of 640 by 1136, while WindowPixel only reads what the last
 * Loop.Step left in the window's buffer, so Display.Resize and Loop.Step have to come before it.
 * In the rendered picture the world's origin is at (320, 568) and a unit is 100 pixels; y grows
 * upwards in the world but downwards in pixels.
 */
using SkiaSharp;

namespace Engine.Tests.View;

public sealed class PainterTests : PictureTest
{
    [Fact]
    public void A_picture_follows_the_position_rotation_and_scale_of_its_node()
    {
        AddCamera();
        var picture = AddPicture(Red, 1, 2);
        picture.Sprite = Square(Red, Green);
        // 1 right and 2 up of the middle, half a unit to each side.
        Assert.Equal([Red, Green, Black], ColorsAt((400, 368), (440, 368), (480, 368)));
        // A quarter turn goes counterclockwise: the green right half ends up above the middle at y
        // = 368, the red one below it.
        picture.Place.LocalAngles = new(0, 0, 90);
        Assert.Equal([Green, Red], ColorsAt((420, 330), (420, 400)));
        // Half a turn about the upright axis shows the picture from behind. It must still be
        // painted, with its halves swapped.
        picture.Place.LocalAngles = new(0, 180, 0);
        Assert.Equal([Green, Red], ColorsAt((400, 368), (440, 368)));
        picture.Place.LocalAngles = default;
        picture.Place.LocalScale = new(2);
        Assert.Equal([Red, Green], ColorsAt((330, 300), (510, 300)));
        // Size and scale multiply: .2 units times the scale of 2 is 40 pixels, from 400 to 440, so
        // 390 is already background.
        picture.Size = new(.2f);
        Assert.Equal([Black, Red], ColorsAt((390, 368), (405, 368)));
    }

    [Fact]
    public void A_sprite_with_borders_keeps_its_corners_and_extends_beyond_its_box()
    {
        using var recorder = new SKPictureRecorder();
        var drawn = recorder.BeginRecording(SKRect.Create(60, 60));
        using var paint = new SKPaint { ColorF = ParseColor(Red) };
        drawn.DrawRect(0, 0, 60, 60, paint);
        paint.ColorF = ParseColor(Green);
        drawn.DrawRect(20, 20, 20, 20, paint);
        // The edge of 10 lies outside the box, so a box from 100 to 300 is painted from 90 to 310.
        // The borders of 20 keep their width, which puts red at 90 to 110 and 290 to 310 and
        // stretches only the green between them.
        var sprite = new Sprite("frame", new(60), recorder.EndRecording()) { Border = new(20), Edge = new(10) };

        var image = AddImage(White, AddCanvas(AddCamera()).Node, 100, 100, 200, 100);
        image.Sprite = sprite;
        Assert.Equal([Black, Red, Red, Green, Green, Red, Red, Black],
            ColorsAt((88, 150), (92, 150), (108, 150), (112, 150), (288, 150), (292, 150), (308, 150), (312, 150)));
        // The gauge at half: both ends are whole.
        image.Mode = ImageMode.Filled;
        image.Fill = .5f;
        Assert.Equal([Red, Green, Red, Black], ColorsAt((108, 150), (112, 150), (208, 150), (212, 150)));
        // A fill that is not a number has to count as empty instead of spoiling the geometry.
        image.Fill = float.NaN;
        Assert.Equal(Black, ColorAt(150, 150));
        // In a body smaller than the corners everything shrinks together.
        image.Fill = 1;
        // The box keeps its middle at (200, 150). Unshrunk edges would reach from 185 to 215; at
        // half size the body of 10 plus two edges of 5 just holds two corners of 10, from 190 to
        // 210.
        image.Box.Size = new(10, 10);
        Assert.Equal([Black, Red, Red, Black], ColorsAt((188, 150), (192, 150), (208, 150), (212, 150)));
    }

    [Fact]
    public void A_tint_multiplies_the_colours_of_a_picture_and_replaces_that_of_an_icon()
    {
        var canvas = AddCanvas(AddCamera());
        var icon = AddImage(Blue, canvas.Node, 0, 0, 100, 100);
        // Multiplying blue by this tint would give black, so seeing the tint itself proves that it
        // replaced the colour. The photo multiplies: green times #ff8000 is #008000.
        icon.Color = ParseColor("#ff8000");
        var photo = AddImage(White, canvas.Node, 100, 0, 100, 100);
        photo.Sprite = Square(White, Green);
        photo.Color = ParseColor("#ff8000");
        Assert.Equal(["#ff8000", "#ff8000", "#008000"], ColorsAt((50, 50), (110, 50), (190, 50)));
        // Taking the sprite away leaves nothing to see, although the tint is still set. The plain
        // image below never had a sprite and is painted as a box as soon as it has a colour.
        photo.Sprite = null;
        Assert.Equal(Black, ColorAt(110, 50));

        var plain = Node.Create("plain", canvas.Node).Add<Image>();
        plain.Box.Size = new(100, 100);
        Assert.Equal(Black, ColorAt(320, 568));
        plain.Color = ParseColor(Red);
        Assert.Equal(Red, ColorAt(320, 568));
        plain.Node.Add<CanvasGroup>().Alpha = .5f;
        Assert.Equal("#800000", ColorAt(320, 568));
    }

    [Fact]
    public void Clip_boxes_can_be_rotated_and_nested()
    {
        var canvas = AddCanvas(AddCamera());
        var window = AddImage(Blue, canvas.Node, 200, 200, 200, 200);
        window.Node.Add<ClipBox>();
        var inner = AddImage(Green, window.Node, 100, 100, 200, 200);
        inner.Node.Add<ClipBox>();
        // Red covers 200 to 600, but only 300 to 400 survives, where the window (200 to 400) and
        // the inner box (300 to 500) overlap. Green is hidden under red wherever it could show.
        AddImage(Red, inner.Node, -100, -100, 400, 400);
        Assert.Equal([Blue, Red, Black], ColorsAt((250, 250), (350, 350), (450, 450)));
        window.Place.LocalAngles = new(0, 0, 45);
        // Now a diamond around (300, 300) whose corners are 141 away.
        Assert.Equal([Black, Blue, Red, Black], ColorsAt((210, 210), (300, 170), (370, 300), (390, 390)));
    }

    [Fact]
    public void A_mask_only_cuts_pictures_of_its_own_group_that_ask_for_it()
    {
        AddCamera();
        var group = Node.Create("group");
        group.Add<SortGroup>();
        var mask = Node.Create("mask", group).Add<SpriteMask>();
        mask.Sprite = Square(White);
        var picture = AddPicture(Red, 0, 0, parent: group);
        picture.Size = new(3);
        var outside = AddPicture(Green, 0, -3);
        // This picture asks for a mask but stands outside the group, so it must stay hidden
        // instead of being painted unmasked.
        outside.Mask = MaskMode.Inside;
        Assert.Equal([Red, Red, Black], ColorsAt((320, 568), (420, 568), (320, 868)));
        picture.Mask = MaskMode.Inside;
        Assert.Equal([Red, Black], ColorsAt((320, 568), (420, 568)));
        picture.Mask = MaskMode.Outside;
        Assert.Equal([Black, Red], ColorsAt((320, 568), (420, 568)));
        // Without an active mask nothing is cut out, so even the mode Outside shows the whole
        // picture.
        mask.Enabled = false;
        Assert.Equal(Red, ColorAt(320, 568));
    }

    [Fact]
    public void A_broken_picture_is_logged_and_the_others_are_shown()
    {
        AddCamera();
        var bytes = SpriteFile.Write(Square(Red));
        // Reading has to return a sprite although the last 60 bytes are gone; the damage may cost
        // only this picture, not the blue one beside it.
        AddPicture(Green, 0, 0).Sprite = SpriteFile.Read("broken", bytes[..^60])[0];
        AddPicture(Blue, 1, 0);
        Assert.Equal([Black, Blue], ColorsAt((320, 568), (420, 568)));
        Assert.Contains(Errors, line => line.Contains("broken"));
    }

    [Fact]
    public void The_window_never_shows_the_frame_in_which_a_screenshot_is_taken()
    {
        AddCamera();
        var popup = AddPicture(Red, 0, 0);
        Display.Resize(320, 568);
        Loop.Step(.1f);
        var version = Display.Version;
        popup.Node.Active = false;
        var screenshot = Capture.Screen();
        Loop.Step(.1f);
        // The buffer already lacks the popup, but the version has not moved, which marks the frame
        // as not meant for the window. The next step raises it.
        Assert.Equal((true, version), (screenshot.IsCompletedSuccessfully, Display.Version));
        Assert.Equal(0xff000000u, WindowPixel(160, 284));
        Loop.Step(.1f);
        Assert.NotEqual(version, Display.Version);
        screenshot.Result.Dispose();
    }

    [Fact]
    public void What_moves_only_up_or_down_keeps_sharp_sides()
    {
        // At this window size a unit of the interface is one pixel, so the left side at 100.4 has
        // to snap to 100. It must stay there while the height changes by fractions, or columns 99,
        // 100 and 200 would turn grey.
        var row = AddImage(White, AddCanvas(AddCamera()).Node, 100.4f, 200, 100, 100);
        Display.Resize(640, 1136);
        for (var frame = 0; frame < 5; frame++)
        {
            Loop.Step(.1f);
            Assert.Equal((0xff000000u, 0xffffffffu, 0xff000000u), (WindowPixel(99, 250), WindowPixel(100, 250), WindowPixel(200, 250)));
            row.Box.Anchored += new Vector2(0, .3f);
        }
    }

    [Fact]
    public void Nothing_shakes_while_the_camera_pans_diagonally()
    {
        var eye = AddCamera();
        AddPicture(White, .004f, 0);
        Display.Resize(640, 1136);
        Loop.Step(.1f);
        var covered = new List<float>();
        for (var frame = 0; frame < 9; frame++)
        {
            // A mouse that moves diagonally, but not at 45 degrees, moves along only one axis in some frames.
            var right = frame / 3;
            eye.Place.LocalPosition = new(right * .01f, frame * .01f, 0);
            Loop.Step(.1f);
            // Sums the coverage of the left half of a row, using the blue byte of white on black.
            // Each pixel the camera moves right brings in one more covered pixel, so subtracting
            // it leaves a constant unless the picture shakes.
            covered.Add(Enumerable.Range(0, 320).Sum(x => (WindowPixel(x, 568) & 0xff) / 255f) - right);
        }
        Assert.All(covered.Skip(1), left => Assert.Equal(covered[1], left, .05f));
    }

    [Fact]
    public void What_grows_slowly_does_not_jump_when_it_passes_the_size_of_its_image()
    {
        var picture = AddImage(White, AddCanvas(AddCamera()).Node, 120, 300, 400, 400);
        picture.Sprite = Square(White, size: 2000);
        Display.Resize(640, 1136);
        var widths = new List<float>();
        for (var frame = 0; frame < 20; frame++)
        {
            // The width grows by .2 pixels a frame, from 398 to 401.8, and passes 400 in frame 10.
            // A switch between ways of painting there would show as a step outside .1 to .3.
            picture.Place.LocalScale = new(.995f + frame * .0005f);
            Loop.Step(.1f);
            widths.Add(Enumerable.Range(0, 640).Sum(x => (WindowPixel(x, 500) & 0xff) / 255f));
        }
        // The first frame shows it as if it were at rest.
        Assert.All(widths.Skip(1).Zip(widths.Skip(2), (before, after) => after - before), growth => Assert.InRange(growth, .1f, .3f));
    }

    [Fact]
    public void A_picture_that_fills_the_screen_leaves_no_seam_at_any_window_size()
    {
        var eye = AddCamera();
        eye.Clear = ParseColor(Green);
        var plate = Node.Create("plate", AddCanvas(eye).Node).Add<Image>();
        (plate.Box.Size, plate.Color) = (new(640, 1136), ParseColor(Red));
        var seams = new List<(int, int)>();
        foreach (var (width, height) in Enumerable.Range(600, 40).SelectMany(size => new[] { (size, 2000), (2000, size) }))
        {
            Display.Resize(width, height);
            for (var frame = 0; frame < 10; frame++) Loop.Step(.1f);
            var right = Display.Area.Width - 1;
            var bottom = Display.Area.Height - 1;
            var sides = new[] { WindowPixel(0, 9), WindowPixel(right, 9), WindowPixel(9, 0), WindowPixel(9, bottom) };
            // The camera clears to green and the plate is red, so green above 5 on any side is a
            // gap. Sizes are collected so that a failure names them all.
            if (sides.Any(pixel => (pixel & 0xff00) > 0x500)) seams.Add((width, height));
            // A window of just this size has no bars.
            var picture = Display.Area.Size;
            Display.Resize(picture.Width, picture.Height);
            Assert.Equal(new(0, 0, picture.Width, picture.Height), Display.Area);
        }
        Assert.Empty(seams);
    }

    [Fact]
    public void A_mask_as_large_as_the_screen_hides_nothing_behind_it()
    {
        AddCamera();
        AddPicture(Green, 0, 2);
        var group = Node.Create("group");
        group.Add<SortGroup>();
        var mask = Node.Create("mask", group).Add<SpriteMask>();
        mask.Sprite = Square(White);
        mask.Size = new(12);
        AddPicture(Blue, 0, 0, parent: group).Mask = MaskMode.Inside;
        // Only a cached image is known to be opaque.
        Display.Render(640, 1136).Dispose();
        // The mask is 1200 pixels wide and covers the screen, yet it paints nothing itself, so it
        // must not count as a cover that lets the green picture be skipped.
        Assert.Equal([Green, Blue, Black], ColorsAt((320, 368), (320, 568), (320, 768)));
    }

    [Fact]
    public void A_texture_is_as_sharp_as_the_window_even_after_that_has_changed()
    {
        var screen = AddCamera("screen", 0, "Default");
        var viewer = AddCamera("viewer", 0, "UI");
        viewer.Clear = ParseColor(Red);
        using var target = new RenderTarget(new Vector2(100, 50));
        viewer.Target = target;
        var shown = Node.Create("shown", AddCanvas(screen).Node).Add<RawImage>();
        shown.Box.Size = new(100, 50);
        shown.Texture = target;
        // The texture has a nominal size of 100 by 50 and follows the window's height relative to
        // 1136: 2272 doubles it and 568 halves it. The red pixel is the viewer's clear colour,
        // seen through the texture.
        foreach (var (height, pixels) in new[] { (1136, (100, 50)), (2272, (200, 100)), (568, (50, 25)) })
        {
            Display.Resize(height, height);
            Loop.Step(.1f);
            Assert.Equal((pixels, 0xffff0000u), ((target.Width, target.Height), WindowPixel(Display.Area.Width / 2, height / 2)));
        }
    }

    [Fact]
    public void A_rotated_texture_paints_nothing_around_itself()
    {
        var shown = Node.Create("shown", AddCanvas(AddCamera()).Node).Add<RawImage>();
        // The four bytes of a pixel are alpha, red, green and blue, so this is opaque red.
        shown.Texture = Texture.From(50, 50, [.. Enumerable.Repeat(new byte[] { 255, 255, 0, 0 }, 2500).SelectMany(pixel => pixel)]);
        shown.Box.Size = new(200, 200);
        shown.Place.LocalAngles = new(0, 0, 30);
        Display.Resize(640, 1136);
        Loop.Step(.1f);
        var screen = WindowPixels();
        Assert.DoesNotContain(screen, pixel => (pixel & 0xffff) != 0);
        // Turning keeps the area of 200 by 200, which is 40,000 pixels; the range leaves room for
        // half-covered pixels along the slanted sides.
        Assert.InRange(screen.Count(pixel => (pixel & 0xff0000) > 0x800000), 39_000, 41_500);
    }
}
