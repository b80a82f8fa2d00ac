using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Keeps long rendered sounds on the disk: a track takes half a second to render and a hundredth to read.</summary>
public static class SoundCache
{
    /// <summary>Ten seconds: what is shorter is rendered too soon to be kept.</summary>
    internal const int LongSamples = 10 * 2 * Synthesis.Synth.Rate;
    const long MostBytes = 256 << 20;

    /// <summary>Where rendered sounds are kept; none = nowhere.</summary>
    public static string? Folder { get; set; }

    internal static short[] Get(SoundRecipe recipe)
    {
        if (Folder is not { } folder) return recipe.Render();
        var file = Path.Combine(folder, recipe.Key + ".pcm");
        if (Read(file) is { } known) return known;
        var samples = recipe.Render();
        if (samples.Length >= LongSamples) Write(file, samples);
        return samples;
    }

    static short[]? Read(string path)
    {
        try
        {
            if (!File.Exists(path)) return null;
            File.SetLastWriteTimeUtc(path, DateTime.UtcNow); // the oldest go first
            using var file = File.OpenRead(path);
            var samples = new short[file.Length / 2];
            file.ReadExactly(MemoryMarshal.AsBytes(samples.AsSpan()));
            return samples.Length >= LongSamples ? samples : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    // Written beside and renamed: half a file would be played as it is.
    static void Write(string path, short[] samples)
    {
        try
        {
            var folder = Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            var beside = $"{path}.{Guid.NewGuid():N}";
            using (var file = File.Create(beside))
                file.Write(MemoryMarshal.AsBytes(samples.AsSpan()));
            File.Move(beside, path, overwrite: true);
            var left = MostBytes;
            foreach (var old in folder.EnumerateFiles("*.pcm").OrderByDescending(file => file.LastWriteTimeUtc))
                if ((left -= old.Length) < 0) old.Delete();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Once(LogKind.Warning, $"rendered music is not kept: {error.Message}");
        }
    }
}
