namespace Engine;

/// <summary>
/// Changes a value over time. A tween starts, and reads the value it starts from, in the frame in
/// which it is created, or after its delay. Tweens don't cancel each other: if two change the same
/// value, the last to write wins. Destroying the owner ends a tween without calling its callbacks.
/// </summary>
public abstract class Tween
{
    Action? _onStart, _onEnd, _onKill;
    Action<bool>? _onFinished;
    float _delay, _delayPassed;
    int _rounds = 1;
    bool _hasStarted, _isHeld;

    private protected Tween() => RunningTweens.Add(this);

    /// <summary>Applies to all tweens.</summary>
    public static float GlobalSpeed { get; set; } = 1;

    public float Speed { get; set; } = 1;
    public bool IsPlaying => !IsOver && !_isHeld;

    internal bool IsOver { get; private set; }
    internal bool IsNew { get; set; } = true;

    /// <summary>Whether this is part of a sequence, which then calls <see cref="Step"/>.</summary>
    internal bool IsPart { get; set; }
    internal Node? Owner { get; private set; }

    /// <summary>The number of completed rounds.</summary>
    private protected int Round { get; private set; }
    private protected bool BackAndForth { get; private set; }
    private protected Ease Easing { get; private set; } = Engine.Ease.OutQuad;

    /// <summary>Interpolates between two values, and passes each result to <paramref name="step"/>.</summary>
    public static Tween Value<T>(T from, T to, float seconds, Action<T> step) => new ValueTween<T>(() => from, _ => to, seconds, step);

    public Tween Ease(Ease ease)
    {
        Easing = ease;
        return this;
    }

    public Tween Delay(float seconds)
    {
        _delay = seconds;
        return this;
    }

    /// <summary>
    /// Repeats for this number of rounds in total, or forever if it is -1. With
    /// <paramref name="backAndForth"/>, every second round runs backwards.
    /// </summary>
    public Tween Loop(int times = -1, bool backAndForth = false)
    {
        _rounds = times;
        BackAndForth = backAndForth;
        return this;
    }

    /// <summary>Ends the tween when this node is destroyed.</summary>
    public Tween Of(Node owner)
    {
        Owner = owner;
        return this;
    }

    public Tween OnStart(Action action)
    {
        _onStart += action;
        return this;
    }

    public Tween OnEnd(Action action)
    {
        _onEnd += action;
        return this;
    }

    public Tween OnKill(Action action)
    {
        _onKill += action;
        return this;
    }

    public void Hold() => _isHeld = true;
    public void Resume() => _isHeld = false;

    /// <summary>Jumps to the end. All remaining steps and callbacks run, in order, before this returns.</summary>
    public void Complete()
    {
        if (IsOver) return;
        if (!_hasStarted) Start();
        while (!IsOver)
        {
            FinishRound();
            if (!IsOver) NextRound(endless: false);
        }
    }

    /// <summary>Ends the tween and leaves the value as it is.</summary>
    public void Kill()
    {
        if (IsOver) return;
        EndSilently();
        RunCallback(_onKill);
    }

    /// <summary>Completes when the tween has ended or was killed. Cancelled if the owner is destroyed.</summary>
    public Task Wait(CancellationToken token = default)
    {
        if (IsOver) return Task.CompletedTask;
        if (token.IsCancellationRequested) return Task.FromCanceled(token);
        var done = new TaskCompletionSource();
        var cancelling = token.Register(() => done.TrySetCanceled(token));
        _onFinished += hasEnded =>
        {
            cancelling.Dispose();
            if (hasEnded) done.TrySetResult();
            else done.TrySetCanceled(CancellationToken.None);
        };
        OnEnd(() => _onFinished?.Invoke(true));
        OnKill(() => _onFinished?.Invoke(true));
        return done.Task;
    }

    /// <summary>Advances the tween. Returns the time that is left over if it has ended, otherwise a negative number.</summary>
    internal float Step(float time)
    {
        if (IsOver) return time;
        if (Owner is { IsGone: true })
        {
            EndSilently();
            _onFinished?.Invoke(false);
            return time;
        }
        if (_isHeld) return -1;
        var speed = Speed;
        var left = time * speed;
        if (!_hasStarted)
        {
            if (_delayPassed + left < _delay - Time.Tolerance)
            {
                _delayPassed += left;
                return -1;
            }
            left = MathF.Max(0, left - (_delay - _delayPassed));
            Start();
        }
        while (!IsOver && !_isHeld)
        {
            var before = left;
            left = Advance(left, ref speed);
            if (left < 0 || IsOver || _isHeld) break;
            NextRound(endless: true);
            // An endless loop of length 0 would never return.
            if (before == left && _rounds < 0) break;
        }
        if (!IsOver) return -1;
        return speed > 0 ? MathF.Max(0, left) / speed : 0;
    }

    /// <summary>Ends the tween without calling its callbacks.</summary>
    internal void EndSilently()
    {
        if (IsOver) return;
        IsOver = true;
        OnEndedEarly();
    }

    /// <summary>Resets the tween for the next round of its sequence.</summary>
    internal virtual void Rewind(bool backwards)
    {
        IsOver = false;
        _delayPassed = 0;
        Round = 0;
        _hasStarted = false;
    }

    private protected abstract void Begin();

    /// <summary>Advances the current round. Returns the time that is left over if it has ended, otherwise a negative number.</summary>
    private protected abstract float Advance(float time, ref float speed);
    private protected abstract void FinishRound();
    private protected abstract void StartRound();

    /// <summary>Called when the tween ends early.</summary>
    private protected virtual void OnEndedEarly() { }

    void RunCallback(Action? action)
    {
        if (action is null) return;
        try
        {
            action();
        }
        catch (OperationCanceledException) { }
        catch (Exception error)
        {
            App.ReportFailure(error, Owner);
        }
    }

    void Start()
    {
        _hasStarted = true;
        Begin();
        RunCallback(_onStart);
    }

    void NextRound(bool endless)
    {
        Round++;
        if (_rounds < 0 ? endless : Round < _rounds)
        {
            StartRound();
            return;
        }
        IsOver = true;
        RunCallback(_onEnd);
    }
}
