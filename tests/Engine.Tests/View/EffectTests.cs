/*
 * Checks particles, trails, render targets, captures, blur, quads and rotating pictures by the
 * colours they leave at chosen points. Tests advance time by hand with Loop.Step or Loop.RunFor,
 * so ages and distances can be calculated exactly enough to pick those points. Sparks builds the
 * particle systems, and Pixel reads a texture, while ColorAt and ColorsAt look at the view of 640
 * by 1136 pixels with 100 to a unit. Time.Scale, the layer names and the window size are shared
 * static state.
 */
namespace Engine.Tests.View;

public sealed class EffectTests : PictureTest
{
    /// <summary>
    /// Makes particles that stand still and live for half a second. The action runs last, so it can
    /// override these values as well as add a burst or a rate.
    /// </summary>
    static Particles Sparks(Action<Particles> set)
    {
        var node = Node.Create("sparks");
        var sparks = node.Add<Particles>();
        (sparks.Sprite, sparks.Speed, sparks.Life, sparks.Diameter, sparks.EndColor) = (Square(Red), 0, .5f, .5f, ParseColor(White));
        set(sparks);
        return sparks;
    }

    [Fact]
    public void Particles_of_a_burst_live_their_time_and_stay_where_they_appeared()
    {
        AddCamera();
        var sparks = Sparks(s => s.Burst = 3);
        Assert.Equal(Red, ColorAt(320, 568));
        // The node moves 200 pixels to the right, but the three living particles stay at x = 320.
        sparks.Place.LocalPosition = new(2, 0, 0);
        Loop.Step(.2f);
        Assert.Equal([Red, Black], ColorsAt((320, 568), (520, 568)));
        // Playing again adds a burst at the new place without removing the first one: 3 + 3 = 6.
        sparks.Play();
        Assert.Equal([Red, Red], ColorsAt((320, 568), (520, 568)));
        Assert.Equal(6, sparks.Count);
        // With time stopped, two seconds age nothing. Afterwards .6 seconds exceed the life of .5
        // and both bursts end.
        Time.Scale = 0;
        Loop.RunFor(2);
        Assert.True(sparks.IsPlaying);
        Time.Scale = 1;
        Loop.RunFor(.6f);
        Assert.False(sparks.IsPlaying);
        Assert.Equal(Black, ColorAt(320, 568));
    }

    [Fact]
    public void Gravity_pulls_particles_down()
    {
        AddCamera();
        Sparks(s => (s.Burst, s.Gravity, s.Life, s.EndColor) = (1, 4, 10, ParseColor(Red)));
        Loop.Step(.01f);
        // After one second the fall is half of 4 times 1 squared, 2 units or 200 pixels. The
        // particle reaches 25 pixels to each side, which leaves room for the error of 60 small
        // steps.
        for (var i = 0; i < 60; i++) Loop.Step(1 / 60f);
        Assert.Equal([Black, Red], ColorsAt((320, 568), (320, 568 + 200)));
    }

    [Fact]
    public void Particles_are_emitted_until_Stop_and_all_disappear_with_an_inactive_node()
    {
        var sparks = Sparks(s => (s.Rate, s.Life) = (60, 10));
        Loop.RunFor(1);
        // A rate of 60 gives about 60 particles in a second. Their life of 10 seconds keeps them
        // alive through the next one, so the count after Stop shows only whether emission has
        // ended.
        Assert.InRange(sparks.Count, 57, 61);
        sparks.Stop();
        Loop.RunFor(1);
        Assert.InRange(sparks.Count, 57, 61);
        // Deactivating discards the particles and activating starts again. Half a second gives
        // about 30; had the old ones survived, there would be about 90.
        sparks.Node.Active = false;
        Assert.False(sparks.IsPlaying);
        sparks.Node.Active = true;
        Loop.RunFor(.5f);
        Assert.InRange(sparks.Count, 27, 31);
        Assert.Equal(new Spread(.4f, .8f), Spread.Parse(".4 .8", null));
    }

    [Fact]
    public void A_trail_follows_its_node_and_catches_up()
    {
        AddCamera();
        var node = Node.Create("shot");
        var trail = node.Add<Trail>();
        (trail.Width, trail.Life, trail.Start, trail.End) = (.4f, .5f, ParseColor(Red), ParseColor(Red));
        Loop.Step(.01f);
        for (var i = 1; i <= 10; i++)
        {
            // Ten steps of .2 end at x = 520 after .3 seconds, less than the trail's life of .5,
            // so the trail still covers x = 500. It is 40 pixels wide, which leaves y = 600
            // outside.
            node.Place.LocalPosition = new(i * .2f, 0, 0);
            Loop.Step(.03f);
        }
        // Dots over dots come close to the full colour.
        Assert.StartsWith("#f", ColorAt(500, 568));
        Assert.Equal(Black, ColorAt(500, 600));
        Loop.RunFor(1);
        Assert.Equal(Black, ColorAt(500, 568));
    }

    [Fact]
    public void A_render_target_shows_its_camera_and_nothing_once_disposed()
    {
        Layers.Name(5, "Viewer");
        var screen = AddCamera("screen", 0, "Default");
        screen.Clear = ParseColor(Blue);
        var viewer = AddCamera("viewer", 0, "Viewer");
        viewer.Size = 1;
        // The viewer stands 100 units away, beside its figure. It sees 2 units of height, which
        // fill the 200 pixels of the target, so the figure of one unit covers x from 270 to 370.
        viewer.Place.LocalPosition = new(100, 0, 0);
        using var target = new RenderTarget(new Vector2(200));
        viewer.Target = target;
        var figure = AddPicture(Red, 100, 0);
        figure.Node.SetLayer("Viewer");

        var shown = Node.Create("shown", AddCanvas(screen).Node).Add<RawImage>();
        shown.Box.Size = new(200, 200);
        shown.Texture = target;
        // One unit of two in the middle, the rest is transparent.
        Assert.Equal([Red, Blue, Blue], ColorsAt((320, 568), (240, 568), (100, 100)));
        figure.Sprite = Square(Green);
        Assert.Equal(Green, ColorAt(320, 568));
        // The using declaration disposes the target once more at the end, so a second call has to
        // be harmless.
        target.Dispose();
        Assert.Equal(Blue, ColorAt(320, 568));
    }

    [Fact]
    public void A_capture_has_the_reference_size_and_its_blur_the_size_of_the_window()
    {
        AddCamera().Clear = ParseColor(Blue);
        AddPicture(Red, 0, 0).Size = new(2);
        // The window has half the reference size. The capture ignores that, but the blurred copy
        // follows it.
        Display.Resize(320, 568);
        using var picture = Loop.Run(Capture.Screen());
        Assert.Equal((640, 1136), (picture.Width, picture.Height));
        Assert.Equal([255, 255, 0, 0], Pixel(picture, 320, 568));
        Assert.Equal([255, 0, 0, 255], Pixel(picture, 320, 700));
        using var soft = Blur.Of(picture);
        Assert.Equal((320, 568), (soft.Width, soft.Height));
        Assert.Equal([255, 255, 0, 0], Pixel(soft, 160, 284));
        // Red ends at y = 668, which is 334 in the half-size copy. On the edge itself, red is
        // mixed about evenly with blue, so its channel lies near 127.
        Assert.InRange(Pixel(soft, 160, 334)[1], 90, 165);
        using var alone = Loop.Run(Capture.Camera(Camera.Main ?? Node.Create("small").Add<Camera>(), 64, 113));
        Assert.Equal([255, 255, 0, 0], Pixel(alone, 32, 56));
        // Capturing one camera leaves the background transparent instead of filling it with the
        // blue of Clear.
        Assert.Equal([0, 0, 0, 0], Pixel(alone, 2, 2));
    }

    [Fact]
    public void A_blurred_camera_leaves_the_pictures_of_the_camera_above_sharp()
    {
        Layers.Name(5, "Above");
        AddPicture(Red, 0, 0).Size = new(2);
        var lower = AddCamera("lower", 0, "Default");
        AddCamera("upper", 1, "Above");
        AddPicture(Green, 0, 1).Node.SetLayer("Above");
        // The edge of red lies at y = 668. The points 8 pixels above and below it are pure, and
        // the blur has to mix the colours between them.
        Assert.Equal([Red, Black], ColorsAt((320, 660), (320, 676)));
        lower.Blurred = true;
        Assert.DoesNotContain(ColorAt(320, 668), (string[])[Red, Black]);
        // Its edge is as sharp as before.
        Assert.Equal(Green, ColorAt(320, 420));
    }

    /// <summary>
    /// Cuts out the four bytes of one pixel in the order alpha, red, green, blue. Rows follow each
    /// other without gaps; x and y have to lie within the texture.
    /// </summary>
    static byte[] Pixel(Texture texture, int x, int y) => texture.Pixels[((y * texture.Width + x) * 4)..((y * texture.Width + x) * 4 + 4)];

    [Fact]
    public void A_quad_shows_a_colour_with_an_outline_or_a_repeating_texture()
    {
        AddCamera();
        var quad = Node.Create("tile").Add<Quad>();
        quad.Material = new() { Color = ParseColor(Green), Outline = ParseColor(Red), OutlineWidth = .1f };
        // The quad spans x from 270 to 370. Its outline lies inside that: 273 is red and 265 is
        // empty.
        Assert.Equal([Green, Red, Black], ColorsAt((320, 568), (273, 568), (265, 568)));
        // x moves by half of y: the upper edge runs to the right.
        quad.Material.Shear = Matrix4x4.Identity with { M21 = .5f };
        quad.Material.OutlineWidth = 0;
        // At y = 525, .43 units above the middle, the quad is shifted right by about 21 pixels and
        // spans 291 to 391. At y = 610 it is shifted left by the same amount.
        Assert.Equal([Black, Green, Green, Black], ColorsAt((280, 525), (380, 525), (260, 610), (360, 610)));

        quad.Material = new() { Texture = Texture.Of(Square(Red, Green)) };
        Assert.Equal([Red, Green], ColorsAt((280, 568), (360, 568)));
        quad.Material.Offset = new(.5f, 0);
        Assert.Equal([Green, Red], ColorsAt((280, 568), (360, 568)));
        // Only the fraction counts: -1.75 acts like .25. At x = 300 the texture is read at .3 +
        // .25 = .55, in the green half, and at x = 360 at 1.15, which wraps to .15 in the red
        // half.
        quad.Material.Offset = new(-1.75f, 0);
        Assert.Equal([Red, Green, Green, Red], ColorsAt((280, 568), (300, 568), (340, 568), (360, 568)));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(30)]
    [InlineData(200)]
    public void A_rotating_picture_looks_like_one_at_rest(float degrees)
    {
        AddCamera();
        var picture = AddPicture(Red, 0, 0);
        picture.Sprite = Square(Red, Green);
        // At half alpha a pixel painted twice would stand out, as it would be covered by 75
        // instead of 50 percent.
        picture.Color = ParseColor("#ffffff80");
        picture.Place.LocalAngles = new(0, 0, degrees);
        Loop.Step(0);
        var still = Shot();
        // In a window, the first frame is painted like anything that moves.
        Display.Resize(640, 1136);
        picture.Node.Active = false;
        Loop.Step(0);
        picture.Node.Active = true;
        // Turning by 5 degrees in the last step makes the window paint the picture as a moving
        // one, at the same angle as the still image.
        picture.Place.LocalAngles = new(0, 0, degrees - 5);
        Loop.Step(0);
        picture.Place.LocalAngles = new(0, 0, degrees);
        Loop.Step(0);
        using var window = Display.CaptureFrame();
        using var texture = new Texture(window);
        var moving = texture.Pixels;
        var far = 0;
        // Compares single bytes. The limit of 900 is tiny beside the 2.9 million bytes of the
        // image, while the outline of the square alone is 400 pixels long.
        for (var i = 0; i < moving.Length; i++)
            if (Math.Abs(moving[i] - still[i]) > 40) far++;
        // Only along the edges, which the two ways soften differently.
        Assert.InRange(far, 0, 900);

        static byte[] Shot()
        {
            using var texture = new Texture(Display.Render(640, 1136));
            return texture.Pixels;
        }
    }
}
