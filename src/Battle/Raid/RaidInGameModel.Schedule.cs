namespace Ostra.InGame;

// This part: what happens at which second. If a view fails to show it, the battle goes on.
public sealed partial class RaidInGameModel
{
    const int CountdownSeconds = 5;
    const float UnlockDelaySeconds = .5f;

    TimeSequenceType _lastSequenceType;
    long _earlierScore;
    bool _isStriking;

    /// <summary>Shows a new team, and completes when the player has seen it. Set by the view.</summary>
    public Func<Task> ShowTeam { get; set; } = static () => Task.CompletedTask;

    void PlanBattle(RaidStageEntity stage)
    {
        var second = stage.PhaseTime1;
        var third = stage.PhaseTime1 + stage.PhaseTime2;
        var end = stage.LimitTime;
        _time.SetTimeLimit(end);
        Plan(TimeSequenceType.Start, 0, BeginAsync);
        foreach (var time in new[] { second, third })
        {
            Plan(TimeSequenceType.Countdown, time - CountdownSeconds, CountDownAsync);
            Plan(TimeSequenceType.ChangeDeck, time, ChangeTeamAsync);
        }
        Plan(TimeSequenceType.Countdown, end - CountdownSeconds, CountDownAsync);
        Plan(TimeSequenceType.TimeOver, end, EndInTimeAsync);
        foreach (var strike in RaidTimePatternMasterAPI.GetTimePatterns(stage.RaidTimePatternId))
        {
            var isHelper = strike.Type == 2;
            var attacker = isHelper ? EnemyKind.BossSub : EnemyKind.BossBig;
            RaidEnemyModel.Instance.PlanStrike(attacker, isHelper ? stage.RaidSubEnemySkillPatternId : stage.RaidEnemySkillPatternId);
            Plan(TimeSequenceType.BossAttack, Dice.Shared.Range(strike.StartTime, strike.EndTime + 1), () => StrikeAsync(attacker));
        }
        _time.SetElapsed(0);
        _time.SetNextBorder(0);
    }

    void Plan(TimeSequenceType type, int time, Func<Task> action) => _time.AddSequence(new(type, time, () =>
    {
        if (type != TimeSequenceType.Countdown) _lastSequenceType = type;
        return action();
    }));

    async Task BeginAsync()
    {
        // What the boss has lost in earlier battles counts for this one's score.
        Publish(new AddScoreMessage(_earlierScore));
        await BringTeamInAsync();
    }

    Task CountDownAsync()
    {
        _countdownStarted.OnNext(Unit.Default);
        // The clock has stopped for this event, but must run during the countdown.
        _time.Start();
        return Task.CompletedTask;
    }

    async Task ChangeTeamAsync()
    {
        Publish(new BoardLockMessage(true));
        ShowSurroundings(false);
        Publish(new ClearBoardEffectsMessage());
        Publish(new ChangeDeckMessage(PartyModel.Instance.DeckIndex.CurrentValue + 1));
        await BringTeamInAsync();
    }

    async Task BringTeamInAsync()
    {
        Publish(new TeamChangedMessage());
        try
        {
            await ShowTeam();
        }
        catch (OperationCanceledException) when (!_life.IsCancellationRequested)
        {
            // The screen was left meanwhile.
        }
        catch (Exception error) when (!_life.IsCancellationRequested)
        {
            Log.Error($"the team was not shown: {error}");
        }
        // The player gave up while the teams changed.
        if (_isSaved) return;
        ShowSurroundings(true);
        await Wait.Seconds(UnlockDelaySeconds, _life.Token);
        if (_isSaved) return;
        var help = SkillMasterAPI.GetPuzzleSubSkill(StageRow?.PuzzleSubSkillId ?? 0);
        if (help is not null) new SubSkillApplier().Apply(help, 0);
        else if (Setup.SkillDeckBonus.IsActive) Publish(new SkillDeckCutInCueMessage());
        Publish(new BoardLockMessage(false));
    }

    void ShowSurroundings(bool isShown)
    {
        _characterAreaEnabled.OnNext(isShown);
        _hudVisible.OnNext(isShown);
    }

    async Task StrikeAsync(EnemyKind attacker)
    {
        Publish(new BoardLockMessage(true));
        _isStriking = true;
        if (!RaidEnemyModel.Instance.Strike(attacker)) _isStriking = false;
        await Wait.Until(() => !_isStriking, _life.Token);
        // The player gave up during the strike.
        if (_isSaved) return;
        // What the skill has put on the board may have blocked the last possible move.
        Publish(new ShuffleBoardMessage(Force: false, AvoidMatches: false, IsInitial: false));
        Publish(new BoardLockMessage(false));
    }

    async Task EndInTimeAsync()
    {
        if (_isSaved || BoardModel.Instance.IsStageDecided) return;
        Close();
        await ClearSteps.SaveAsync(() => RecordLoss(GameEndReason.Timeover));
        Publish(new GameOverMessage(GameEndReason.Timeover));
    }
}
