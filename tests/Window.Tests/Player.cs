using System.Diagnostics;
using System.Globalization;
using Packer;
using SkiaSharp;

namespace Window.Tests;

/// <summary>Plays in the game's window with a real mouse and keyboard, and takes screenshots.</summary>
public sealed class Player(VirtualScreen screen)
{
    /// <summary>How long the mouse button is held down, in milliseconds.</summary>
    const int Press = 70;

    (int X, int Y, int Width, int Height) _place;

    /// <summary>Finds the window and returns whether it is open. Call this first, as everything else needs it.</summary>
    public bool FindWindow()
    {
        if (Drive("search", "--onlyvisible", "--name", "Fernquill") is not { Length: > 0 } found) return false;
        var lines = Drive("getwindowgeometry", "--shell", found.Split('\n')[0]).Split('\n').Select(line => line.Split('='));
        var values = lines.ToDictionary(pair => pair[0], pair => int.Parse(pair[^1], CultureInfo.InvariantCulture));
        _place = (values["X"], values["Y"], values["WIDTH"], values["HEIGHT"]);
        return true;
    }

    /// <summary>Clicks at a position of the reference screen, which has 640 x 1136 points from the lower left corner.</summary>
    public void Click(float x, float y)
    {
        MoveTo(x, y);
        Drive("mousedown", "1");
        Thread.Sleep(Press);
        Drive("mouseup", "1");
    }

    public void Drag(float fromX, float fromY, float toX, float toY)
    {
        const int Parts = 5;
        MoveTo(fromX, fromY);
        Drive("mousedown", "1");
        for (var part = 1; part <= Parts; part++) MoveTo(fromX + (toX - fromX) * part / Parts, fromY + (toY - fromY) * part / Parts);
        Drive("mouseup", "1");
    }

    public void Type(string text) => Drive("type", "--delay", "40", text);

    /// <summary>The window's picture, also kept as out/window/NAME.png to be looked at.</summary>
    public SKBitmap Picture(string name)
    {
        using var all = screen.Picture();
        using var part = new SKBitmap();
        all.ExtractSubset(part, SKRectI.Create(_place.X, _place.Y, _place.Width, _place.Height));
        var picture = part.Copy();
        var folder = Directory.CreateDirectory(Path.Combine(Checkout.Folder!, "out", "window")).FullName;
        using var file = File.Create(Path.Combine(folder, name + ".png"));
        picture.Encode(file, SKEncodedImageFormat.Png, 100);
        return picture;
    }

    void MoveTo(float x, float y)
    {
        var scale = _place.Width / 640f;
        Drive("mousemove", Text(_place.X + x * scale), Text(_place.Y + _place.Height - y * scale));

        static string Text(float pixel) => ((int)MathF.Round(pixel)).ToString(CultureInfo.InvariantCulture);
    }

    string Drive(params string[] arguments)
    {
        var start = new ProcessStartInfo("xdotool", arguments) { RedirectStandardOutput = true, RedirectStandardError = true };
        start.Environment["DISPLAY"] = screen.Display;
        using var process = Process.Start(start)!;
        var said = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return said.Trim();
    }
}
