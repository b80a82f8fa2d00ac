/*
 * Checks how pictures are painted, first as colours in the reference view and then as pixels of a
 * window. The view has 640 by 1136 pixels with 100 to a unit, so most tests use a window of that
 * size, where both agree. Tests change a scene, step the loop and read the result through Pixel or
 * Screen, which look straight into the memory of Display. AssertLikeFullRepaint compares a window
 * painted bit by bit with one painted from nothing. Display is shared, so its size and contents
 * carry over from one statement to the next.
 */
using SkiaSharp;

namespace Engine.Tests.View;

public sealed class PaintTests : PictureTest
{
    [Fact]
    public void A_picture_follows_the_position_rotation_and_scale_of_its_node()
    {
        Eye();
        var picture = Put(Red, 1, 2);
        picture.Sprite = Square(Red, Green);
        // 1 right and 2 up of the middle, half a unit to each side.
        Assert.Equal([Red, Green, Black], See((400, 368), (440, 368), (480, 368)));
        picture.Place.LocalAngles = new(0, 0, 90);
        // A positive angle turns against the clock: the red left half points down now.
        Assert.Equal([Green, Red], See((420, 330), (420, 400)));
        picture.Place.LocalAngles = new(0, 180, 0);
        // Half a turn around y shows the picture from behind, mirrored instead of hidden.
        Assert.Equal([Green, Red], See((400, 368), (440, 368)));
        picture.Place.LocalAngles = default;
        picture.Place.LocalScale = new(2);
        Assert.Equal([Red, Green], See((330, 300), (510, 300)));
        picture.Size = new(.2f);
        // Size and scale multiply: .2 * 2 is .4 units, so the picture starts at x = 400.
        Assert.Equal([Black, Red], See((390, 368), (405, 368)));
    }

    [Fact]
    public void A_sprite_with_borders_keeps_its_corners_and_extends_beyond_its_box()
    {
        using var recorder = new SKPictureRecorder();
        var drawn = recorder.BeginRecording(SKRect.Create(60, 60));
        using var paint = new SKPaint { ColorF = Hex(Red) };
        drawn.DrawRect(0, 0, 60, 60, paint);
        paint.ColorF = Hex(Green);
        drawn.DrawRect(20, 20, 20, 20, paint);
        // Each corner is 20 wide, and 10 of that lies outside the box. A box from 100 to 300 is
        // thus painted from 90 to 310, with green from 110 to 290.
        var sprite = new Sprite("frame", new(60), recorder.EndRecording()) { Border = new(20), Edge = new(10) };

        var image = Put(White, Interface(Eye()).Node, 100, 100, 200, 100);
        image.Sprite = sprite;
        Assert.Equal([Black, Red, Red, Green, Green, Red, Red, Black],
            See((88, 150), (92, 150), (108, 150), (112, 150), (288, 150), (292, 150), (308, 150), (312, 150)));
        // The gauge at half: both ends are whole.
        image.Mode = ImageMode.Filled;
        image.Fill = .5f;
        // Half of the body ends at x = 200 and the edge adds 10. The right corner moves along with
        // the end instead of being cut off.
        Assert.Equal([Red, Green, Red, Black], See((108, 150), (112, 150), (208, 150), (212, 150)));
        image.Fill = float.NaN;
        // A fill that isn't a number paints nothing rather than failing.
        Assert.Equal(Black, At(150, 150));
        // In a body smaller than the corners everything shrinks together.
        image.Fill = 1;
        image.Box.Size = new(10, 10);
        // The corners need 10 on each side within the box, 20 in all, but it has only 10, so
        // everything is halved. The edge becomes 5, and the box from 195 to 205 is painted from
        // 190 to 210.
        Assert.Equal([Black, Red, Red, Black], See((188, 150), (192, 150), (208, 150), (212, 150)));
    }

    [Fact]
    public void A_tint_multiplies_the_colours_of_a_picture_and_replaces_that_of_an_icon()
    {
        var canvas = Interface(Eye());
        // A sprite of one colour counts as an icon: multiplying blue by the tint would give black,
        // but the tint itself appears.
        var icon = Put(Blue, canvas.Node, 0, 0, 100, 100);
        icon.Color = Hex("#ff8000");
        var photo = Put(White, canvas.Node, 100, 0, 100, 100);
        photo.Sprite = Square(White, Green);
        photo.Color = Hex("#ff8000");
        // White times the tint is the tint; green keeps only the tint's green channel, 0x80.
        Assert.Equal(["#ff8000", "#ff8000", "#008000"], See((50, 50), (110, 50), (190, 50)));
        // Once its sprite is set to null the image paints nothing, although it has a colour. The
        // plain image below never had a sprite and is filled as soon as it gets a colour.
        photo.Sprite = null;
        Assert.Equal(Black, At(110, 50));

        var plain = Node.Create("plain", canvas.Node).Add<Image>();
        plain.Box.Size = new(100, 100);
        Assert.Equal(Black, At(320, 568));
        plain.Color = Hex(Red);
        Assert.Equal(Red, At(320, 568));
        plain.Node.Add<CanvasGroup>().Alpha = .5f;
        // Half of 255 over black gives 0x80.
        Assert.Equal("#800000", At(320, 568));
    }

    [Fact]
    public void Clip_boxes_can_be_rotated_and_nested()
    {
        var canvas = Interface(Eye());
        var window = Put(Blue, canvas.Node, 200, 200, 200, 200);
        window.Node.Add<ClipBox>();
        var inner = Put(Green, window.Node, 100, 100, 200, 200);
        inner.Node.Add<ClipBox>();
        Put(Red, inner.Node, -100, -100, 400, 400);
        // Inner spans 300 to 500 and its red child 200 to 600. Red is cut by both boxes and
        // remains from 300 to 400.
        Assert.Equal([Blue, Red, Black], See((250, 250), (350, 350), (450, 450)));
        window.Place.LocalAngles = new(0, 0, 45);
        // Now a diamond around (300, 300) whose corners are 141 away.
        Assert.Equal([Black, Blue, Red, Black], See((210, 210), (300, 170), (370, 300), (390, 390)));
    }

    [Fact]
    public void A_mask_only_cuts_pictures_of_its_own_group_that_ask_for_it()
    {
        Eye();
        var group = Node.Create("group");
        group.Add<SortGroup>();
        var mask = Node.Create("mask", group).Add<SpriteMask>();
        mask.Sprite = Square(White);
        var picture = Put(Red, 0, 0, parent: group);
        picture.Size = new(3);
        var outside = Put(Green, 0, -3);
        // Green asks for a mask but belongs to no group that has one, so it isn't shown at all.
        outside.Mask = MaskMode.Inside;
        Assert.Equal([Red, Red, Black], See((320, 568), (420, 568), (320, 868)));
        // The mask covers one unit, x from 270 to 370, which separates the two points.
        picture.Mask = MaskMode.Inside;
        Assert.Equal([Red, Black], See((320, 568), (420, 568)));
        picture.Mask = MaskMode.Outside;
        Assert.Equal([Black, Red], See((320, 568), (420, 568)));
        // Without an active mask, Outside excludes nothing and the middle is filled again.
        mask.Enabled = false;
        Assert.Equal(Red, At(320, 568));
    }

    [Fact]
    public void A_broken_picture_is_logged_and_the_others_are_shown()
    {
        Eye();
        var bytes = SpriteFile.Write(Square(Red));
        // Cutting off the last 60 bytes still lets the file be read and gives a sprite. The name
        // given here is what the log has to mention.
        Put(Green, 0, 0).Sprite = SpriteFile.Read("broken", bytes[..^60])[0];
        Put(Blue, 1, 0);
        Assert.Equal([Black, Blue], See((320, 568), (420, 568)));
        Assert.Contains(Errors, line => line.Contains("broken"));
    }

    [Fact]
    public void The_window_is_painted_at_its_own_resolution_and_only_when_something_changes()
    {
        var eye = Eye();
        var picture = Put(Red, 0, 0);
        Display.Resize(1000, 568);
        // The height limits the scale to one half. The picture is then 320 wide and centred: (1000
        // - 320) / 2 = 340.
        Assert.Equal(SKRectI.Create(340, 0, 320, 568), Display.Area);
        // (500 - 340) * 2 = 320 and 284 * 2 = 568.
        Assert.Equal(new(320, 568), Display.ToScreen(new(500, 284)));
        Loop.Step(0);
        Loop.Step(0);
        var version = Display.Version;
        // Pixels count from the corner of the area, not of the window, so the middle is at x =
        // 160.
        Assert.Equal(0xffff0000u, Pixel(160, 284));
        Assert.Equal(0xff000000u, Pixel(10, 10));
        Loop.Step(.1f);
        // Time alone changes nothing, so no new version may appear.
        Assert.Equal(version, Display.Version);
        picture.Place.LocalPosition = new(2, 0, 0);
        Loop.Step(.1f);
        Assert.NotEqual(version, Display.Version);
        Assert.Equal(0xff000000u, Pixel(160, 284));
        // What grows is painted from the image of its usual size.
        picture.Place.LocalScale = new(1.2f);
        Loop.Step(.1f);
        // Two units to the right are 100 pixels at half scale, from 160 to 260.
        Assert.Equal(0xffff0000u, Pixel(260, 284));
        eye.Clear = Hex(Blue);
        Loop.Step(.1f);
        Assert.Equal(0xff0000ffu, Pixel(10, 10));
    }

    [Fact]
    public void The_window_never_shows_the_frame_in_which_a_screenshot_is_taken()
    {
        Eye();
        var popup = Put(Red, 0, 0);
        Display.Resize(320, 568);
        Loop.Step(.1f);
        var version = Display.Version;
        popup.Node.Active = false;
        var screenshot = Capture.Screen();
        Loop.Step(.1f);
        // One step completes the capture but leaves the version as it was, which tells that the
        // window has no new frame to show.
        Assert.Equal((true, version), (screenshot.IsCompletedSuccessfully, Display.Version));
        // The pixels already lack the popup, as the screenshot was painted into them. Only the
        // next step gives this state a version of its own.
        Assert.Equal(0xff000000u, Pixel(160, 284));
        Loop.Step(.1f);
        Assert.NotEqual(version, Display.Version);
        screenshot.Result.Dispose();
    }

    [Fact]
    public void What_moves_only_up_or_down_keeps_sharp_sides()
    {
        var row = Put(White, Interface(Eye()).Node, 100.4f, 200, 100, 100);
        Display.Resize(640, 1136);
        for (var frame = 0; frame < 5; frame++)
        {
            Loop.Step(.1f);
            // From 100.4 to 200.4, pixel 100 would be covered by 60 percent only. Pure black and
            // white show that the sides are moved to whole pixels, even while the picture slides
            // by .3 pixels a frame.
            Assert.Equal((0xff000000u, 0xffffffffu, 0xff000000u), (Pixel(99, 250), Pixel(100, 250), Pixel(200, 250)));
            row.Box.Anchored += new Vector2(0, .3f);
        }
    }

    [Fact]
    public void Nothing_shakes_while_the_camera_pans_diagonally()
    {
        var eye = Eye();
        // Starts .4 pixels off, so rounding that differs between frames would show as a jump.
        Put(White, .004f, 0);
        Display.Resize(640, 1136);
        Loop.Step(.1f);
        var covered = new List<float>();
        for (var frame = 0; frame < 9; frame++)
        {
            // A mouse that moves diagonally, but not at 45 degrees, moves along only one axis in some frames.
            var right = frame / 3;
            eye.Place.LocalPosition = new(right * .01f, frame * .01f, 0);
            Loop.Step(.1f);
            // Adds up the brightness left of the middle, which measures the covered width in
            // fractions of a pixel. Each pixel the camera goes right moves the picture one left
            // and adds one, which is subtracted again.
            covered.Add(Enumerable.Range(0, 320).Sum(x => (Pixel(x, 568) & 0xff) / 255f) - right);
        }
        // The first frame is skipped because it is painted as if at rest. All others have to agree
        // within a twentieth of a pixel.
        Assert.All(covered.Skip(1), left => Assert.Equal(covered[1], left, .05f));
    }

    [Fact]
    public void What_grows_slowly_does_not_jump_when_it_passes_the_size_of_its_image()
    {
        var picture = Put(White, Interface(Eye()).Node, 120, 300, 400, 400);
        picture.Sprite = Square(White, size: 2000);
        Display.Resize(640, 1136);
        var widths = new List<float>();
        for (var frame = 0; frame < 20; frame++)
        {
            // The scale passes 1 at frame 10. Each frame adds .0005 * 400 = .2 pixels of width.
            picture.Place.LocalScale = new(.995f + frame * .0005f);
            Loop.Step(.1f);
            // Sums the brightness of one row, so that partly covered edge pixels count by their
            // share.
            widths.Add(Enumerable.Range(0, 640).Sum(x => (Pixel(x, 500) & 0xff) / 255f));
        }
        // The first frame shows it as if it were at rest.
        Assert.All(widths.Skip(1).Zip(widths.Skip(2), (before, after) => after - before), growth => Assert.InRange(growth, .1f, .3f));
    }

    [Fact]
    public void A_picture_that_fills_the_screen_leaves_no_seam_at_any_window_size()
    {
        var eye = Eye();
        eye.Clear = Hex(Green);
        var plate = Node.Create("plate", Interface(eye).Node).Add<Image>();
        (plate.Box.Size, plate.Color) = (new(640, 1136), Hex(Red));
        var seams = new List<(int, int)>();
        // Tries 80 sizes, 40 limited by width and 40 by height. Most don't divide evenly: a width
        // of 601 asks for a height of 1066.8, where rounding could leave a gap.
        foreach (var (width, height) in Enumerable.Range(600, 40).SelectMany(size => new[] { (size, 2000), (2000, size) }))
        {
            Display.Resize(width, height);
            for (var frame = 0; frame < 10; frame++) Loop.Step(.1f);
            var right = Display.Area.Width - 1;
            var bottom = Display.Area.Height - 1;
            var sides = new[] { Pixel(0, 9), Pixel(right, 9), Pixel(9, 0), Pixel(9, bottom) };
            // The background is green and the plate red, so more than a trace of green at a side
            // means that the plate doesn't reach it. Sizes are collected to report all of them
            // together.
            if (sides.Any(pixel => (pixel & 0xff00) > 0x500)) seams.Add((width, height));
            // A window of just this size has no bars.
            var picture = Display.Area.Size;
            Display.Resize(picture.Width, picture.Height);
            Assert.Equal(new(0, 0, picture.Width, picture.Height), Display.Area);
        }
        Assert.Empty(seams);
    }

    [Fact]
    public void A_zooming_camera_makes_new_images_only_once_it_holds_still_or_is_much_closer()
    {
        var eye = Eye();
        Put(Red, 0, 0);
        Display.Resize(640, 1136);
        for (var i = 0; i < 3; i++) Loop.Step(.1f);
        var images = Display.Painter.CachedImageCount;
        for (var i = 0; i < 20; i++)
        {
            // Magnifies by about 3 percent a frame, 1.84 times in all, which the existing image
            // has to serve.
            eye.Size *= .97f;
            Loop.Step(.1f);
            Assert.Equal(images, Display.Painter.CachedImageCount);
        }
        Assert.Equal((0xffff0000u, 0xff000000u), (Pixel(320 + 85, 568), Pixel(320 + 100, 568)));
        // Standing still for two seconds is the signal to paint a sharper image.
        for (var i = 0; i < 20; i++) Loop.Step(.1f);
        Assert.Equal(images + 1, Display.Painter.CachedImageCount);
        for (var i = 0; i < 40; i++)
        {
            eye.Size *= .97f;
            Loop.Step(.1f);
        }
        // Over these 40 frames the picture grows 3.4 times, yet only one image is added, not one
        // for each frame. The earlier ones are still counted.
        Assert.Equal(images + 2, Display.Painter.CachedImageCount);
    }

    [Fact]
    public void Zooming_out_from_a_detail_shows_the_whole_picture_at_once()
    {
        var eye = Eye();
        eye.Size = .5f;
        Put(Red, 0, 0).Size = new(8);
        Display.Resize(640, 1136);
        for (var i = 0; i < 20; i++) Loop.Step(.1f);
        // Grows the view by a fifth a frame, faster than images could follow at leisure. Each
        // frame is checked, as a missing part would show for only a moment.
        for (; eye.Size < 10; eye.Size *= 1.2f)
        {
            Loop.Step(.1f);
            var radius = (int)Math.Min(310, 3.9f * 568 / eye.Size);
            Assert.Equal((0xffff0000u, 0xffff0000u), (Pixel(320 - radius, 568 - radius), Pixel(320 + radius, 568 + radius)));
        }
    }

    [Fact]
    public void A_picture_much_larger_than_the_screen_is_sharp_and_has_no_seams()
    {
        var eye = Eye();
        eye.Size = .5f;
        var wall = Put(Red, 0, 0);
        wall.Sprite = Square(Red, Green);
        wall.Size = new(8);
        Display.Resize(640, 1136);
        for (var i = 0; i < 30; i++) Loop.Step(.1f);
        // Two pixels left and one right of the border the colours are already pure.
        Assert.Equal((0xffff0000u, 0xff00ff00u), (Pixel(318, 500), Pixel(321, 500)));
        for (var i = 0; i < 30; i++)
        {
            eye.Place.LocalPosition -= new Vector3(.0013f, .0007f, 0);
            Loop.Step(.1f);
            // Reads the red channel along a row and a column. Background shining through a joint
            // of less than a pixel would lower it.
            for (var x = 0; x < 300; x++) Assert.InRange(Pixel(x, 500) >> 16 & 255, 250u, 255u);
            for (var y = 0; y < 1136; y++) Assert.InRange(Pixel(300, y) >> 16 & 255, 250u, 255u);
        }
    }

    [Fact]
    public void After_a_window_is_resized_by_hand_only_images_of_its_last_size_are_prepared()
    {
        const int Pictures = 40;
        var canvas = Interface(Eye());
        for (var i = 0; i < Pictures; i++) Put(Red, canvas.Node, i % 5 * 128, i / 5 * 128, 120, 120);
        for (var height = 1100; height <= 1200; height++)
        {
            // A window this wide is limited by its height, so one more pixel of height changes the
            // size of all 40 pictures.
            Display.Resize(1000, height);
            Step();
        }
        // Even without any spare time, at least one image gets ready in each frame.
        for (var i = 0; i < Pictures; i++) Step();
        Assert.True(Display.IsReady);

        // Gives the painter no spare time after the frame, so progress can't depend on a fast
        // machine.
        static void Step()
        {
            Loop.Step(.1f);
            Display.UseSpareTime(0);
        }
    }

    [Fact]
    public void A_picture_that_starts_to_fade_in_delays_no_frame_and_is_ready_once_visible()
    {
        Eye();
        var slow = Put(Red, -1, 0);
        var quick = Put(Green, 1, 0);
        (slow.Color, quick.Color) = (Hex("#ffffff33"), Hex("#ffffff99"));
        Display.Resize(640, 1136);
        Loop.Step(.1f);
        // The first frame leaves out the faint red rather than wait for it, but shows green, 0x99
        // of 255.
        Assert.Equal((0u, 0x9900u), (Pixel(220, 568) & 0xffffff, Pixel(420, 568) & 0xffffff));
        for (var frame = 0; frame < 10; frame++) Loop.Step(.1f);
        Assert.Equal(0x330000u, Pixel(220, 568) & 0xffffff);
        // A visible picture that changes doesn't flicker.
        slow.Sprite = Square(Blue);
        Loop.Step(.1f);
        Assert.Equal(0x33u, Pixel(220, 568) & 0xffffff);
    }

    [Fact]
    public void An_image_that_was_shown_and_prepared_again_stays_cached_for_minutes()
    {
        const int Room = 1 << 20, Minute = 3600;
        var cache = new ImageCache();
        var workers = new WorkerThreads(1);
        var first = Show("Team 2");
        var left = Show("Team 3");
        cache.IsPreparing = true;
        Show("Team 2");
        // The loading screen still lies over the scene that is left.
        cache.IsCovered = true;
        // Asked for under the cover, this image isn't taken as needed for the next scene and may
        // expire.
        Show("Team 3");
        cache.IsPreparing = false;
        cache.IsCovered = false;
        // Meanwhile, a counter shows thousands of other texts.
        for (var i = 0; i < Minute; i++)
        {
            Show($"{i}");
            cache.PaintNew(workers);
            cache.FreeExpired(Room);
        }
        Assert.Same(first, Show("Team 2"));
        // A new object shows that the old one was dropped in the meantime.
        Assert.NotSame(left, Show("Team 3"));
        Assert.InRange(cache.Count, 2, Minute / 2);
        cache.Clear();

        CachedImage Show(string text)
        {
            var linear = Matrix3x2.Identity;
            var layout = TextLayout.Of(text, new() { Px = 40 }, 400, 100, Align.Left, Overflow.Grow);
            return cache.Get(new TextDrawing(layout, Hex(White), default), ref linear, 0xffffff);
        }
    }

    [Fact]
    public void Screenshots_without_a_window_do_not_fill_the_image_cache()
    {
        const int Shots = 40;
        Eye().Size = 5;
        var picture = Put(Red, 0, 0);
        for (var i = 0; i < Shots; i++)
        {
            // Four megabytes each.
            picture.Sprite = Square(Red, size: 1000 + i);
            Display.Render(640, 1136).Dispose();
            Loop.Step(.1f);
        }
        for (var i = 0; i < 120; i++) Loop.Step(.1f);
        Assert.InRange(Display.Painter.CachedImageCount, 1, Shots / 2);
    }

    [Fact]
    public void A_mask_as_large_as_the_screen_hides_nothing_behind_it()
    {
        Eye();
        Put(Green, 0, 2);
        var group = Node.Create("group");
        group.Add<SortGroup>();
        var mask = Node.Create("mask", group).Add<SpriteMask>();
        mask.Sprite = Square(White);
        // At 12 units the mask exceeds the height of the view, and its sprite is opaque. If it
        // were taken for a picture covering everything, green behind it would be left out.
        mask.Size = new(12);
        Put(Blue, 0, 0, parent: group).Mask = MaskMode.Inside;
        // Only a cached image is known to be opaque.
        Display.Render(640, 1136).Dispose();
        Assert.Equal([Green, Blue, Black], See((320, 368), (320, 568), (320, 768)));
    }

    [Fact]
    public void Partial_repaints_give_the_same_picture_as_a_full_one()
    {
        Eye();
        var group = Node.Create("group");
        group.Add<SortGroup>();
        Node.Create("mask", group).Add<SpriteMask>().Sprite = Square(White);
        var masked = Put(Blue, .2f, 0, parent: group);
        masked.Size = new(3);
        masked.Mask = MaskMode.Inside;
        Picture[] moving = [Put(Red, -1, 2), Put(Green, 1.3f, -2), masked];
        Put(White, 0, 2);
        Display.Resize(640, 1136);
        for (var frame = 1; frame < 12; frame++)
        {
            var picture = moving[frame % 3];
            // Moves by fractions of a pixel grid in changing directions, with y going by -.17, 0,
            // .17 or .34, so that the repainted regions differ from frame to frame.
            picture.Place.LocalPosition += new Vector3(.31f, .17f * (frame % 4 - 1), 0);
            // Frame 5 hides the masked picture and frame 10 the green one, so places where
            // something vanished have to be repainted as well.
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
        var eye = Eye();
        Put(Red, -1, 2);
        var moving = Put(Green, 0, -2);
        var canvas = Interface(eye).Node;
        Display.Resize(640, 1136);
        using var soft = Blur.Of(Loop.Run(Capture.Screen()));
        var picture = Node.Create("picture", canvas).Add<RawImage>();
        picture.Box.Size = Camera.Screen;
        picture.Texture = soft;
        var veil = Node.Create("veil", canvas).Add<Image>();
        veil.Box.Size = Camera.Screen;
        var popup = Put(White, canvas, 200, 200, 100, 100);
        for (var frame = 0; frame < 24; frame++)
        {
            picture.Color = Hex(White).WithAlpha(hasPictureBelow ? Math.Clamp(6 - Math.Abs(frame - 11), 0, 4) * .25f : 0);
            // The overlay appears, stays and goes, while one thing moves below it and one on top.
            veil.Color = Hex(Black).WithAlpha(Math.Clamp(6 - Math.Abs(frame - 11), 0, 4) * .2f);
            if (frame > 8) moving.Place.LocalPosition += new Vector3(.25f, 0, 0);
            popup.Box.Anchored += new Vector2(0, -20);
            Loop.Step(.1f);
            // Compares at frames 3, 7, 11, 15, 19 and 23: before, during and after the overlay,
            // including both fades.
            if (frame % 4 != 3) continue;
            AssertLikeFullRepaint();
        }
    }

    [Fact]
    public unsafe void A_changing_texture_does_not_repaint_the_rest_of_the_screen()
    {
        var screen = Eye("screen", 0, "Default");
        var viewer = Eye("viewer", 0, "UI");
        using var target = new RenderTarget(new Vector2(100));
        viewer.Target = target;
        var shown = Node.Create("shown", Interface(screen).Node).Add<RawImage>();
        shown.Box.Size = new(100, 100);
        shown.Texture = target;
        Display.Resize(640, 1136);
        for (var frame = 0; frame < 3; frame++) Loop.Step(.1f);
        // A colour that the scene doesn't contain. Written into the first pixel behind the
        // painter's back, it survives only as long as that corner isn't painted again.
        const uint Mark = 0xff123456;
        ((uint*)Display.Pixels)[0] = Mark;
        for (var frame = 0; frame < 3; frame++) Loop.Step(.1f);
        foreach (var (color, pixel) in new[] { (Red, 0xffff0000u), (Blue, 0xff0000ffu) })
        {
            // Nothing lies in the viewer's layer, so its texture is filled with this colour alone
            // and changes as a whole.
            viewer.Clear = Hex(color);
            Loop.Step(.1f);
            Assert.Equal(pixel, Pixel(320, 568));
        }
        Assert.Equal(Mark, Screen()[0]);
    }

    [Fact]
    public void A_texture_is_as_sharp_as_the_window_even_after_that_has_changed()
    {
        var screen = Eye("screen", 0, "Default");
        var viewer = Eye("viewer", 0, "UI");
        viewer.Clear = Hex(Red);
        using var target = new RenderTarget(new Vector2(100, 50));
        viewer.Target = target;
        var shown = Node.Create("shown", Interface(screen).Node).Add<RawImage>();
        shown.Box.Size = new(100, 50);
        shown.Texture = target;
        // The window is square, so its height sets the scale: 2272 is twice 1136 and turns a
        // target of 100 by 50 into 200 by 100 pixels.
        foreach (var (height, pixels) in new[] { (1136, (100, 50)), (2272, (200, 100)), (568, (50, 25)) })
        {
            Display.Resize(height, height);
            Loop.Step(.1f);
            Assert.Equal((pixels, 0xffff0000u), ((target.Width, target.Height), Pixel(Display.Area.Width / 2, height / 2)));
        }
    }

    [Fact]
    public void Shaking_scenery_shows_the_picture_behind_it_at_the_side()
    {
        var canvas = Interface(Eye()).Node;
        Put(Red, canvas, 0, 0, 640, 1136);
        var front = Put(Green, canvas, 0, 0, 640, 1136);
        Put(Blue, canvas, 0, 500, 40, 40);
        // A shift of 12 uncovers the red picture behind by 12 pixels on one side, which includes x
        // = 5 or x = 635. Blue lies on top and mustn't be affected.
        foreach (var (x, y) in new[] { (0, 0), (12, 0), (-12, 7), (200, 0) })
        {
            front.Box.Anchored += new Vector2(x, y);
            Assert.Equal([x > 0 ? Red : Green, x < 0 ? Red : Green, Blue, Green], See((5, 700), (635, 700), (5, 520), (320, 700)));
            // Puts the scenery back, so that the shifts don't add up.
            front.Box.Anchored -= new Vector2(x, y);
        }
    }

    [Fact]
    public void A_rotated_texture_paints_nothing_around_itself()
    {
        var shown = Node.Create("shown", Interface(Eye()).Node).Add<RawImage>();
        // 2500 pixels of 50 by 50, each given as alpha, red, green and blue.
        shown.Texture = Texture.From(50, 50, [.. Enumerable.Repeat(new byte[] { 255, 255, 0, 0 }, 2500).SelectMany(pixel => pixel)]);
        shown.Box.Size = new(200, 200);
        shown.Place.LocalAngles = new(0, 0, 30);
        Display.Resize(640, 1136);
        Loop.Step(.1f);
        var screen = Screen();
        // Only red and black may occur. Any green or blue would be something painted beyond the
        // texture.
        Assert.DoesNotContain(screen, pixel => (pixel & 0xffff) != 0);
        // Turning keeps the area of 200 * 200 = 40,000 pixels. Those on the rim count if they are
        // more than half red, hence the margin.
        Assert.InRange(screen.Count(pixel => (pixel & 0xff0000) > 0x800000), 39_000, 41_500);
    }

    [Fact]
    public void Of_many_new_pictures_at_once_some_appear_a_few_frames_later_the_nearest_last()
    {
        Eye();
        Display.Resize(640, 1136);
        Picture[] large = [Put(Red, 0, 2), Put(Green, 0, 0), Put(Blue, 0, -2)];
        foreach (var picture in large) picture.Size = new(5.9f);
        var small = Put(White, 0, -2);
        small.Size = new(.5f);
        Loop.Step(.1f);
        // Green, blue and white would all cover y = 768, but nothing is there yet. White is small
        // and still waits for the large ones below it.
        Assert.Equal((0xff0000u, 0u), (Pixel(320, 200) & 0xffffff, Pixel(320, 768) & 0xffffff));
        for (var frame = 0; frame < 10; frame++) Loop.Step(.1f);
        Assert.Equal((0xffffffu, 0x0000ffu), (Pixel(320, 768) & 0xffffff, Pixel(320, 850) & 0xffffff));
    }

    [Fact]
    public void A_cached_icon_waits_for_the_panel_below_it_and_a_shadow_for_the_panel_that_casts_it()
    {
        var eye = Eye();
        Display.Resize(640, 1136);
        var icon = Put(Blue, 0, -2, -1);
        icon.Size = new(.5f);
        for (var frame = 0; frame < 3; frame++) Loop.Step(.1f);
        // Hides the icon after it has been painted, so that its image is ready before those of the
        // panels.
        icon.Node.Active = false;
        for (var frame = 0; frame < 3; frame++) Loop.Step(.1f);
        Put(Red, 0, 2).Size = new(5.9f);
        var shadow = Put(White, 0, -2, -.2f);
        shadow.Color = Hex(Green);
        // Same sprite as the shadow, 10 pixels to the right and nearer, so the shadow is seen only
        // at its left rim, as at x = 30.
        var panel = Put(White, .1f, -2, -.5f);
        panel.Sprite = shadow.Sprite;
        shadow.Size = new(5.9f);
        panel.Size = new(5.9f);
        icon.Node.Active = true;
        var front = Interface(eye);
        front.Order = 1;
        var line = Node.Create("line", front.Node).Add<Image>();
        (line.Box.Size, line.Box.Anchored, line.Color) = (new(100, 10), new(0, -332), Hex(Red));
        Loop.Step(.1f);
        // Neither the ready icon, the shadow nor the plain line may appear before the panel they
        // belong with.
        Assert.Equal((0u, 0u, 0u), (Pixel(320, 768) & 0xffffff, Pixel(30, 768) & 0xffffff, Pixel(320, 900) & 0xffffff));
        for (var frame = 0; frame < 10; frame++) Loop.Step(.1f);
        Assert.Equal(0xff0000u, Pixel(320, 900) & 0xffffff);
        Assert.Equal((0x0000ffu, 0x00ff00u), (Pixel(320, 768) & 0xffffff, Pixel(30, 768) & 0xffffff));
    }

    /// <summary>
    /// Expects a window of 640 by 1136. Two quiet steps let moved things come to rest, as moving
    /// ones are painted more softly. Resizing to nothing and back discards the painted frame, so
    /// the next step paints everything anew, and the two have to be equal in each pixel.
    /// </summary>
    static void AssertLikeFullRepaint()
    {
        Loop.Step(.1f);
        Loop.Step(.1f);
        var bitByBit = Screen();
        Display.Resize(0, 0);
        Display.Resize(640, 1136);
        Loop.Step(.1f);
        Assert.Equal(bitByBit, Screen());
    }

    /// <summary>
    /// Copies the area row by row, so the result stays as it is when the window is painted again.
    /// </summary>
    static uint[] Screen() =>
        [.. from y in Enumerable.Range(0, Display.Area.Height) from x in Enumerable.Range(0, Display.Area.Width) select Pixel(x, y)];

    /// <summary>
    /// Reads alpha, red, green and blue as one number, such as 0xffff0000 for red. Rows are
    /// RowBytes apart, which needn't be four times the width. Nothing checks the range, so x and y
    /// have to lie within Display.Area, counted from its upper left corner.
    /// </summary>
    static unsafe uint Pixel(int x, int y) => ((uint*)(Display.Pixels + y * Display.RowBytes))[x];
}
