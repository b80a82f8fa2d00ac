namespace Engine;

/// <summary>A clip as one player plays it, with its own time and speed.</summary>
public sealed class ClipState
{
    internal ClipState(Clip clip)
    {
        Clip = clip;
        Speed = clip.Speed;
    }

    internal Clip Clip { get; }
    internal ClipPlayer? Player { get; set; }

    /// <summary>Events before this time have already been fired or skipped.</summary>
    internal double FiredUntil { get; set; }

    public string Name => Clip.Name;
    public float Length => Clip.Length;
    public bool Loops => Clip.Loops;
    public IReadOnlyList<ClipEvent> Events => Clip.Events;
    public float Speed { get; set; }

    /// <summary>Clips have no frame rate of their own. Code that counts in frames means those of the game loop.</summary>
    public float FrameRate => 60;

    /// <summary>
    /// The exact <see cref="Time"/>. A loop can run for days, after which a float would be too coarse to add the length of a frame.
    /// </summary>
    internal double ExactTime { get; set; }

    /// <summary>Seconds played; in a loop this grows beyond <see cref="Length"/>. Setting it skips the events in between.</summary>
    public float Time
    {
        get => (float)ExactTime;
        set
        {
            ExactTime = MathF.Max(0, value);
            // After a jump to 0, an event at 0 still fires. After any other jump, an event at exactly that time does not.
            FiredUntil = ExactTime > 0 ? Math.BitIncrement(ExactTime) : 0;
            Player?.OnJump(this);
        }
    }

    /// <summary>Time divided by length: at 1 the clip has ended, or a loop has completed its first round.</summary>
    public float Progress
    {
        get => Length > 0 ? Time / Length : 1;
        set => Time = value * Length;
    }
}
