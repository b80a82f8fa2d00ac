namespace Engine;

/// <summary>The two clocks of the loop: game time, which can be slowed or stopped, and real time, which always runs.</summary>
public static class Time
{
    /// <summary>Seconds to allow for the rounding error of summed frame times (floats). Over many seconds, the error can be larger.</summary>
    public const float Tolerance = 1e-5f;

    static float _scale = 1;

    /// <summary>Speed of the game clock; a new value counts from the next frame on.</summary>
    public static float Scale { get => _scale; set => _scale = MathF.Max(0, value); }

    public static float Delta { get; private set; }
    public static float RealDelta { get; private set; }
    public static double Now { get; private set; }
    public static double RealNow { get; private set; }

    public static long Frame { get; private set; }

    /// <summary>For timers and streams that follow the game clock.</summary>
    public static TimeProvider Game { get; } = new LoopClock(() => Now);

    /// <summary>For timers and streams that run whatever the game clock does.</summary>
    public static TimeProvider Real { get; } = new LoopClock(() => RealNow);

    internal static void Advance(float seconds)
    {
        Frame++;
        RealDelta = seconds;
        Delta = seconds * _scale;
        RealNow += seconds;
        Now += Delta;
    }

    internal static void Reset()
    {
        _scale = 1;
        Delta = RealDelta = 0;
        Now = RealNow = 0;
        Frame = 0;
    }
}
