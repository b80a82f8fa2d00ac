/*
 * Paints the same thing twice, once with Skia or a simpler blitter call and once with the blitter
 * call under test, and limits the largest difference of any colour byte. Blitted does the
 * blitter's part: it runs the drawing with four and, where AVX2 exists, again for the eight-pixel
 * path, and demands equal bytes. Leaf and Panel supply the images, and CreateTarget a fresh
 * background for each picture. Two further tests draw images that lie at the edge of guarded
 * memory, where the aim is to catch reads outside the image.
 */
using System.Runtime.Intrinsics.X86;
using SkiaSharp;

namespace Engine.Tests.View;

/// <summary>Compares the blitter with what Skia paints, and its results with and without AVX2 with each other.</summary>
public sealed class BlitterTests
{
    const int Size = 90;
    /// <summary>
    /// Smaller than the target on each side, so that painting beyond the window changes pixels that
    /// the comparison also covers.
    /// </summary>
    static readonly SKRectI Window = new(3, 5, 83, 79);

    /// <summary>
    /// Matrices multiply from left to right, so the image is first scaled, mirrored or turned about
    /// its own corner and then moved.
    /// </summary>
    public static TheoryData<string, Matrix3x2> Places => new()
    {
        { "in its place", Matrix3x2.CreateTranslation(20, 17) },
        { "between two pixels", Matrix3x2.CreateTranslation(20.4f, 17.7f) },
        { "over the window's side", Matrix3x2.CreateTranslation(-9.5f, 60) },
        { "larger", Matrix3x2.CreateScale(1.3f, 1.1f) * Matrix3x2.CreateTranslation(9.2f, 11) },
        { "smaller", Matrix3x2.CreateScale(.6f) * Matrix3x2.CreateTranslation(30.3f, 21) },
        { "much larger", Matrix3x2.CreateScale(2.3f, 1.9f) * Matrix3x2.CreateTranslation(2.2f, 4) },
        { "half as large", Matrix3x2.CreateScale(.52f, .7f) * Matrix3x2.CreateTranslation(40.7f, 21) },
        { "mirrored", Matrix3x2.CreateScale(-1, 1) * Matrix3x2.CreateTranslation(70, 17) },
        { "turned", Matrix3x2.CreateRotation(.6f) * Matrix3x2.CreateTranslation(45, 8) },
    };

    [Theory]
    [MemberData(nameof(Places))]
    public void The_blitter_paints_an_image_like_Skia(string place, Matrix3x2 matrix)
    {
        foreach (var image in (CachedImage[])[Leaf(), Panel()])
        {
            using var painted = image;
            Compare(place, matrix, image);
            // Finish finds the transparent margin and an area of one colour, which are painted in other ways.
            image.Finish();
            Compare(place, matrix, image);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_doubled_image_looks_like_one_that_is_scaled_by_two(bool adds)
    {
        using var image = Leaf();
        var window = new SKRectI(8, 5, 83, 70);
        // The shift is applied before the doubling, so the corner lands at (6, 2). The image then
        // reaches to (92, 76) and is cut by the window on all four sides.
        using var wanted = Blitted(target => Blitter.Draw(target, image.Raster,
            Matrix3x2.CreateTranslation(3, 1) * Matrix3x2.CreateScale(2), new(uint.MaxValue, false, adds), window));
        using var painted = Blitted(target => Blitter.DrawDoubled(target, image.Raster, 3, 1, adds, window));
        Assert.True(LargestDifference(wanted, painted) < 5, $"{LargestDifference(wanted, painted)}");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Areas_of_any_width_are_filled_like_by_Skia(bool adds)
    {
        var color = new SKColor(240, 130, 20, 100);
        using var wanted = CreateTarget();
        using var paint = new SKPaint { Color = color, BlendMode = adds ? SKBlendMode.Plus : SKBlendMode.SrcOver };
        // Widths from 1 to 20 cover areas below, at and between multiples of four and eight
        // pixels. Each is three rows high and starts four rows below the last, so they never
        // overlap; the lowest ends at row 83.
        var areas = Enumerable.Range(1, 20).Select(width => SKRectI.Create(7, width * 4, width, 3)).ToList();
        foreach (var area in areas) wanted.CanvasOf(0).DrawRect(area, paint);
        using var painted = Blitted(target => areas.ForEach(area => Blitter.Fill(target, area, color, adds)));
        Assert.True(LargestDifference(wanted, painted) < 3, $"{LargestDifference(wanted, painted)}");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_image_is_masked_like_by_Skia(bool isInside)
    {
        using var leaf = Leaf();
        using var shape = new PixelBuffer(Size, Size);
        // The shape must be transparent around the leaf, since masking works on the whole target:
        // the inside mode erases there and the outside mode keeps it.
        shape.Clear();
        shape.CanvasOf(0).DrawImage(leaf.Image, 20, 17, SKSamplingOptions.Default);
        using var wanted = CreateTarget();
        using var shown = SKImage.FromPixels(shape.Info, shape.Pixels, shape.RowBytes);
        using var paint = new SKPaint { BlendMode = isInside ? SKBlendMode.DstIn : SKBlendMode.DstOut };
        wanted.CanvasOf(0).DrawImage(shown, 0, 0, SKSamplingOptions.Default, paint);
        using var painted = Blitted(target => Blitter.Mask(target, shape.Raster, isInside));
        Assert.True(LargestDifference(wanted, painted) < 3, $"{LargestDifference(wanted, painted)}");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Drawing_a_small_image_reads_only_its_own_memory(bool atEnd)
    {
        if (OperatingSystem.IsWindows()) return;    // there, pages are protected in another way
        using var memory = new GuardedMemory(1);
        for (var width = 1; width <= 9; width++)
        {
            // The widths 1 to 9 lie on both sides of one step of four and of eight pixels, where
            // reading a whole group would leave the row.
            var image = Small(memory, width, 3, atEnd);
            foreach (var scale in (float[])[1, .7f, .51f, .3f, 1.6f, -1])
            {
                // The images lie at every eighth of a pixel.
                using var painted = Blitted(target =>
                {
                    for (var i = 0; i < 64; i++)
                    {
                        // Eight columns and eight rows give each pair of eighths once. For i = 11
                        // the image lies at (35.375, 17.125), as the row comes from an integer
                        // division.
                        var matrix = Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(8 + i % 8 * 9.125f, 8 + i / 8 * 9.125f);
                        Blitter.Draw(target, image, matrix, new(uint.MaxValue, false, false), Window);
                        // Turned by i radians about its own corner before it is scaled and moved.
                        Blitter.Draw(target, image, Matrix3x2.CreateRotation(i) * matrix, new(uint.MaxValue, false, true), Window);
                    }
                });
            }
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Drawing_an_image_shrunk_to_almost_nothing_reads_only_its_own_memory(bool atEnd)
    {
        if (OperatingSystem.IsWindows()) return;
        using var memory = new GuardedMemory(1);
        var image = Small(memory, 1, 40, atEnd);
        using var buffer = new PixelBuffer(1, 4000);
        // Rounding errors are largest at the bottom of a large screen. Each image lies on the centre of a pixel, so that it isn't skipped.
        for (var y = 3000; y < 4000; y++)
        {
            // Puts the point (.5, y % 40) of the image on the centre of pixel y, so that all 40
            // rows get their turn. For y = 3001 that is row 1, at a scale of 91 millionths;
            // multiples of 97, such as 3007, give a scale of exactly 0.
            var matrix = Matrix3x2.CreateTranslation(-.5f, -y % 40) * Matrix3x2.CreateScale(y % 97 * 1e-6f) * Matrix3x2.CreateTranslation(.5f, y + .5f);
            Blitter.Draw(buffer.Raster, image, matrix, new(uint.MaxValue, false, false), new(0, 0, 1, 4000));
        }
    }

    /// <summary>Creates an opaque image at the start or the end of the memory.</summary>
    static unsafe Blitter.Raster Small(GuardedMemory memory, int width, int height, bool atEnd)
    {
        // Counted in pixels, not bytes, with a margin on both sides of each row.
        var stride = width + 2 * Blitter.MarginPixels;
        var pixels = (uint*)memory.Take(stride * (height + 2 * Blitter.MarginPixels) * 4 + Blitter.OverrunBytes, atEnd);
        // The margin has to be transparent, and the memory may hold an earlier image.
        new Span<uint>(pixels, stride * (height + 2 * Blitter.MarginPixels)).Clear();
        // Points to the first pixel within the margin: MarginPixels rows down and as many pixels
        // to the right. It is a bare pointer, so the raster must not be used after the memory is
        // disposed.
        var image = new Blitter.Raster((nint)(pixels + stride * Blitter.MarginPixels + Blitter.MarginPixels), width, height, stride);
        for (var y = 0; y < height; y++) new Span<uint>(image.Row(y), width).Fill(0xff3070b0);
        return image;
    }

    /// <summary>
    /// Tries four ways to colour the image: unchanged, half transparent, tinted and added, and with
    /// its colour replaced.
    /// </summary>
    static void Compare(string place, Matrix3x2 matrix, CachedImage image)
    {
        (uint, bool, bool)[] ways =
            [(uint.MaxValue, false, false), (0x80ffffffu, false, false), (0xc0ff8040u, false, true), (0xff3060f0u, true, false)];
        foreach (var (color, replaces, adds) in ways)
        {
            using var wanted = CreateTarget();
            using var filter = TintFilters.Create(color & 0xffffff, replaces);
            // The tint is split: the filter takes the lower 24 bits, and the paint is white with
            // only the alpha. For c0ff8040 the filter gets ff8040 and the paint c0ffffff.
            using var paint = new SKPaint { Color = new(color | 0xffffff), ColorFilter = filter, BlendMode = adds ? SKBlendMode.Plus : SKBlendMode.SrcOver };
            wanted.CanvasOf(0).ClipRect(Window);
            wanted.CanvasOf(0).SetMatrix(matrix.ToSkia());
            wanted.CanvasOf(0).DrawImage(image.Image, 0, 0, new SKSamplingOptions(SKFilterMode.Linear), paint);
            using var painted = Blitted(target => Blitter.Draw(target, image.Raster, matrix, new(color, replaces, adds), Window));
            Assert.True(LargestDifference(wanted, painted) < 12, $"{place}, colour {color:x}: {LargestDifference(wanted, painted)}");
        }
    }

    /// <summary>Draws four pixels at a time, and then eight if the processor can, which must give the same result.</summary>
    static PixelBuffer Blitted(Action<Blitter.Raster> draw)
    {
        var narrow = CreateTarget();
        var before = Blitter.UsesEightPixels;
        Blitter.UsesEightPixels = false;
        draw(narrow.Raster);
        // The flag is static, so it is put back before the second run, which then paints as the
        // blitter is normally set.
        Blitter.UsesEightPixels = before;
        if (!Avx2.IsSupported) return narrow;
        using var wide = CreateTarget();
        draw(wide.Raster);
        Assert.Equal(0, LargestDifference(narrow, wide));
        return narrow;
    }

    /// <summary>Soft colours without hard edges, so that a small difference in position makes only a small one in colour.</summary>
    static CachedImage Leaf()
    {
        var cached = new CachedImage(Matrix3x2.Identity, 0, 0, 43, 37);
        using var surface = cached.Open();
        SKColor[] colors = [SKColors.Orange, SKColors.SeaGreen.WithAlpha(200), SKColors.Transparent];
        // The last colour is transparent and continues beyond the radius of 18, so about three
        // columns stay empty at the left and right for Finish to find.
        using var paint = new SKPaint { Shader = SKShader.CreateRadialGradient(new(21, 18), 18, colors, SKShaderTileMode.Clamp) };
        surface.Canvas.DrawPaint(paint);
        return cached;
    }

    /// <summary>A single colour with soft edges.</summary>
    static CachedImage Panel()
    {
        var cached = new CachedImage(Matrix3x2.Identity, 0, 0, 62, 52);
        using var surface = cached.Open();
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 2.5f);
        using var paint = new SKPaint { Color = SKColors.Orange, MaskFilter = soft };
        // Leaves 7 pixels on each side, nearly three times the blur's 2.5, so the edge fades out
        // almost completely within the image.
        surface.Canvas.DrawRect(7, 7, 48, 38, paint);
        return cached;
    }

    static PixelBuffer CreateTarget()
    {
        var buffer = new PixelBuffer(Size, Size);
        buffer.CanvasOf(0).Clear(new SKColor(40, 80, 120));
        return buffer;
    }

    /// <summary>
    /// Compares alpha as well as the colours, over Size rows of Size pixels, so both buffers must
    /// be that large. Bytes are subtracted as int, so 3 - 5 counts as 2 and does not wrap.
    /// </summary>
    static unsafe int LargestDifference(PixelBuffer a, PixelBuffer b)
    {
        var most = 0;
        for (var y = 0; y < Size; y++)
            for (var i = 0; i < Size * 4; i++) most = Math.Max(most, Math.Abs(((byte*)a.Raster.Row(y))[i] - ((byte*)b.Raster.Row(y))[i]));
        return most;
    }
}
