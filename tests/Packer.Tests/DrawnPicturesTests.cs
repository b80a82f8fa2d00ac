using System.Diagnostics;

namespace Packer.Tests;

/// <summary>Every picture comes from a script, so that whoever changes one finds the others as they were.</summary>
public sealed class DrawnPicturesTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("fernquill-look-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task Drawing_all_pictures_again_changes_none()
    {
        Assert.SkipUnless(HasPython(), "there is no python3");
        var look = Path.Combine(Checkout.Content, "look");
        foreach (var file in Directory.GetFiles(look, "*", SearchOption.AllDirectories).Where(file => !file.EndsWith(".png", StringComparison.Ordinal)))
        {
            var copy = Path.Combine(_folder, Path.GetRelativePath(look, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        using var drawing = Process.Start(new ProcessStartInfo("sh", [Path.Combine(_folder, "build.sh")]) { RedirectStandardOutput = true })!;
        var told = await drawing.StandardOutput.ReadToEndAsync(TestContext.Current.CancellationToken);
        await drawing.WaitForExitAsync(TestContext.Current.CancellationToken);
        Assert.True(drawing.ExitCode == 0, told);
        string[] drawn = [.. Directory.GetFiles(_folder, "*.svg", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(_folder, file))];
        Assert.NotEmpty(drawn);
        Assert.Empty(drawn.Where(file => !File.Exists(Path.Combine(look, file)) || File.ReadAllText(Path.Combine(look, file)) != File.ReadAllText(Path.Combine(_folder, file))));
    }

    static bool HasPython() =>
        (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator).Any(folder => File.Exists(Path.Combine(folder, "python3")));
}
