namespace Ostra.InGame;

/// <summary>
/// Writes down what happens in a battle: every move, so that a play can be looked into; how far the battle has come, so that a
/// broken-off one is recognised; and lost stages, for the missions. The models themselves keep no records.
/// </summary>
public sealed class StageRecorder : InGameModel<StageRecorder>
{
    const string LostStage = "failed_stage", ContinuedStage = "continue_stage";

    /// <summary>Which skills were used in which turn: "_12:3_7:5".</summary>
    string _skillLog = "", _enemySkillLog = "", _comboSkillLog = "";
    bool _isSkillDeckUsed;
    /// <summary>How the last battle broke off, if it did; read before this one writes over it.</summary>
    readonly (string Report, string Moves)? _brokenOff = LastInGameStateAPI.Untold is { Length: > 0 } report
        ? (report, PuzzleLogAPI.BuildUploadText()) : null;

    public StageRecorder()
    {
        BindToActiveScene();
        var board = BoardModel.Instance;
        var bus = EventBus.Instance;
        bus.Register<BoardStartMessage>(Begin);
        bus.Register<SwapPiecesMessage>(m =>
        {
            if (m.IsValid && !board.IsFirstTutorialPlay)
                PuzzleLogAPI.AddMove(board.Turn, m.Piece.PreviousCell, m.TargetCell, Moment(board));
        });
        board.SkillPieceTouched.Subscribe(cell =>
        {
            if (!board.IsFirstTutorialPlay) PuzzleLogAPI.AddSkillTouch(board.Turn, cell, Moment(board));
        });

        bus.Register<PieceDeleteFinishedMessage>(m => NoteSkill(m.Piece, board.Turn));
        bus.Register<EnemySkillHitMessage>(m => _enemySkillLog += $"_{m.Skill.Record?.EnemySkillId}:{board.Turn}");
        bus.Register<SkillDeckUsedMessage>(_ => _isSkillDeckUsed = true);
        bus.Register<PuzzleLogStateMessage>(m =>
            LastInGameStateAPI.SaveProgress(m.State, _isSkillDeckUsed, _skillLog, _enemySkillLog, _comboSkillLog, board.Turn));

        board.ContinueOffered.Subscribe(_ => PlayerMissionAPI.AddProgressByKey(ContinuedStage));
        board.GameOver.Subscribe(reason =>
        {
            PlayerMissionAPI.AddProgressByKey(LostStage);
            if (reason != GameEndReason.Escape) EventPassAPI.CountPlay();
        });
    }

    /// <summary>In a Big Job, where the boss strikes by the clock, a move means little without its second.</summary>
    static float Moment(BoardModel board) => board.Setup.StageType == StageType.Raid ? RaidInGameModel.Instance.Elapsed : 0;

    void NoteSkill(PieceModel piece, int turn)
    {
        if (piece is not SkillPieceModel skill) return;
        _skillLog += $"_{skill.CharacterUniqId}:{turn}";
        if (skill.Partner is SkillPieceModel partner) _comboSkillLog += $"_{skill.CharacterUniqId}:{partner.CharacterUniqId}:{turn}";
    }

    void Begin(BoardStartMessage message)
    {
        var setup = message.Setup;
        LastInGameStateAPI.Begin(setup.StageId, setup.StageDetailId, setup.StageType, LastInGameStateAPI.DescribeTeam(
            (setup.Party?.ActiveDeck ?? []).Select(character => (character.CharacterUniqId, character.Level, character.SkillInfo.Level))));
        if (!TutorialStages.IsFirstPlay(setup.StageId)) PuzzleLogAPI.BeginLog(setup.StageType, message.Seed, setup.StageId,
            setup.StageType == StageType.Raid ? RaidStageAPI.Find(setup.StageId)?.CurrentEnemyHpBig ?? 0 : 0);
        if (_brokenOff is var (report, moves)) Send(report, moves);
    }

    /// <summary>Tells of a battle that ended abnormally, for a share of them with all its moves.</summary>
    static async void Send(string report, string log)
    {
        try
        {
            await GameApi.Instance.SendActionLog(ActionLogType.InGameInterruptionState, report);
            // Not the battle's dice: a replay draws none for this.
            if (new Dice().Range(1, 101) <= (int)InGameParameter.Get("send_puzzle_log_percentage", 0)) await PuzzleLogAPI.SendLog(log);
        }
        catch (Exception error)
        {
            Log.Warning($"the last battle's report was not sent: {error.Message}");
        }
    }
}
