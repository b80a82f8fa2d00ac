namespace Ostra.InGame;

/// <summary>
/// The clock of a timed battle. It also runs the battle's timed events: when one is
/// due, the clock stops, waits for the board, runs all events that are due and goes on.
/// </summary>
public sealed class TimeModel : IDisposable
{
    readonly List<TimerSequence> _sequences = [];
    readonly ReactiveProperty<float> _timeToNextDeckChange = new(), _remainingTime = new();
    readonly ReactiveProperty<bool> _isRunning = new();
    readonly Subject<Unit> _sequenceFinished = new();
    /// <summary>Whether events wait until the player may move, not merely until the board rests.</summary>
    readonly bool _waitsForPlayer = RaidEventConstants.GetInt("time_model_wait_mode") == 1;
    readonly IDisposable _frameSubscription;
    float _timeLimit, _nextDeckChange;
    int _nextBorder = int.MaxValue;
    readonly CancellationTokenSource _life = new();
    bool _isRunningSequences, _isStarted, _hasEnded;

    public TimeModel() => _frameSubscription = Observable.EveryUpdate().Subscribe(_ =>
    {
        Refresh();
        if (_isRunning.Value) Tick(Time.Delta);
    });

    public float Elapsed { get; private set; }
    /// <summary>Seconds until the next team takes over, or to the end.</summary>
    public ReadOnlyReactiveProperty<float> TimeToNextDeckChange => _timeToNextDeckChange;
    public ReadOnlyReactiveProperty<float> RemainingTime => _remainingTime;
    public ReadOnlyReactiveProperty<bool> IsRunning => _isRunning;
    /// <summary>All events that were due have been played.</summary>
    public Observable<Unit> SequenceFinished => _sequenceFinished;

    /// <summary>
    /// Whether something keeps the player from the board, such as a popup. The clock then stops, but only while the
    /// board takes input: pieces that are still falling cost as much time as always, so nobody gains a move this way.
    /// </summary>
    public bool IsPlayerAway { get; set; }

    public void Start() => SetStarted(true);
    public void Pause() => SetStarted(false);

    /// <summary>Stops the clock for good: starting it again has no effect.</summary>
    public void End()
    {
        _hasEnded = true;
        Pause();
    }

    void SetStarted(bool isStarted)
    {
        _isStarted = isStarted;
        Refresh();
    }

    void Refresh() => _isRunning.Value = _isStarted && !_hasEnded && !(IsPlayerAway && BoardModel.Instance.IsInputEnabled);

    public void Dispose()
    {
        _frameSubscription.Dispose();
        _life.Cancel();
    }

    public void SetElapsed(float seconds)
    {
        Elapsed = seconds;
        UpdateNextDeckChange();
        UpdateRemaining();
    }

    public void SetTimeLimit(float seconds)
    {
        _timeLimit = seconds;
        UpdateRemaining();
    }

    public void AddSequence(TimerSequence sequence) => _sequences.Add(sequence);

    /// <summary>Finds the next events: the earliest that are due <paramref name="borderTime"/> seconds after the start, or later.</summary>
    public void SetNextBorder(int borderTime)
    {
        _nextBorder = int.MaxValue;
        foreach (var sequence in _sequences)
            if (sequence.Time >= borderTime) _nextBorder = Math.Min(_nextBorder, sequence.Time);
    }

    /// <summary>Starts the clock again when the board has come to rest.</summary>
    public async Task ResumeAsync()
    {
        await Wait.Until(static () => BoardModel.Instance.BoardState.CurrentValue == PieceState.Stay, _life.Token);
        if (!_waitsForPlayer || !IsCleared) Start();
    }

    static bool IsOver => BoardModel.Instance.IsFinished || IsCleared;
    static bool IsCleared => BoardModel.Instance.EndCondition is { IsCleared: true };

    void UpdateRemaining()
    {
        _timeToNextDeckChange.Value = MathF.Max(0, (_nextDeckChange > 0 ? _nextDeckChange : _timeLimit) - Elapsed);
        _remainingTime.Value = MathF.Max(0, _timeLimit - Elapsed);
    }

    void UpdateNextDeckChange() =>
        _nextDeckChange = _sequences.Find(sequence => sequence.Kind == TimeSequenceType.ChangeDeck && sequence.Time >= Elapsed)?.Time ?? 0;

    void Tick(float seconds)
    {
        if (_isRunningSequences) return;
        Elapsed += seconds;
        UpdateRemaining();
        if (Elapsed > _nextBorder) RunDueSequences();
    }

    async void RunDueSequences()
    {
        try
        {
            await RunDueSequencesAsync();
        }
        catch (OperationCanceledException)
        {
            // The battle has ended while events were waiting or running, even if this clock hasn't been disposed of yet.
        }
    }

    async Task RunDueSequencesAsync()
    {
        // If the clock is started meanwhile, the same events must not run again.
        _isRunningSequences = true;
        Pause();
        foreach (var sequence in _sequences.FindAll(sequence => sequence.Time == _nextBorder))
        {
            if (sequence.Kind != TimeSequenceType.Countdown) await Wait.Until(() => IsOver || IsReadyForSequence(), _life.Token);
            if (IsOver) return;
            if (sequence.Kind is TimeSequenceType.Start or TimeSequenceType.ChangeDeck)
            {
                UpdateNextDeckChange();
                UpdateRemaining();
            }
            await sequence.Action();
        }
        _isRunningSequences = false;
        _sequenceFinished.OnNext(Unit.Default);
        SetNextBorder(_nextBorder + 1);
        await ResumeAsync();
    }

    bool IsReadyForSequence()
    {
        if (_hasEnded || IsPlayerAway) return false;
        var board = BoardModel.Instance;
        if (_waitsForPlayer) return board.Phase == BoardPhase.SuggestPiece && !IsCleared;
        return !board.IsMoveInProgress && board.BoardState.CurrentValue == PieceState.Stay;
    }
}

/// <summary>An event of a timed battle, due so many seconds after its start.</summary>
public sealed record TimerSequence(TimeSequenceType Kind, int Time, Func<Task> Action);

public enum TimeSequenceType
{
    Start = 0,
    Countdown = -1,
    ChangeDeck = -2,
    TimeOver = -3,
    BossAttack = 1,
}
