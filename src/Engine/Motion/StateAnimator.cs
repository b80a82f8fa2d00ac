namespace Engine;

/// <summary>
/// The clips of a node as states that are also called by numbers. There is one layer.
/// Switched off, it lets the clips stand.
/// </summary>
[Needs(typeof(ClipPlayer))]
public sealed class StateAnimator : Component
{
    public const string LayerName = "Base Layer";

    ClipPlayer Player => field ??= Get<ClipPlayer>()!;

    /// <summary>Of "Base Layer.Show"; 0 before the first state.</summary>
    public int PathHash => Player.Current is { } state ? Hash(PathOf(state)) : 0;

    /// <summary>Of "Show" alone; 0 before the first state.</summary>
    public int NameHash => Player.Current is { } state ? Hash(state) : 0;

    /// <summary>Time by length of the present state, above 1 in later rounds of a loop; 0 before the first state.</summary>
    public float Progress => Player.Current is { } state ? Player[state]!.Progress : 0;

    /// <summary>The clips with their lengths in seconds, in the template's order.</summary>
    public IEnumerable<(string Name, float Length)> Clips => Player.States.Select(state => (state.Name, state.Length));

    /// <summary>The same number for a name in every run.</summary>
    public static int Hash(string name)
    {
        var hash = 2166136261u;
        foreach (var letter in name) hash = (hash ^ letter) * 16777619;
        return (int)hash;
    }

    /// <summary>-1 for any other name than that of the one layer.</summary>
    public static int LayerOf(string name) => name == LayerName ? 0 : -1;

    /// <summary>Starts a state at a part of its length.</summary>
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
