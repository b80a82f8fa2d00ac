namespace Engine;

/// <summary>A named animation of a template, shared by all objects created from it.</summary>
sealed class Clip(string name)
{
    public string Name { get; } = name;
    public float Length { get; set; }
    public float Speed { get; set; } = 1;
    public bool Loops { get; set; }

    /// <summary>The name of the clip to play when this one has ended.</summary>
    public string? Next { get; set; }
    public List<Track> Tracks { get; } = [];
    public List<ClipEvent> Events { get; } = [];
}

/// <summary>Calls a method by name, on a component of the node that has the <see cref="ClipPlayer"/>.</summary>
public readonly record struct ClipEvent(float Time, string Method, string? Argument);

/// <summary>The keyframes of one property of one node.</summary>
sealed class Track(int node, ClipChannel channel, ClipKey[] keys)
{
    /// <summary>The node's index in the template.</summary>
    public int Node => node;
    public ClipChannel Channel => channel;
    public float End => keys[^1].Time;

    public void Apply(object target, float time)
    {
        var next = 0;
        while (next < keys.Length && keys[next].Time <= time) next++;
        if (next == 0 && !channel.Interpolates) return;
        ref readonly var before = ref keys[Math.Max(0, next - 1)];
        if (next == 0 || next == keys.Length || !channel.Interpolates)
        {
            channel.Apply(target, before.Value, before.DiscreteValue);
            return;
        }
        ref readonly var after = ref keys[next];
        var progress = after.Ease.At((time - before.Time) / (after.Time - before.Time));
        channel.Apply(target, before.Value + (after.Value - before.Value) * progress, null);
    }
}

/// <summary>A keyframe. The easing applies to the time before it.</summary>
readonly record struct ClipKey(float Time, Vector4 Value, object? DiscreteValue, Ease Ease);
