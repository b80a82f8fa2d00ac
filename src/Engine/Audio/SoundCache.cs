using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Keeps long rendered sounds on the disk: a track takes half a second to render and a hundredth to read.</summary>
public static class SoundCache
{
    /// <summary>Ten seconds: what is shorter is rendered too soon to be kept.</summary>
    internal const int LongSamples = 10 * 2 * Synthesis.Synth.Rate;
    const long MostBytes = 256 << 20;
    internal const long ReservedBytes = 200 << 20;

    /// <summary>Where rendered sounds are kept; none = nowhere.</summary>
    public static string? Folder { get; set; }

    /// <summary>What the folder's disk has left.</summary>
    internal static Func<string, long> FreeBytes { get; set; } = static folder => new DriveInfo(folder).AvailableFreeSpace;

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

    static void Write(string path, short[] samples)
    {
        var data = MemoryMarshal.AsBytes(samples.AsSpan());
        try
        {
            var folder = Directory.CreateDirectory(Path.GetDirectoryName(path)!).FullName;
            if (MakeRoom(folder, data.Length)) Files.Replace(path, data);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Log.Once(LogKind.Warning, $"rendered music is not kept: {error.Message}");
        }
    }

    /// <summary>
    /// At the start, before anything is asked for: what a run that broke off has left goes, and on a disk that has got full the rest too.
    /// </summary>
    public static void Tidy()
    {
        if (Folder is not { } folder || !Directory.Exists(folder)) return;
        try
        {
            foreach (var half in Directory.GetFiles(folder).Where(file => !file.EndsWith(".pcm", StringComparison.Ordinal)))
                File.Delete(half);
            MakeRoom(folder, 0);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Log.Warning($"rendered music stays: {error.Message}");
        }
    }

    /// <summary>
    /// The player's own data comes first: of a disk that is nearly full nothing is taken, and what was taken is given back, the oldest
    /// first.
    /// </summary>
    /// <returns>Whether so much may be added.</returns>
    internal static bool MakeRoom(string folder, long bytes)
    {
        var kept = new DirectoryInfo(folder).GetFiles("*.pcm").OrderByDescending(file => file.LastWriteTimeUtc).ToList();
        var left = Math.Min(MostBytes, kept.Sum(file => file.Length) + FreeBytes(folder) - ReservedBytes) - bytes;
        var isRoom = left >= 0;
        foreach (var old in kept)
            if ((left -= old.Length) < 0) old.Delete();
        return isRoom;
    }
}
