namespace Engine;

/// <summary>
/// Something that changes over time. It takes its first step in the frame in which it is made; what it starts from is read
/// then. No tween ends another: of two on one value the later writer wins. Destroying its owner ends it without a word.
/// </summary>
public abstract class Tween
{
    Action? _onStart, _onEnd, _onKill;
    Action<bool>? _onOver;
    float _delay, _waited;
    int _rounds = 1;
    bool _started, _held;

    private protected Tween() => Tweens.Add(this);

    /// <summary>For all tweens that do not run in real time.</summary>
    public static float GlobalSpeed { get; set; } = 1;

    public float Speed { get; set; } = 1;
    public bool IsPlaying => !IsOver && !_held;

    internal bool IsOver { get; private set; }
    internal bool IsReal { get; private set; }
    internal bool IsNew { get; set; } = true;

    /// <summary>Part of a sequence, which moves it on.</summary>
    internal bool IsPart { get; set; }
    internal Node? Owner { get; private set; }

    /// <summary>How many rounds are behind it.</summary>
    private protected int Round { get; private set; }
    private protected bool BackAndForth { get; private set; }
    private protected Ease Curve { get; private set; } = Engine.Ease.OutQuad;

    /// <summary>From <paramref name="from"/> to <paramref name="to"/>, handing each value to the callback.</summary>
    public static Tween Value<T>(T from, T to, float seconds, Action<T> step) => new ValueTween<T>(() => from, _ => to, seconds, step);

    public Tween Ease(Ease ease)
    {
        Curve = ease;
        return this;
    }

    public Tween Delay(float seconds)
    {
        _delay = seconds;
        return this;
    }

    /// <summary>So many rounds in all, -1 for ever; every second one backwards if <paramref name="backAndForth"/>.</summary>
    public Tween Loop(int times = -1, bool backAndForth = false)
    {
        (_rounds, BackAndForth) = (times, backAndForth);
        return this;
    }

    /// <summary>Starts from this value, which is set at once.</summary>
    public virtual Tween From<T>(T value) => throw new InvalidOperationException($"this tween does not change a {typeof(T).Name}");

    /// <summary>Ends with this node.</summary>
    public Tween Of(Node owner)
    {
        Owner = owner;
        return this;
    }

    /// <summary>Deaf to the game clock's speed and to <see cref="GlobalSpeed"/>.</summary>
    public Tween RealTime()
    {
        IsReal = true;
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

    public void Hold() => _held = true;
    public void Resume() => _held = false;

    /// <summary>Jumps to the end; the steps and callbacks that are left run in order before this returns.</summary>
    public void Complete()
    {
        if (IsOver) return;
        if (!_started) Start();
        while (!IsOver)
        {
            FinishRound();
            if (!IsOver) NextRound(endless: false);
        }
    }

    /// <summary>Stays where it is.</summary>
    public void Kill()
    {
        if (IsOver) return;
        Drop();
        Tell(_onKill);
    }

    /// <summary>Ends when the tween is over, however that comes; cancelled if its owner has been destroyed.</summary>
    public Task Wait(CancellationToken token = default)
    {
        if (IsOver) return Task.CompletedTask;
        if (token.IsCancellationRequested) return Task.FromCanceled(token);
        var done = new TaskCompletionSource();
        var cancelling = token.Register(() => done.TrySetCanceled(token));
        _onOver += whole =>
        {
            cancelling.Dispose();
            if (whole) done.TrySetResult();
            else done.TrySetCanceled(CancellationToken.None);
        };
        OnEnd(() => _onOver?.Invoke(true));
        OnKill(() => _onOver?.Invoke(true));
        return done.Task;
    }

    /// <summary>Moves on by this time. Gives what is left of it when the tween has ended, else a number below 0.</summary>
    internal float Step(float time)
    {
        if (IsOver) return time;
        if (Owner is { IsGone: true })
        {
            Drop();
            _onOver?.Invoke(false);
            return time;
        }
        if (_held) return -1;
        var speed = Speed;
        var left = time * speed;
        if (!_started)
        {
            if (_waited + left < _delay - Time.Tolerance)
            {
                _waited += left;
                return -1;
            }
            left = MathF.Max(0, left - (_delay - _waited));
            Start();
        }
        while (!IsOver && !_held)
        {
            var before = left;
            left = GoOn(left, ref speed);
            if (left < 0 || IsOver || _held) break;
            NextRound(endless: true);
            // An endless loop without length would never come back.
            if (before == left && _rounds < 0) break;
        }
        return IsOver ? speed > 0 ? MathF.Max(0, left) / speed : 0 : -1;
    }

    /// <summary>Ends it without a word.</summary>
    internal void Drop()
    {
        if (IsOver) return;
        IsOver = true;
        Leave();
    }

    /// <summary>Back to the start, for the next round of a sequence.</summary>
    internal virtual void Rewind(bool backwards)
    {
        (IsOver, _waited, Round) = (false, 0, 0);
        _started = false;
    }

    private protected abstract void Begin();

    /// <summary>One round: moves on and gives what is left when it has ended, else a number below 0.</summary>
    private protected abstract float GoOn(float time, ref float speed);
    private protected abstract void FinishRound();
    private protected abstract void StartRound();

    /// <summary>The tween ends before its time.</summary>
    private protected virtual void Leave() { }

    void Tell(Action? action)
    {
        if (action is null) return;
        try
        {
            action();
        }
        catch (OperationCanceledException) { }
        catch (Exception error)
        {
            App.Fail(error, Owner);
        }
    }

    void Start()
    {
        _started = true;
        Begin();
        Tell(_onStart);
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
        Tell(_onEnd);
    }
}
