namespace Engine;

/// <summary>
/// Plays the clips of a template by name, one at a time. A clip's first frame is shown in the same
/// frame as the call to <see cref="Play(string)"/>. When a clip ends, the state that it names as
/// next is played; if it names none, the final pose stays, and other code is free to change it.
/// </summary>
public sealed class ClipPlayer : Component
{
    static readonly List<ClipPlayer> Playing = [];

    readonly List<ClipState> _states = [];
    (Node[] Nodes, int First) _templateNodes;
    Dictionary<Track, object?>? _targets;
    List<(Track Track, Vector4 Value, object? DiscreteValue)>? _restPose;
    ClipState? _current;
    bool _isRunning, _isListed, _isNew, _isUnseen;
    int _playCount;

    /// <summary>Applies to all players except those with <see cref="IgnoresGlobalSpeed"/>.</summary>
    public static float GlobalSpeed { get; set; } = 1;

    public float Speed { get; set; } = 1;

    /// <summary>Whether the player is paused. Playing a state ends the pause.</summary>
    public bool IsPaused { get; set; }
    public bool IgnoresGlobalSpeed { get; set; }

    /// <summary>Whether <see cref="Stop()"/> restores how everything looked before the first clip.</summary>
    public bool RestsOnStop { get; set; }

    /// <summary>
    /// The state that <see cref="Play()"/> plays. It also starts whenever the node becomes active, unless a state was played while the node
    /// was inactive. If null, Play() plays the first state, and a node that becomes active continues the state that was interrupted.
    /// </summary>
    public string? Default { get; set; }

    public IReadOnlyList<ClipState> States => _states;

    /// <summary>The state played last, even if it has ended.</summary>
    public string? Current => _current?.Name;

    /// <summary>Returns null, without logging an error, if there is no such state.</summary>
    public ClipState? this[string state]
    {
        get
        {
            foreach (var one in _states)
                if (one.Name == state) return one;
            return null;
        }
    }

    public bool IsPlaying(string state) => _isRunning && _current?.Name == state;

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
        if (RestsOnStop) _restPose ??= ReadPose();
        _current = next;
        IsPaused = false;
        next.ExactTime = next.FiredUntil = 0;
        _isUnseen = true;
        _playCount++;
        Run();
    }

    public void Stop()
    {
        _isRunning = _isNew = _isUnseen = false;
        if (!RestsOnStop || _restPose is null) return;
        foreach (var (track, value, discreteValue) in _restPose)
            if (TargetOf(track) is { } target) track.Channel.Apply(target, value, discreteValue);
    }

    public void Stop(string state)
    {
        if (_current?.Name == state) Stop();
    }

    public void Remove(ClipState state)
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
        _templateNodes = (nodes, first);
        foreach (var clip in clips) _states.Add(new ClipState(clip) { Player = this });
    }

    internal void OnJump(ClipState state)
    {
        if (state == _current) Run();
    }

    protected internal override void OnShow()
    {
        // Show the state that was played while the node was inactive. If that was in an earlier frame, StepNew has moved it to its end.
        if (_isUnseen || _isRunning && Default is null) Run();
        else if (Default is not null) Play(Default);
    }

    protected internal override void OnDestroy() => _isRunning = false;

    void Run()
    {
        _isRunning = _isNew = true;
        if (_isListed) return;
        _isListed = true;
        Playing.Add(this);
    }

    internal static void StepAll()
    {
        var count = Playing.Count;
        for (var i = 0; i < count && i < Playing.Count; i++) Playing[i].Step(Time.Delta);
        Playing.RemoveAll(static p => !p.UpdateListed());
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
            if (!player._isNew) continue;
            if (player.IsShown) player.Step(0);
            else if (player._isUnseen && player._current is { } state)
            {
                state.ExactTime = state.Length;
                state.FiredUntil = Math.BitIncrement(state.ExactTime);
                player._isRunning = player._isNew = false;
            }
        }
    }

    internal static void Reset()
    {
        Playing.Clear();
        GlobalSpeed = 1;
    }

    bool UpdateListed() => _isListed = _isRunning && !IsGone;

    void Step(float delta)
    {
        if (!_isRunning || !IsShown || Node.IsGone || _current is not { } state) return;
        if (_isNew) _isNew = _isUnseen = false;
        else
        {
            if (IsPaused || WaitsUntilVisible(state)) return;
            var speed = Speed * state.Speed * (IgnoresGlobalSpeed ? 1 : GlobalSpeed);
            if (speed == 0 || delta == 0) return;
            state.ExactTime = Math.Max(0, state.ExactTime + delta * speed);
        }
        var length = state.Length;
        var ends = !state.Loops && state.Time >= length;
        if (ends) state.ExactTime = length;
        var time = (float)(state.Loops && length > 0 ? state.ExactTime % length : state.ExactTime);
        foreach (var track in state.Clip.Tracks)
            if (TargetOf(track) is { } target) track.Apply(target, time);
        if (ends) _isRunning = false;
        if (state.Events.Count > 0) FireEvents(state);
        if (!ends) return;
        // An event may have played this state again, or another one.
        var isOver = !_isRunning && state == _current;
        if (isOver && state.Clip.Next is { } next) Play(next);
    }

    /// <summary>A default clip that doesn't loop waits while the screen is covered, or nobody would see it.</summary>
    bool WaitsUntilVisible(ClipState state) => !state.Loops && state.Name == Default && Display.Hides(Node);

    /// <summary>Fires all events whose time has come, in order. In a loop, each fires once per round.</summary>
    void FireEvents(ClipState state)
    {
        var plays = _playCount;
        var from = state.FiredUntil;
        var to = state.ExactTime;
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
                if (plays != _playCount || IsGone || Node.IsGone || state.ExactTime != to) return;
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
            ComponentHooks.Call(component, target => method(target, call.Argument));
            return;
        }
        Log.Once(LogKind.Error,
            $"{Node.Plan?.Template.Path ?? Node.Name}: nothing has a method \"{call.Method}\" for the clip \"{Current}\"", Node);
    }

    object? TargetOf(Track track)
    {
        _targets ??= [];
        if (_targets.TryGetValue(track, out var known)) return known;
        var number = track.Node - _templateNodes.First;
        var node = _templateNodes.Nodes?.ElementAtOrDefault(number);
        return _targets[track] = node is null ? null : track.Channel.Target(node);
    }

    List<(Track, Vector4, object?)> ReadPose()
    {
        var pose = new List<(Track, Vector4, object?)>();
        foreach (var state in _states)
            foreach (var track in state.Clip.Tracks)
                if (TargetOf(track) is { } target)
                {
                    var (value, discreteValue) = track.Channel.Read(target);
                    pose.Add((track, value, discreteValue));
                }
        return pose;
    }
}
