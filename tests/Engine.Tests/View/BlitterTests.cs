using SkiaSharp;

namespace Engine.Tests.View;

/// <summary>Compares the blitter, with and without AVX2, with what Skia paints.</summary>
public sealed class BlitterTests
{
    const int Size = 90;
    static readonly SKRectI Window = new(3, 5, 83, 79);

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
        if (!System.Runtime.Intrinsics.X86.Avx2.IsSupported) return;
        using var image = Leaf();
        using var wanted = new Sheet(Size, Size);
        using var painted = new Sheet(Size, Size);
        Ground(wanted);
        Ground(painted);
        var window = new SKRectI(8, 5, 83, 70);
        Blitter.Draw(wanted.Raster, image.Raster, Matrix3x2.CreateTranslation(3, 1) * Matrix3x2.CreateScale(2), new(uint.MaxValue, false, adds), window);
        Blitter.Double(painted.Raster, image.Raster, 3, 1, adds, window);
        Assert.True(Difference(wanted, painted) < 5, $"{Difference(wanted, painted)}");
    }

    static void Compare(string place, Matrix3x2 matrix, CachedImage image)
    {
        (uint, bool, bool)[] ways =
            [(uint.MaxValue, false, false), (0x80ffffffu, false, false), (0xc0ff8040u, false, true), (0xff3060f0u, true, false)];
        foreach (var (color, replaces, adds) in ways)
        {
            using var wanted = new Sheet(Size, Size);
            Ground(wanted);
            using var filter = Painter.Tint(color & 0xffffff, replaces);
            using var paint = new SKPaint { Color = new(color | 0xffffff), ColorFilter = filter, BlendMode = adds ? SKBlendMode.Plus : SKBlendMode.SrcOver };
            wanted.CanvasOf(0).ClipRect(Window);
            wanted.CanvasOf(0).SetMatrix(Painter.Skia(matrix));
            wanted.CanvasOf(0).DrawImage(image.Image, 0, 0, new SKSamplingOptions(SKFilterMode.Linear), paint);
            foreach (var isWide in new[] { false, System.Runtime.Intrinsics.X86.Avx2.IsSupported })
            {
                using var painted = new Sheet(Size, Size);
                Ground(painted);
                var before = Blitter.IsWide;
                Blitter.IsWide = isWide;
                Blitter.Draw(painted.Raster, image.Raster, matrix, new(color, replaces, adds), Window);
                Blitter.IsWide = before;
                Assert.True(Difference(wanted, painted) < 12, $"{place}, wide: {isWide}, colour {color:x}: {Difference(wanted, painted)}");
            }
        }
    }

    /// <summary>Soft colours without hard edges, so that a small difference in position makes only a small one in colour.</summary>
    static CachedImage Leaf()
    {
        var cached = new CachedImage(Matrix3x2.Identity, 0, 0, 43, 37);
        using var surface = cached.Open();
        SKColor[] colors = [SKColors.Orange, SKColors.SeaGreen.WithAlpha(200), SKColors.Transparent];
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
        surface.Canvas.DrawRect(7, 7, 48, 38, paint);
        return cached;
    }

    static void Ground(Sheet sheet) => sheet.CanvasOf(0).Clear(new SKColor(40, 80, 120));

    static unsafe int Difference(Sheet a, Sheet b)
    {
        var most = 0;
        for (var y = 0; y < Size; y++)
            for (var i = 0; i < Size * 4; i++) most = Math.Max(most, Math.Abs(((byte*)a.Raster.Row(y))[i] - ((byte*)b.Raster.Row(y))[i]));
        return most;
    }
}
