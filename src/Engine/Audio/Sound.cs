using System.Text;
using Engine.Synthesis;

namespace Engine;

/// <summary>
/// A sound: finished samples, or a recipe that is rendered on a worker when it is first wanted. Long ones give their memory
/// back when nobody plays them, and come from the disk the next time.
/// </summary>
public sealed class Sound
{
    readonly Lock _gate = new();
    readonly Func<short[]>? _render;
    readonly WeakReference<short[]> _known = new(null!);
    Task<short[]>? _rendering;
    float _length;

    /// <param name="samples">Stereo, left and right in turn, 48,000 pairs a second.</param>
    public Sound(string name, short[] samples)
    {
        Name = name;
        _rendering = Task.FromResult(samples);
        _length = Seconds(samples);
    }

    /// <param name="length">In seconds, where it is known; otherwise whoever asks for it waits for the sound.</param>
    public Sound(string name, SoundRecipe recipe, float length = 0)
    {
        Name = name;
        Recipe = recipe;
        _length = length;
        _render = () => SoundCache.Get(recipe);
    }

    public string Name { get; }
    public SoundRecipe? Recipe { get; }

    /// <summary>In seconds.</summary>
    public float Length => _length > 0 ? _length : _length = Seconds(Prepare().GetAwaiter().GetResult());

    /// <summary>Nobody has to wait for it.</summary>
    internal bool HasLength => _length > 0;

    /// <summary>Renders the sound in the background, so that it starts without delay when it is played.</summary>
    public Task<short[]> Prepare()
    {
        lock (_gate)
        {
            if (_rendering is not null) return _rendering;
            if (_known.TryGetTarget(out var samples)) return Task.FromResult(samples);
            return _rendering = Task.Run(Render);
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
            // A mistake in a recipe costs its sound, not the scene that plays it.
            Log.Error($"the sound \"{Name}\" cannot be rendered: {error.Message}");
            samples = [0, 0];
        }
        lock (_gate)
        {
            _known.SetTarget(samples);
            // A finished task holds its result: short sounds stay, long ones only as long as somebody plays them.
            if (samples.Length >= SoundCache.LongSamples) _rendering = null;
        }
        return samples;
    }

    static float Seconds(short[] samples) => samples.Length / (2f * Synth.Rate);

    /// <summary>What lies at a sound's path names its recipe, take and length: "= sound/voices/tamsin skill 1.25".</summary>
    public static byte[] Write(string recipePath, string take, float length) =>
        Encoding.UTF8.GetBytes(FormattableString.Invariant($"= {recipePath} {(take == "" ? "-" : take)} {length:0.###}"));

    /// <summary>Reads such a line, or a recipe itself.</summary>
    internal static Sound? Read(string path, byte[] data)
    {
        var name = path[(path.LastIndexOf('/') + 1)..];
        var text = Encoding.UTF8.GetString(data);
        if (!text.StartsWith("= ", StringComparison.Ordinal))
            return new Sound(name, SoundRecipe.Load(path, text));
        var words = text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        if (words.Length < 2 || Assets.Load<string>(words[1]) is not { } recipe) return null;
        var take = words.ElementAtOrDefault(2) is { } named and not "-" ? named : "";
        var length = words.Length > 3 ? (float)Score.Number(words[3]) : 0;
        return new Sound(name, SoundRecipe.Load(words[1], recipe, take), length);
    }
}
