namespace Ostra.InGame;

/// <summary>
/// Records what happens in a battle: every move, so that a battle can be examined later; its progress, so that
/// an interrupted one is recognised; and lost stages, for the missions. The board and the units keep no records.
/// </summary>
public sealed class StageRecorder : InGameModel<StageRecorder>
{
    /// <summary>
    /// The skills used, with their turns: "_12:3" is the skill of courier 12 (or enemy skill 12) in turn 3,
    /// and "_12:7:3" the combined skills of couriers 12 and 7 in turn 3.
    /// </summary>
    string _skillLog = "", _enemySkillLog = "", _comboSkillLog = "";
    bool _isSkillDeckUsed;
    /// <summary>The report and the moves of the last battle, if it was interrupted. Read before this battle overwrites them.</summary>
    readonly (string Report, string Moves)? _interruptedBattle = LastInGameStateAPI.UnsentReport is { Length: > 0 } report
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
                PuzzleLogAPI.AddMove(board.Turn, m.Piece.PreviousCell, m.TargetCell, SecondOfMove(board));
        });
        board.SkillPieceTouched.Subscribe(cell =>
        {
            if (!board.IsFirstTutorialPlay) PuzzleLogAPI.AddSkillTouch(board.Turn, cell, SecondOfMove(board));
        });

        bus.Register<PieceDeleteFinishedMessage>(m => NoteSkill(m.Piece, board.Turn));
        bus.Register<EnemySkillHitMessage>(m => _enemySkillLog += $"_{m.Skill.Record?.EnemySkillId}:{board.Turn}");
        bus.Register<SkillDeckUsedMessage>(_ => _isSkillDeckUsed = true);
        bus.Register<PuzzleLogStateMessage>(m =>
            LastInGameStateAPI.SaveProgress(m.State, _isSkillDeckUsed, _skillLog, _enemySkillLog, _comboSkillLog, board.Turn));

        board.ContinueOffered.Subscribe(_ => PlayerMissionAPI.AddProgressByKey(MissionKeys.ContinueStage));
        board.GameOver.Subscribe(reason =>
        {
            PlayerMissionAPI.AddProgressByKey(MissionKeys.FailedStage);
            if (reason != GameEndReason.Escape) EventPassAPI.CountPlay();
        });
    }

    /// <summary>The second to record with a move. Only needed in a raid, where the boss strikes by the clock; otherwise 0.</summary>
    static float SecondOfMove(BoardModel board) => board.Setup.StageType == StageType.Raid ? RaidInGameModel.Instance.Elapsed : 0;

    void NoteSkill(PieceModel piece, int turn)
    {
        if (piece is not SkillPieceModel skill) return;
        _skillLog += $"_{skill.CharacterUniqId}:{turn}";
        if (skill.Partner is SkillPieceModel partner) _comboSkillLog += $"_{skill.CharacterUniqId}:{partner.CharacterUniqId}:{turn}";
    }

    void Begin(BoardStartMessage message)
    {
        var setup = message.Setup;
        var team = (setup.Party?.ActiveDeck ?? []).Select(character => (character.CharacterUniqId, character.Level, character.SkillInfo.Level));
        LastInGameStateAPI.Begin(setup.StageId, setup.StageDetailId, setup.StageType, LastInGameStateAPI.DescribeTeam(team));
        if (!TutorialStages.IsFirstPlay(setup.StageId))
        {
            var raid = setup.StageType == StageType.Raid ? RaidStageAPI.Find(setup.StageId) : null;
            PuzzleLogAPI.BeginLog(setup.StageType, message.Seed, setup.StageId, raid?.CurrentEnemyHpBig ?? 0);
        }
        if (_interruptedBattle is var (report, moves)) Send(report, moves);
    }

    /// <summary>Reports a battle that ended abnormally, and sends all its moves for a random share of these.</summary>
    static async void Send(string report, string log)
    {
        try
        {
            await GameApi.Instance.SendActionLog(ActionLogType.InGameInterruptionState, report);
            // Not Dice.Shared: a replay doesn't draw this number, and the battle's random numbers would differ.
            if (new Dice().Range(1, 101) <= (int)InGameParameter.Get("send_puzzle_log_percentage", 0)) await PuzzleLogAPI.SendLog(log);
        }
        catch (Exception error)
        {
            Log.Warning($"the last battle's report was not sent: {error.Message}");
        }
    }
}
