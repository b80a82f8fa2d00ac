using System.Buffers.Binary;
using System.Diagnostics;
using SkiaSharp;

// The game runs in the same process as the tests, which can only hold one.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Window.Tests;

/// <summary>A screen that exists in memory only, on a free display number.</summary>
public sealed class VirtualScreen : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("fernquill-screen-").FullName;
    readonly Process _server;

    public VirtualScreen(int width = 800, int height = 1240)
    {
        // -noreset: otherwise the server resets after its last client has left, and may refuse one that connects meanwhile.
        _server = Process.Start(new ProcessStartInfo("Xvfb",
            ["-displayfd", "1", "-noreset", "-screen", "0", $"{width}x{height}x24", "-fbdir", _folder, "-nolisten", "tcp"])
        {
            RedirectStandardOutput = true,
        })!;
        Display = ":" + _server.StandardOutput.ReadLine();
    }

    public string Display { get; }

    /// <summary>Takes a screenshot.</summary>
    public SKBitmap Picture()
    {
        // The server keeps its picture in a file: a header of big-endian numbers, a table of colours, then rows of pixels.
        var file = File.ReadAllBytes(Path.Combine(_folder, "Xvfb_screen0"));
        int Number(int index) => BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(4 * index));
        var width = Number(4);
        var height = Number(5);
        var rowBytes = Number(12);
        var start = Number(0) + 12 * Number(19);
        var picture = new SKBitmap(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque);
        for (var y = 0; y < height; y++)
            file.AsSpan(start + y * rowBytes, width * 4).CopyTo(picture.GetPixelSpan()[(y * picture.RowBytes)..]);
        return picture;
    }

    public void Dispose()
    {
        _server.Kill();
        _server.WaitForExit();
        Directory.Delete(_folder, recursive: true);
    }
}
