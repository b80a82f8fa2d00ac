using Shared.Audio;

namespace Ostra.InGame;

/// <summary>
/// A raid, which players know as a Big Job: a battle against the clock, in which three teams take turns. The clock waits while the player reads something and
/// while the boss strikes. In these battles, this model replaces <see cref="StageSession"/>. This file: the start, the clock for the views, and the way out.
/// </summary>
public sealed partial class RaidInGameModel : InGameModel<RaidInGameModel>
{
    readonly TimeModel _time = new();
    readonly CancellationTokenSource _life = new();
    readonly Subject<Unit> _countdownStarted = new();
    readonly Subject<bool> _characterAreaEnabled = new(), _hudVisible = new();
    bool _canPlay = true;
    int _openPauses;

    public RaidInGameModel()
    {
        BindToActiveScene();
        var bus = EventBus.Instance;
        bus.Register<InGameInitializeMessage>(Start);
        bus.Register<EnemyPhaseStartMessage>(_ => ResumeTimer());
        bus.Register<RaidTimerPauseMessage>(_ => _time.IsPlayerAway = ++_openPauses > 0);
        bus.Register<RaidTimerResumeMessage>(_ => _time.IsPlayerAway = --_openPauses > 0);
        bus.Register<RaidBossAttackEndMessage>(_ => _isStriking = false);
        bus.Register<InputEnabledMessage>(message => RecordWhetherPlayerCanAct(message.IsEnabled, BoardModel.Instance.IsBoardLocked));
        bus.Register<BoardLockMessage>(message => RecordWhetherPlayerCanAct(BoardModel.Instance.IsInputEnabled, message.IsLocked));
        bus.Register<GameOverMessage>(OnGameOver);
        bus.Register<RaidStageClearMessage>(_ => _isFirstClear = RaidStageAPI.Find(Setup.StageId) is { ClearCount: < 1 });
        bus.RegisterAsync<RaidStageClearResultAction>(FinishClearAsync);
        bus.Register<RaidReturnToTopAction>(_ => Leave());
    }

    public StageSetup Setup { get; private set; } = new();
    public RaidStageEntity? StageRow { get; private set; }

    /// <summary>Seconds until the next team takes over, or to the end.</summary>
    public ReadOnlyReactiveProperty<float> RemainingToNextProperty => _time.TimeToNextDeckChange;
    /// <summary>Seconds that the whole battle has left.</summary>
    public ReadOnlyReactiveProperty<float> RemainingObservable => _time.RemainingTime;
    public ReadOnlyReactiveProperty<bool> IsRunningObservable => _time.IsRunning;
    public float Elapsed => _time.Elapsed;

    /// <summary>Emits five seconds before a change of teams, and before the end.</summary>
    public Observable<Unit> CountdownStarted => _countdownStarted;
    /// <summary>Emits false when the crew leaves the screen for a change of teams, and true when it comes back.</summary>
    public Observable<bool> CharacterAreaEnabled => _characterAreaEnabled;
    /// <summary>Emits false when everything around the board, except for the crew, leaves the screen, and true when it comes back.</summary>
    public Observable<bool> HudVisible => _hudVisible;

    static void Publish<T>(T message) => EventBus.Instance.Publish(message);

    void Start(InGameInitializeMessage message)
    {
        _ = StageRecorder.Instance;
        LastInGameStateAPI.SetTouchAndNote(true, "");
        Setup = message.Setup;
        StageRow = RaidStageMasterAPI.GetStageByRaidStageId(Setup.StageId);
        _earlierScore = RaidStageAPI.Find(Setup.StageId)?.TotalCurrentStageScoreBig ?? 0;
        EventRankings.Enter(EventKind.Raid, Setup.Key.EventId);
        StageMissions.CountPlay(Occasion);
        StageMissions.CountPlayedCharacters(Team);
        StatusAPI.IncrementStagePlayCount();
        Publish(new BoardStartMessage(Setup, new RaidEndCondition(RaidEnemyModel.Instance.Enemies), message.Seed, message.ShuffleOnStart,
            IsBoardLocked: true, StageRow));
        // Falling pieces and the animations that follow must not reduce the time bonus.
        RaidEnemyModel.Instance.BossDefeated.Subscribe(_ => _time.End());
        if (StageRow is { } stage) PlanBattle(stage);
    }

    /// <summary>The couriers of all three teams.</summary>
    List<CharacterEntity> Team =>
        [.. (Setup.Party?.Decks ?? []).SelectMany(team => team).Select(character => character.CharacterMaster).OfType<CharacterEntity>()];

    PlayedStage Occasion => new(Setup.Key, Setup.StageParameter.Type == StageBattleKind.Boss);

    // Not during a strike of the boss, after which the clock resumes automatically.
    void ResumeTimer()
    {
        if (!_isStriking) _ = _time.ResumeAsync();
    }

    /// <summary>Records whether the player can do anything. If the game breaks off while they can't, they get the tickets back.</summary>
    void RecordWhetherPlayerCanAct(bool isInputEnabled, bool isLocked)
    {
        var canPlay = isInputEnabled && !isLocked;
        if (_isSaved || canPlay == _canPlay) return;
        _canPlay = canPlay;
        RecordStore.Instance.WithoutSync(() => LastInGameStateAPI.SetTouchAndNote(canPlay,
            $"EnableTouch:{isInputEnabled} IsForceIgnoreInput:{isLocked} timeSequenceType:{_lastSequenceType} puzzlePieceSequence:{BoardModel.Instance.Phase}"));
    }

    void Leave()
    {
        Input.MultiTouch = true;
        foreach (var group in StageSession.Music) AudioMixerOperator.Instance.Stop(group);
        Publish(new GameSpeedMessage());
        StageHost.Current.Leave(new(Setup.Key, IsCleared, _isRankUp));
    }

    public override void Destroy()
    {
        _life.Cancel();
        _time.Dispose();
        base.Destroy();
    }
}
