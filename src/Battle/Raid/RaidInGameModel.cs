namespace Ostra.InGame;

/// <summary>
/// A battle against the clock, in which several teams take turns. This is its clock, as the views see it: it waits while the
/// player reads something and while the boss strikes. In such a battle it stands in the place of <see cref="StageSession"/>.
/// </summary>
public sealed class RaidInGameModel : InGameModel<RaidInGameModel>
{
    const int CountdownSeconds = 5;

    readonly TimeModel _time = new();
    readonly Subject<Unit> _countdownStarted = new();
    readonly Subject<bool> _characterAreaEnabled = new();
    bool _isBossAttackDone = true;

    public RaidInGameModel() => BindToActiveScene();

    /// <summary>Seconds until the next team takes over, or to the end.</summary>
    public ReadOnlyReactiveProperty<float> RemainingToNextProperty => _time.TimeToNextDeckChange;
    /// <summary>Seconds that the whole battle has left.</summary>
    public ReadOnlyReactiveProperty<float> RemainingObservable => _time.RemainingTime;
    public ReadOnlyReactiveProperty<bool> IsRunningObservable => _time.IsRunning;
    public float Elapsed => _time.Elapsed;

    /// <summary>Five seconds before a change of teams, and before the end.</summary>
    public Observable<Unit> CountdownStarted => _countdownStarted;
    public Observable<bool> CharacterAreaEnabled => _characterAreaEnabled;

    public void RegisterHandlers()
    {
        var bus = EventBus.Instance;
        bus.Register<EnemyPhaseStartMessage>(_ => ResumeTimer());
        bus.Register<RaidTimerResumeMessage>(_ => ResumeTimer());
        bus.Register<PauseTimerMessage>(_ => _time.Pause());
        bus.Register<RaidTimerPauseMessage>(_ => _time.Pause());
        bus.Register<RaidBossAttackEndMessage>(_ =>
        {
            _isBossAttackDone = true;
            ResumeTimer();
        });
        bus.Register<RaidCharacterAreaEnabledMessage>(message => _characterAreaEnabled.OnNext(message.Enabled));
    }

    /// <param name="deckChanges">When the next team takes over, in seconds from the start.</param>
    public void SetSchedule(IReadOnlyList<int> deckChanges, int timeLimit)
    {
        _time.SetElapsed(0);
        _time.SetTimeLimit(timeLimit);
        _time.AddSequence(new(TimeSequenceType.Start, 0, static () => Task.CompletedTask));
        foreach (var time in deckChanges)
        {
            _time.AddSequence(GetCountdownSequence(time - CountdownSeconds));
            _time.AddSequence(new(TimeSequenceType.ChangeDeck, time, ChangeDeckAsync));
        }
        _time.AddSequence(GetCountdownSequence(timeLimit - CountdownSeconds));
        _time.SetNextBorder(0);
    }

    TimerSequence GetCountdownSequence(int time) => new(TimeSequenceType.Countdown, time, () =>
    {
        _countdownStarted.OnNext(Unit.Default);
        // The clock has stopped for this, but the countdown is about its running.
        _time.Start();
        return Task.CompletedTask;
    });

    /// <summary>The next team takes its places out of sight.</summary>
    Task ChangeDeckAsync()
    {
        var bus = EventBus.Instance;
        bus.Publish(new RaidCharacterAreaEnabledMessage(false));
        _time.SequenceFinished.Take(1).Subscribe(_ => bus.Publish(new RaidCharacterAreaEnabledMessage(true)));
        bus.Publish(new ClearBoardEffectsMessage());
        bus.Publish(new ChangeDeckMessage(PartyModel.Instance.DeckIndex.CurrentValue + 1));
        return Task.CompletedTask;
    }

    // A pause during the boss's blow ends with the blow.
    void ResumeTimer()
    {
        if (_isBossAttackDone) _ = _time.ResumeAsync();
    }

    public override void Destroy()
    {
        _time.Dispose();
        base.Destroy();
    }
}
