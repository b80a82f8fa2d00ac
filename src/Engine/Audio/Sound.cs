using System.Text;
using Engine.Synthesis;

namespace Engine;

/// <summary>
/// A sound: finished samples, or a recipe that is rendered in the background when it is first needed.
/// Long sounds free their memory when they aren't being played, and come from the disk the next time.
/// </summary>
public sealed class Sound
{
    readonly Lock _lock = new();
    readonly Func<short[]>? _render;
    readonly WeakReference<short[]> _cachedSamples = new(null!);
    Task<short[]>? _rendering;
    float _length;

    /// <param name="samples">Stereo, left and right in turn, 48,000 pairs a second.</param>
    public Sound(string name, short[] samples)
    {
        Name = name;
        _rendering = Task.FromResult(samples);
        _length = Seconds(samples);
    }

    /// <param name="length">In seconds, if it is known. Otherwise code that reads <see cref="Length"/> has to wait for the sound.</param>
    public Sound(string name, SoundRecipe recipe, float length = 0)
    {
        Name = name;
        Recipe = recipe;
        _length = length;
        _render = () => SoundCache.Get(recipe);
    }

    public string Name { get; }
    public SoundRecipe? Recipe { get; }

    /// <summary>The length in seconds.</summary>
    public float Length
    {
        get
        {
            if (!HasLength) _length = Seconds(Prepare().GetAwaiter().GetResult());
            return _length;
        }
    }

    /// <summary>Whether <see cref="Length"/> returns without delay.</summary>
    internal bool HasLength => _length > 0;

    /// <summary>Renders the sound in the background, so that it starts without delay when it is played.</summary>
    public Task<short[]> Prepare()
    {
        lock (_lock)
        {
            if (_rendering is not null) return _rendering;
            if (_cachedSamples.TryGetTarget(out var samples)) return Task.FromResult(samples);
            _rendering = Task.Run(Render);
            return _rendering;
        }
    }

    short[] Render()
    {
        short[] samples;
        try
        {
            samples = _render!();
        }
        catch (Exception error)
        {
            // A mistake in a recipe only makes its sound silent, and doesn't break the scene that plays it.
            Log.Error($"the sound \"{Name}\" cannot be rendered: {error.Message}");
            samples = [0, 0];
        }
        lock (_lock)
        {
            _cachedSamples.SetTarget(samples);
            // A finished task would keep the samples in memory. That is fine for short sounds; long ones stay only as long as they are being played.
            if (samples.Length >= SoundCache.LongSoundSamples) _rendering = null;
        }
        return samples;
    }

    static float Seconds(short[] samples) => samples.Length / (2f * Synth.Rate);

    /// <summary>Returns the content of a sound's file, which names its recipe, take and length: "= sound/voices/tamsin skill 1.25".</summary>
    public static byte[] Write(string recipePath, string take, float length) =>
        Encoding.UTF8.GetBytes(FormattableString.Invariant($"= {recipePath} {(take == "" ? "-" : take)} {length:0.###}"));

    /// <summary>Reads a sound from a line as <see cref="Write"/> returns it, or from the text of a recipe.</summary>
    internal static Sound? Read(string path, byte[] data)
    {
        var name = path[(path.LastIndexOf('/') + 1)..];
        var text = Encoding.UTF8.GetString(data);
        if (!text.StartsWith("= ", StringComparison.Ordinal))
            return new Sound(name, SoundRecipe.Load(path, text));
        var words = text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        if (words.Length < 2 || Assets.Load<string>(words[1]) is not { } recipe) return null;
        var take = words.ElementAtOrDefault(2) is { } named and not "-" ? named : "";
        var length = words.Length > 3 ? (float)Score.ParseNumber(words[3]) : 0;
        return new Sound(name, SoundRecipe.Load(words[1], recipe, take), length);
    }
}
