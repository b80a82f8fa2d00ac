namespace Engine;

/// <summary>One named movement of a template, shared by all objects made from it.</summary>
sealed class Clip(string name)
{
    public string Name { get; } = name;
    public float Length { get; set; }
    public float Speed { get; set; } = 1;
    public bool Loops { get; set; }

    /// <summary>The state that its end leads to.</summary>
    public string? Next { get; set; }
    public List<Track> Tracks { get; } = [];
    public List<ClipEvent> Events { get; } = [];
}

/// <summary>Calls a method of this name on a component of the player's own node.</summary>
public readonly record struct ClipEvent(float Time, string Method, string? Argument);

/// <summary>What happens to one thing of one node over the time of a clip.</summary>
sealed class Track(int node, ClipChannel channel, ClipKey[] keys)
{
    /// <summary>The node's number in the template.</summary>
    public int Node => node;
    public ClipChannel Channel => channel;
    public float End => keys[^1].Time;

    public void Apply(object target, float time)
    {
        var next = 0;
        while (next < keys.Length && keys[next].Time <= time) next++;
        if (next == 0 && !channel.Blends) return;
        ref readonly var before = ref keys[Math.Max(0, next - 1)];
        if (next == 0 || next == keys.Length || !channel.Blends)
        {
            channel.Apply(target, before.Value, before.Thing);
            return;
        }
        ref readonly var after = ref keys[next];
        var way = after.Ease.At((time - before.Time) / (after.Time - before.Time));
        channel.Apply(target, before.Value + (after.Value - before.Value) * way, null);
    }
}

/// <summary>A value at its time; the ease tells the way that leads to it.</summary>
readonly record struct ClipKey(float Time, Vector4 Value, object? Thing, Ease Ease);
