using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Keeps long rendered sounds on the disk: a track takes half a second to render and a hundredth to read.</summary>
public static class SoundCache
{
    /// <summary>Ten seconds. Shorter sounds are rendered so quickly that they needn't be kept.</summary>
    internal const int LongSoundSamples = 10 * 2 * Synthesis.Synth.Rate;
    const long MaxBytes = 256 << 20;
    internal const long KeptFreeBytes = 200 << 20;

    /// <summary>The folder for rendered sounds. If null, they aren't kept.</summary>
    public static string? Folder { get; set; }

    /// <summary>Returns the free bytes on the folder's disk.</summary>
    internal static Func<string, long> FreeBytes { get; set; } = static folder => new DriveInfo(folder).AvailableFreeSpace;

    internal static short[] Get(SoundRecipe recipe)
    {
        if (Folder is not { } folder) return recipe.Render();
        var file = Path.Combine(folder, recipe.Key + ".pcm");
        if (Read(file) is { } known) return known;
        var samples = recipe.Render();
        if (samples.Length >= LongSoundSamples) Write(file, samples);
        return samples;
    }

    static short[]? Read(string path)
    {
        try
        {
            if (!File.Exists(path)) return null;
            File.SetLastWriteTimeUtc(path, DateTime.UtcNow); // so that it isn't among the oldest, which are deleted first
            using var file = File.OpenRead(path);
            var samples = new short[file.Length / 2];
            file.ReadExactly(MemoryMarshal.AsBytes(samples.AsSpan()));
            return samples.Length >= LongSoundSamples ? samples : null;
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
            Log.Once(LogKind.Warning, $"rendered music was not cached: {error.Message}");
        }
    }

    /// <summary>
    /// Cleans up the folder, at the start of the program: deletes unfinished files of a
    /// run that was interrupted and, if the disk has got too full, also the oldest sounds.
    /// </summary>
    public static void Tidy()
    {
        if (Folder is not { } folder || !Directory.Exists(folder)) return;
        try
        {
            foreach (var unfinished in Directory.GetFiles(folder).Where(file => !file.EndsWith(".pcm", StringComparison.Ordinal)))
                File.Delete(unfinished);
            MakeRoom(folder, 0);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Log.Warning($"rendered music was not cleaned up: {error.Message}");
        }
    }

    /// <summary>Deletes the oldest sounds if the folder is too large or the disk nearly full, as the player's own data is more important.</summary>
    /// <returns>Whether this many bytes may be added.</returns>
    internal static bool MakeRoom(string folder, long bytes)
    {
        var kept = new DirectoryInfo(folder).GetFiles("*.pcm").OrderByDescending(file => file.LastWriteTimeUtc).ToList();
        var left = Math.Min(MaxBytes, kept.Sum(file => file.Length) + FreeBytes(folder) - KeptFreeBytes) - bytes;
        var isRoom = left >= 0;
        foreach (var old in kept)
        {
            left -= old.Length;
            if (left < 0) old.Delete();
        }
        return isRoom;
    }
}
