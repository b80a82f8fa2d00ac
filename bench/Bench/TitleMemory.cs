using System.Diagnostics;
using Ostra;
using Ostra.Desktop;

namespace Bench;

/// <summary>The memory of the whole program while the title is shown, including its backend. Measured in a separate process.</summary>
public sealed class TitleMemory : ICase
{
    public const string Argument = "--title-memory";

    public string Name => "memory on the title";
    public string Unit => "MB";
    public double Budget => 200;

    public async Task<double> MeasureAsync()
    {
        var itself = new ProcessStartInfo("dotnet", ["exec", typeof(TitleMemory).Assembly.Location, Argument]) { RedirectStandardOutput = true };
        using var process = Process.Start(itself)!;
        var answer = await process.StandardOutput.ReadToEndAsync();
        return double.Parse(answer);
    }

    /// <summary>Shows the title and prints the memory of this process. Runs in the separate process.</summary>
    public static void Tell()
    {
        Log.ToConsole = false;
        using var game = new HeadlessGame(Directory.CreateTempSubdirectory("bench-title-").FullName);
        Display.Resize(640, 1136);
        Scenes.Load(SceneNames.OutGameTitle);
        // At the window's pace, until everything has loaded.
        for (var frame = 0; frame < 300; frame++)
        {
            Loop.Step(1 / 60f);
            Thread.Sleep(16);
        }
        using var process = Process.GetCurrentProcess();
        Console.WriteLine(process.WorkingSet64 / 1e6);
    }
}
