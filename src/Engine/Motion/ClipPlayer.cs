namespace Engine;

/// <summary>
/// Plays the clips of a template by name, one at a time. A clip's first frame is shown in the same
/// frame as the call to <see cref="Play(string)"/>. When a clip ends, the state that it names as
/// next is played; if it names none, the final pose stays, and other code is free to change it.
/// </summary>
public sealed class ClipPlayer : Component
{
    static readonly List<ClipPlayer> Playing = [];

    readonly List<State> _states = [];
    (Node[] Nodes, int First) _parts;
    Dictionary<Track, object?>? _targets;
    List<(Track Track, Vector4 Value, object? Thing)>? _rest;
    State? _current;
    bool _runs, _listed, _new, _unseen;
    int _plays;

    /// <summary>Applies to all players except those with <see cref="IgnoresGlobalSpeed"/>.</summary>
    public static float GlobalSpeed { get; set; } = 1;

    public float Speed { get; set; } = 1;

    /// <summary>Whether the player is paused. Playing a state ends the pause.</summary>
    public bool IsHeld { get; set; }
    public bool IgnoresGlobalSpeed { get; set; }

    /// <summary>Whether <see cref="Stop()"/> restores how everything looked before the first clip.</summary>
    public bool RestsOnStop { get; set; }

    /// <summary>
    /// The state that <see cref="Play()"/> plays. It also starts whenever the node becomes active, unless a state was played while the node
    /// was inactive. If null, Play() plays the first state, and a node that becomes active continues the state that was interrupted.
    /// </summary>
    public string? Default { get; set; }

    public IReadOnlyList<State> States => _states;

    /// <summary>The state played last, even if it has ended.</summary>
    public string? Current => _current?.Name;

    /// <summary>Returns null, without logging an error, if there is no such state.</summary>
    public State? this[string state]
    {
        get
        {
            foreach (var one in _states)
                if (one.Name == state) return one;
            return null;
        }
    }

    public bool IsPlaying(string state) => _runs && _current?.Name == state;

    public void Play()
    {
        if (Default is not null) Play(Default);
        else if (_states.Count > 0) Play(_states[0].Name);
    }

    public void Play(string state)
    {
        if (this[state] is not { } next)
        {
            Log.Once(LogKind.Error, $"{Node.Plan?.Template.Path ?? Node.Name}: no state \"{state}\"", Node);
            return;
        }
        if (RestsOnStop) _rest ??= Rest();
        _current = next;
        IsHeld = false;
        next.Now = next.FiredUntil = 0;
        _unseen = true;
        _plays++;
        Run();
    }

    public void Stop()
    {
        _runs = _new = _unseen = false;
        if (!RestsOnStop || _rest is null) return;
        foreach (var (track, value, thing) in _rest)
            if (TargetOf(track) is { } target) track.Channel.Apply(target, value, thing);
    }

    public void Stop(string state)
    {
        if (_current?.Name == state) Stop();
    }

    public void Remove(State state)
    {
        if (_current?.Name == state.Name)
        {
            Stop();
            _current = null;
        }
        _states.RemoveAll(s => s.Name == state.Name);
    }

    /// <summary>Sets the template's clips and nodes. Tracks refer to the nodes by number, starting with <paramref name="first"/>.</summary>
    internal void Bind(IReadOnlyList<Clip> clips, Node[] nodes, int first)
    {
        _parts = (nodes, first);
        foreach (var clip in clips) _states.Add(new State(clip) { Player = this });
    }

    internal void Jumped(State state)
    {
        if (state == _current) Run();
    }

    protected internal override void OnShow()
    {
        // Show the state that was played while the node was inactive. If that was in an earlier frame, StepNew has moved it to its end.
        if (_unseen || _runs && Default is null) Run();
        else if (Default is not null) Play(Default);
    }

    protected internal override void OnDestroy() => _runs = false;

    void Run()
    {
        _runs = _new = true;
        if (_listed) return;
        _listed = true;
        Playing.Add(this);
    }

    internal static void StepAll()
    {
        var count = Playing.Count;
        for (var i = 0; i < count && i < Playing.Count; i++) Playing[i].Step(Time.Delta);
        Playing.RemoveAll(static p => !p.Keep());
    }

    /// <summary>
    /// Shows the first frame of clips that were played after <see cref="StepAll"/>. On an
    /// inactive node, a clip jumps to its end, so that code waiting for it isn't held up.
    /// </summary>
    internal static void StepNew()
    {
        for (var i = 0; i < Playing.Count; i++)
        {
            var player = Playing[i];
            if (!player._new) continue;
            if (player.IsShown) player.Step(0);
            else if (player._unseen && player._current is { } state)
            {
                state.Now = state.Length;
                state.FiredUntil = Math.BitIncrement(state.Now);
                player._runs = player._new = false;
            }
        }
    }

    internal static void Reset()
    {
        Playing.Clear();
        GlobalSpeed = 1;
    }

    bool Keep() => _listed = _runs && !Gone;

    void Step(float delta)
    {
        if (!_runs || !IsShown || Node.IsGone || _current is not { } state) return;
        if (_new) _new = _unseen = false;
        else
        {
            if (IsHeld || WaitsUntilVisible(state)) return;
            var speed = Speed * state.Speed * (IgnoresGlobalSpeed ? 1 : GlobalSpeed);
            if (speed == 0 || delta == 0) return;
            state.Now = Math.Max(0, state.Now + delta * speed);
        }
        var length = state.Length;
        var ends = !state.Loops && state.Time >= length;
        if (ends) state.Now = length;
        var time = (float)(state.Loops && length > 0 ? state.Now % length : state.Now);
        foreach (var track in state.Clip.Tracks)
            if (TargetOf(track) is { } target) track.Apply(target, time);
        if (ends) _runs = false;
        if (state.Events.Count > 0) Tell(state);
        if (!ends) return;
        // An event may have played this state again, or another one.
        var isOver = !_runs && state == _current;
        if (isOver && state.Clip.Next is { } next) Play(next);
    }

    /// <summary>A default clip that doesn't loop waits while the screen is covered, or nobody would see it.</summary>
    bool WaitsUntilVisible(State state) => !state.Loops && state.Name == Default && Display.Hides(Node);

    /// <summary>Fires all events whose time has come, in order. In a loop, each fires once per round.</summary>
    void Tell(State state)
    {
        var plays = _plays;
        var from = state.FiredUntil;
        var to = state.Now;
        var length = state.Length;
        state.FiredUntil = Math.BitIncrement(to);
        var round = state.Loops && length > 0 ? Math.Floor(from / length) : 0;
        do
        {
            foreach (var call in state.Events)
            {
                var at = round * length + call.Time;
                if (at < from || at > to) continue;
                Call(call);
                // The event may have played another state, jumped, or destroyed the node.
                if (plays != _plays || Gone || Node.IsGone || state.Now != to) return;
            }
            round++;
        }
        while (state.Loops && length > 0 && round * length <= to);
    }

    void Call(ClipEvent call)
    {
        foreach (var component in Node.Components)
        {
            if (ClipMethods.Find(component.GetType(), call) is not { } method) continue;
            Updates.Call(component, target => method(target, call.Argument));
            return;
        }
        Log.Once(LogKind.Error,
            $"{Node.Plan?.Template.Path ?? Node.Name}: nothing has a method \"{call.Method}\" for the clip \"{Current}\"", Node);
    }

    object? TargetOf(Track track)
    {
        _targets ??= [];
        if (_targets.TryGetValue(track, out var known)) return known;
        var number = track.Node - _parts.First;
        var node = _parts.Nodes?.ElementAtOrDefault(number);
        return _targets[track] = node is null ? null : track.Channel.Target(node);
    }

    List<(Track, Vector4, object?)> Rest()
    {
        var rest = new List<(Track, Vector4, object?)>();
        foreach (var state in _states)
            foreach (var track in state.Clip.Tracks)
                if (TargetOf(track) is { } target)
                {
                    var (value, thing) = track.Channel.Read(target);
                    rest.Add((track, value, thing));
                }
        return rest;
    }
}
