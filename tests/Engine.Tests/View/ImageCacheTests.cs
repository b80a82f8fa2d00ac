/*
 * Checks when painted images are made, reused, delayed and freed. Most tests give Display a
 * window, step the loop and then read window pixels or the painter's count of cached images; one
 * drives an ImageCache directly with its own worker thread. Results depend on the number of
 * frames, since new images may appear some frames after they are first needed, so the loops that
 * only step are part of each scenario. A unit takes 568 / Size pixels in a window of 640 by 1136.
 */
namespace Engine.Tests.View;

public sealed class ImageCacheTests : PictureTest
{
    [Fact]
    public void A_zooming_camera_makes_new_images_only_once_it_holds_still_or_is_much_closer()
    {
        var eye = AddCamera();
        AddPicture(Red, 0, 0);
        Display.Resize(640, 1136);
        // Lets the first images settle, so that the count below is a steady base.
        for (var i = 0; i < 3; i++) Loop.Step(.1f);
        var images = Display.Painter.CachedImageCount;
        for (var i = 0; i < 20; i++)
        {
            // Twenty steps give .97^20 = .54, so the picture grows 1.84 times without a new image;
            // the old one is stretched.
            eye.Size *= .97f;
            Loop.Step(.1f);
            Assert.Equal(images, Display.Painter.CachedImageCount);
        }
        // Half the picture is now 50 * 1.84 = 92 pixels wide. So 85 is inside and 100 outside: the
        // size on the screen is right although the image is old.
        Assert.Equal((0xffff0000u, 0xff000000u), (WindowPixel(320 + 85, 568), WindowPixel(320 + 100, 568)));
        // Two seconds of rest bring exactly one new image at the present size.
        for (var i = 0; i < 20; i++) Loop.Step(.1f);
        Assert.Equal(images + 1, Display.Painter.CachedImageCount);
        for (var i = 0; i < 40; i++)
        {
            // Forty steps magnify 3.4 times beyond that image. This is too much to stretch, so one
            // more is made while the camera still moves.
            eye.Size *= .97f;
            Loop.Step(.1f);
        }
        Assert.Equal(images + 2, Display.Painter.CachedImageCount);
    }

    [Fact]
    public void Zooming_out_from_a_detail_shows_the_whole_picture_at_once()
    {
        var eye = AddCamera();
        eye.Size = .5f;
        AddPicture(Red, 0, 0).Size = new(8);
        Display.Resize(640, 1136);
        // At 1136 pixels to a unit the picture is over 9000 pixels wide. During these frames
        // nothing but a detail of it is on the screen.
        for (var i = 0; i < 20; i++) Loop.Step(.1f);
        for (; eye.Size < 10; eye.Size *= 1.2f)
        {
            Loop.Step(.1f);
            // Looks at two opposite corners, 3.9 of the picture's 4 units from the middle, or 310
            // pixels if that is less. The limit applies until Size reaches 7.7, where the radius
            // becomes 287.
            var radius = (int)Math.Min(310, 3.9f * 568 / eye.Size);
            Assert.Equal((0xffff0000u, 0xffff0000u), (WindowPixel(320 - radius, 568 - radius), WindowPixel(320 + radius, 568 + radius)));
        }
    }

    [Fact]
    public void A_picture_much_larger_than_the_screen_is_sharp_and_has_no_seams()
    {
        var eye = AddCamera();
        eye.Size = .5f;
        var wall = AddPicture(Red, 0, 0);
        wall.Sprite = Square(Red, Green);
        wall.Size = new(8);
        Display.Resize(640, 1136);
        for (var i = 0; i < 30; i++) Loop.Step(.1f);
        // The border between the colours lies at x = 320. An enlarged small image would mix them
        // over more than these few pixels.
        Assert.Equal((0xffff0000u, 0xff00ff00u), (WindowPixel(318, 500), WindowPixel(321, 500)));
        for (var i = 0; i < 30; i++)
        {
            // Moves by about 1.5 and .8 pixels, so that any joints land between whole pixels. The
            // camera goes left, which keeps red under all points tested; a gap would let the
            // background darken them.
            eye.Place.LocalPosition -= new Vector3(.0013f, .0007f, 0);
            Loop.Step(.1f);
            for (var x = 0; x < 300; x++) Assert.InRange(WindowPixel(x, 500) >> 16 & 255, 250u, 255u);
            for (var y = 0; y < 1136; y++) Assert.InRange(WindowPixel(300, y) >> 16 & 255, 250u, 255u);
        }
    }

    [Fact]
    public void After_a_window_is_resized_by_hand_only_images_of_its_last_size_are_prepared()
    {
        const int Pictures = 40;
        var canvas = AddCanvas(AddCamera());
        for (var i = 0; i < Pictures; i++) AddImage(Red, canvas.Node, i % 5 * 128, i / 5 * 128, 120, 120);
        // Here the height decides the scale, so each of the 101 sizes needs other images. If they
        // all queued up, the 40 frames below couldn't finish 40 pictures.
        for (var height = 1100; height <= 1200; height++)
        {
            Display.Resize(1000, height);
            Step();
        }
        // Even without any spare time, at least one image gets ready in each frame.
        for (var i = 0; i < Pictures; i++) Step();
        Assert.True(Display.IsReady);

        static void Step()
        {
            Loop.Step(.1f);
            Display.UseSpareTime(0);
        }
    }

    [Fact]
    public void A_picture_that_starts_to_fade_in_delays_no_frame_and_is_ready_once_visible()
    {
        AddCamera();
        var slow = AddPicture(Red, -1, 0);
        var quick = AddPicture(Green, 1, 0);
        (slow.Color, quick.Color) = (ParseColor("#ffffff33"), ParseColor("#ffffff99"));
        Display.Resize(640, 1136);
        Loop.Step(.1f);
        // Alpha 0x33 is faint enough to wait, so red is still missing after one frame. Green at
        // 0x99 would be missed and is there at once.
        Assert.Equal((0u, 0x9900u), (WindowPixel(220, 568) & 0xffffff, WindowPixel(420, 568) & 0xffffff));
        for (var frame = 0; frame < 10; frame++) Loop.Step(.1f);
        Assert.Equal(0x330000u, WindowPixel(220, 568) & 0xffffff);
        // A visible picture that changes doesn't flicker.
        slow.Sprite = Square(Blue);
        // Although just as faint, the new sprite has to appear in this very frame, as the picture
        // was already visible.
        Loop.Step(.1f);
        Assert.Equal(0x33u, WindowPixel(220, 568) & 0xffffff);
    }

    [Fact]
    public void An_image_that_was_shown_and_prepared_again_stays_cached_for_minutes()
    {
        // A minute is counted in frames, 60 to the second.
        const int Room = 1 << 20, Minute = 3600;
        var cache = new ImageCache();
        var workers = new WorkerThreads(1);
        var first = Show("Team 2");
        var left = Show("Team 3");
        cache.IsPreparing = true;
        // Being asked for again while preparing, and not covered, is what keeps this image. Team 3
        // is asked for again only while covered, which doesn't count.
        Show("Team 2");
        // The loading screen still lies over the scene that is left.
        cache.IsCovered = true;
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
        Assert.NotSame(left, Show("Team 3"));
        // The two team texts make up the minimum of 2. The maximum shows that most of the 3600
        // counter texts have been freed.
        Assert.InRange(cache.Count, 2, Minute / 2);
        cache.Clear();

        // Asks for the image of a text in the same size, colour and transform each time, so the
        // text alone decides whether a cached image fits.
        CachedImage Show(string text)
        {
            var linear = Matrix3x2.Identity;
            var layout = TextLayout.Of(text, new() { Px = 40 }, 400, 100, Align.Left, Overflow.Grow);
            return cache.Get(new TextDrawing(layout, ParseColor(White), default), ref linear, 0xffffff);
        }
    }

    [Fact]
    public void Screenshots_without_a_window_do_not_fill_the_image_cache()
    {
        const int Shots = 40;
        AddCamera().Size = 5;
        var picture = AddPicture(Red, 0, 0);
        for (var i = 0; i < Shots; i++)
        {
            // Four megabytes each.
            picture.Sprite = Square(Red, size: 1000 + i);
            Display.Render(640, 1136).Dispose();
            Loop.Step(.1f);
        }
        // Twelve more seconds give unused images time to expire. The current picture keeps at
        // least one in the cache.
        for (var i = 0; i < 120; i++) Loop.Step(.1f);
        Assert.InRange(Display.Painter.CachedImageCount, 1, Shots / 2);
    }

    [Fact]
    public void Of_many_new_pictures_at_once_some_appear_a_few_frames_later_the_nearest_last()
    {
        AddCamera();
        Display.Resize(640, 1136);
        Picture[] large = [AddPicture(Red, 0, 2), AddPicture(Green, 0, 0), AddPicture(Blue, 0, -2)];
        foreach (var picture in large) picture.Size = new(5.9f);
        var small = AddPicture(White, 0, -2);
        small.Size = new(.5f);
        Loop.Step(.1f);
        // At y = 200 only red lies. At y = 768 green, blue and white overlap, and none is shown
        // yet: even the small white one waits, as it would otherwise float over a gap.
        Assert.Equal((0xff0000u, 0u), (WindowPixel(320, 200) & 0xffffff, WindowPixel(320, 768) & 0xffffff));
        for (var frame = 0; frame < 10; frame++) Loop.Step(.1f);
        Assert.Equal((0xffffffu, 0x0000ffu), (WindowPixel(320, 768) & 0xffffff, WindowPixel(320, 850) & 0xffffff));
    }

    [Fact]
    public void A_cached_icon_waits_for_the_panel_below_it_and_a_shadow_for_the_panel_that_casts_it()
    {
        var eye = AddCamera();
        Display.Resize(640, 1136);
        var icon = AddPicture(Blue, 0, -2, -1);
        icon.Size = new(.5f);
        for (var frame = 0; frame < 3; frame++) Loop.Step(.1f);
        // The hidden icon's image stays cached, so it could be shown at once when the icon
        // returns.
        icon.Node.Active = false;
        for (var frame = 0; frame < 3; frame++) Loop.Step(.1f);
        AddPicture(Red, 0, 2).Size = new(5.9f);
        var shadow = AddPicture(White, 0, -2, -.2f);
        shadow.Color = ParseColor(Green);
        var panel = AddPicture(White, .1f, -2, -.5f);
        // Shadow and panel share one sprite, but the panel lies 10 pixels further right. Only the
        // shadow covers x = 30.
        panel.Sprite = shadow.Sprite;
        shadow.Size = new(5.9f);
        panel.Size = new(5.9f);
        icon.Node.Active = true;
        var front = AddCanvas(eye);
        front.Order = 1;
        var line = Node.Create("line", front.Node).Add<Image>();
        (line.Box.Size, line.Box.Anchored, line.Color) = (new(100, 10), new(0, -332), ParseColor(Red));
        Loop.Step(.1f);
        // Icon, shadow and line are all held back for the panel. The line needs no sprite and
        // belongs to a canvas in front, yet it waits as well.
        Assert.Equal((0u, 0u, 0u), (WindowPixel(320, 768) & 0xffffff, WindowPixel(30, 768) & 0xffffff, WindowPixel(320, 900) & 0xffffff));
        for (var frame = 0; frame < 10; frame++) Loop.Step(.1f);
        Assert.Equal(0xff0000u, WindowPixel(320, 900) & 0xffffff);
        Assert.Equal((0x0000ffu, 0x00ff00u), (WindowPixel(320, 768) & 0xffffff, WindowPixel(30, 768) & 0xffffff));
    }
}
