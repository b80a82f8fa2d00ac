namespace Engine;

/// <summary>
/// Random numbers that are the same on every system for the same seed, so that battles can be replayed.
/// <see cref="Shared"/> is the game's global generator; code that needs its own sequence creates another one.
/// </summary>
public sealed class Dice
{
    ulong _state;

    public Dice(int seed) => Seed(seed);
    public Dice() : this(Environment.TickCount ^ Guid.NewGuid().GetHashCode()) { }

    public static Dice Shared { get; } = new();

    /// <summary>For particles, shakes and other things that needn't be the same in a replay.</summary>
    public static Dice Effects { get; } = new();

    /// <summary>The whole state. Restoring a saved value repeats the numbers that came after it.</summary>
    public ulong State { get => _state; set => _state = value; }

    public void Seed(int seed)
    {
        _state = (uint)seed;
        NextBits();
    }

    /// <summary>
    /// A whole number from <paramref name="from"/> to below <paramref name="below"/>; an empty range gives <paramref name="from"/>.
    /// </summary>
    public int Range(int from, int below)
    {
        if (below <= from) return from;
        var width = (ulong)((long)below - from);
        // Multiply and shift spreads 32 random bits evenly over the range without a division.
        return (int)(from + (long)((NextBits() >> 32) * width >> 32));
    }

    /// <summary>A number from 0 to below 1.</summary>
    public float Next() => (NextBits() >> 40) * (1f / (1 << 24));

    public float Range(float from, float below) => from + (below - from) * Next();

    // SplitMix64: one addition and three mixing steps, full period, any seed.
    ulong NextBits()
    {
        var z = _state += 0x9E3779B97F4A7C15;
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
        return z ^ (z >> 31);
    }
}
