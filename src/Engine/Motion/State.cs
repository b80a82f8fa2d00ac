namespace Engine;

/// <summary>A clip on one player: how far it is, and how fast it runs.</summary>
public sealed class State
{
    internal State(Clip clip)
    {
        Clip = clip;
        Speed = clip.Speed;
    }

    internal Clip Clip { get; }
    internal ClipPlayer? Player { get; set; }

    /// <summary>Events before this time have had their chance.</summary>
    internal double Told { get; set; }

    public string Name => Clip.Name;
    public float Length => Clip.Length;
    public bool Loops => Clip.Loops;
    public IReadOnlyList<ClipEvent> Events => Clip.Events;
    public float Speed { get; set; }

    /// <summary>Clips have no pictures of their own; whoever counts in pictures means those of the loop.</summary>
    public float FrameRate => 60;

    /// <summary>
    /// The time as the player moves it on. A loop goes on for days, and then a frame is too little for a number of single precision.
    /// </summary>
    internal double Now { get; set; }

    /// <summary>Seconds played; a loop runs on beyond its length. Set, it jumps there, and events in between do not fire.</summary>
    public float Time
    {
        get => (float)Now;
        set
        {
            Now = MathF.Max(0, value);
            // An event right at the start belongs to whoever starts there; any other has been jumped over.
            Told = Now > 0 ? Math.BitIncrement(Now) : 0;
            Player?.Jumped(this);
        }
    }

    /// <summary>Time by length: from 1 on the clip has ended, or a loop has been played once.</summary>
    public float Progress
    {
        get => Length > 0 ? Time / Length : 1;
        set => Time = value * Length;
    }
}
