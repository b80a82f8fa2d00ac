namespace Engine;

/// <summary>
/// Plays the clips of a node as states that can also be named by hash. There is only one layer. Disabling the component pauses the clips.
/// </summary>
[Needs(typeof(ClipPlayer))]
public sealed class StateAnimator : Component
{
    public const string LayerName = "Base Layer";

    ClipPlayer Player => field ??= Get<ClipPlayer>()!;

    /// <summary>The hash of the current state's path, such as "Base Layer.Show"; 0 before the first state.</summary>
    public int PathHash => Player.Current is { } state ? Hash(PathOf(state)) : 0;

    /// <summary>The hash of the current state's name, such as "Show"; 0 before the first state.</summary>
    public int NameHash => Player.Current is { } state ? Hash(state) : 0;

    /// <summary>The current state's time divided by its length, above 1 in later rounds of a loop; 0 before the first state.</summary>
    public float Progress => Player.Current is { } state ? Player[state]!.Progress : 0;

    /// <summary>The clips with their lengths in seconds, in the template's order.</summary>
    public IEnumerable<(string Name, float Length)> Clips => Player.States.Select(state => (state.Name, state.Length));

    /// <summary>A hash that, unlike <see cref="string.GetHashCode()"/>, is the same in every run.</summary>
    public static int Hash(string name)
    {
        var hash = 2166136261u;
        foreach (var letter in name) hash = (hash ^ letter) * 16777619;
        return (int)hash;
    }

    /// <summary>Returns 0 for the only layer, and -1 for any other name.</summary>
    public static int LayerOf(string name) => name == LayerName ? 0 : -1;

    /// <summary>Plays a state, starting at a fraction of its length.</summary>
    public void Play(string state, int layer = 0, float at = 0)
    {
        if (layer > 0) return;
        if (state.StartsWith(LayerName + ".", StringComparison.Ordinal)) state = state[(LayerName.Length + 1)..];
        Player.Play(state);
        if (at != 0 && Player[state] is { } started) started.Progress = at;
    }

    public void Play(int hash, int layer = 0, float at = 0)
    {
        foreach (var state in Player.States)
        {
            if (Hash(state.Name) != hash && Hash(PathOf(state.Name)) != hash) continue;
            Play(state.Name, layer, at);
            return;
        }
    }

    protected internal override void OnShow() => Player.Enabled = true;

    protected internal override void OnHide()
    {
        if (!Enabled) Player.Enabled = false;
    }

    static string PathOf(string state) => $"{LayerName}.{state}";
}
