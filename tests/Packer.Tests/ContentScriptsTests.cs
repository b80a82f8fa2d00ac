using System.Diagnostics;

namespace Packer.Tests;

/// <summary>
/// Scripts generate the pictures and tables. Running them again has to change nothing, or a change to one would also change others.
/// The files are deleted before. This also finds one that no script writes, or that depends on one written after it.
/// </summary>
public sealed class ContentScriptsTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("fernquill-content-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task Drawing_all_pictures_again_changes_none()
    {
        Copy("look");
        File.Copy(Path.Combine(Checkout.Content, "run.py"), Path.Combine(_folder, "run.py"));
        await BuildAgainAsync("look", Directory.GetFiles(Path.Combine(_folder, "look"), "*.svg", SearchOption.AllDirectories));
        Assert.Empty(FindChanged("*.svg"));
    }

    [Fact]
    public async Task Writing_all_tables_again_changes_none_and_the_check_finds_no_error()
    {
        Copy("");
        var categories = Directory.GetDirectories(Path.Combine(_folder, "master"));
        await BuildAgainAsync("master", [.. categories.SelectMany(category => Directory.GetFiles(category, "*.tsv"))]);
        Assert.Empty(FindChanged("*.tsv"));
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

    async Task BuildAgainAsync(string part, string[] generated)
    {
        foreach (var file in generated) File.Delete(file);
        var build = new ProcessStartInfo("sh", [Path.Combine(part, "build.sh")]) { RedirectStandardOutput = true, WorkingDirectory = _folder };
        using var script = Process.Start(build)!;
        var told = await script.StandardOutput.ReadToEndAsync(TestContext.Current.CancellationToken);
        await script.WaitForExitAsync(TestContext.Current.CancellationToken);
        Assert.True(script.ExitCode == 0, told);
        Assert.Empty(generated.Where(file => !File.Exists(file)));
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
