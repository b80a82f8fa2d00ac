using System.Diagnostics;

namespace Packer.Tests;

/// <summary>Scripts generate the pictures and tables. Running them again has to change nothing, or a change to one would also change others.</summary>
public sealed class ContentScriptsTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("fernquill-content-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>The pictures are deleted before. This also finds one that no script draws, or that contains one drawn after it.</summary>
    [Fact]
    public async Task Drawing_all_pictures_again_changes_none()
    {
        Copy("look");
        File.Copy(Path.Combine(Checkout.Content, "run.py"), Path.Combine(_folder, "run.py"));
        var pictures = Directory.GetFiles(_folder, "*.svg", SearchOption.AllDirectories);
        foreach (var picture in pictures) File.Delete(picture);
        await RunAsync("sh", Path.Combine("look", "build.sh"));
        Assert.Empty(pictures.Where(picture => !File.Exists(picture)));
        Assert.Empty(FindChanged("*.svg"));
    }

    /// <summary>Some scripts read tables that others have written.</summary>
    [Fact]
    public async Task Writing_all_tables_again_changes_none_and_the_check_finds_no_error()
    {
        Copy("");
        await RunAsync("python3", ["-B", "run.py", .. Directory.GetFiles(Path.Combine(_folder, "master"), "make_*.py").Order()]);
        Assert.Empty(FindChanged("*.tsv"));
        await RunAsync("python3", "-B", Path.Combine("master", "check.py"));
    }

    void Copy(string part)
    {
        Assert.SkipUnless(HasPython(), "there is no python3");
        foreach (var file in Directory.GetFiles(Path.Combine(Checkout.Content, part), "*", SearchOption.AllDirectories)
            .Where(file => !file.EndsWith(".png", StringComparison.Ordinal)))
        {
            var copy = Path.Combine(_folder, Path.GetRelativePath(Checkout.Content, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    async Task RunAsync(string program, params string[] arguments)
    {
        using var script = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, WorkingDirectory = _folder })!;
        var told = await script.StandardOutput.ReadToEndAsync(TestContext.Current.CancellationToken);
        await script.WaitForExitAsync(TestContext.Current.CancellationToken);
        Assert.True(script.ExitCode == 0, $"{string.Join(' ', arguments)}: {told}");
    }

    IEnumerable<string> FindChanged(string kind)
    {
        string[] written = [.. Directory.GetFiles(_folder, kind, SearchOption.AllDirectories).Select(file => Path.GetRelativePath(_folder, file))];
        Assert.NotEmpty(written);
        return written.Where(file => !File.Exists(Path.Combine(Checkout.Content, file))
            || File.ReadAllText(Path.Combine(Checkout.Content, file)) != File.ReadAllText(Path.Combine(_folder, file)));
    }

    static bool HasPython() =>
        (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator).Any(folder => File.Exists(Path.Combine(folder, "python3")));
}
