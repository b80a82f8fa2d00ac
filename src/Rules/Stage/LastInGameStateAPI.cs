namespace Ostra.InGame;

/// <summary>The record of the battle that is being played. It survives a crash, so that the cost of the stage can be refunded.</summary>
public static class LastInGameStateAPI
{
    public static PlayerLastInGameStateRecord? Get() => DataContainers.Instance.PlayerData.PlayerLastInGameState;

    /// <summary>Records that the player has paid for a stage. If the game ends before the board is loaded, the cost is refunded, too.</summary>
    public static void MarkPaid(int stageId, StageType type) => Store.WithoutSync(() =>
        Store.Save(new PlayerLastInGameStateRecord { Id = 1, StageId = stageId, StageTypeId = (int)type, Note = UnsentReport }));

    /// <summary>How the last battle was interrupted, or "" if it wasn't. The next battle reports it to the backend when it begins.</summary>
    public static string UnsentReport => Get() switch
    {
        null => "",
        { InGameInterruptionState: not (int)InGameInterruptionState.CompleteInGame } last => Describe(last),
        // The next stage has been paid for, but its battle hasn't begun yet. `MarkPaid` has kept the last battle's unsent report in the note.
        { TeamStatus: "" } next => next.Note,
        _ => "",
    };

    static string Describe(PlayerLastInGameStateRecord last) =>
        $"AppVersion:{AppVersionCheck.Current} stageId:{last.StageId} detailId:{last.DetailId} inGameInterruptionState:{last.InGameInterruptionState} "
        + $"teamStatus:{last.TeamStatus} stageTypeId:{last.StageTypeId} useBoosterChance:{last.IsUseBoosterChance} "
        + $"CharaSkillDeleteTurns:{last.CharaSkillDeleteTurns} EnemyAttackTurns:{last.EnemyAttackTurns} CharaSkillMergeTurns:{last.CharaSkillMergeTurns} "
        + $"TurnCount:{last.TurnCount} Note:{last.Note}";

    /// <param name="teamStatus">The team, for support: see <see cref="DescribeTeam"/>.</param>
    public static void Begin(int stageId, string stageDetailId, StageType type, string teamStatus) => Store.Save(new PlayerLastInGameStateRecord
    {
        Id = 1, StageId = stageId, DetailId = stageDetailId, StageTypeId = (int)type, TeamStatus = teamStatus,
        InGameInterruptionState = (int)InGameInterruptionState.OnInGame, EnableTouch = Get()?.EnableTouch ?? true,
    });

    public static string DescribeTeam(IEnumerable<(int UniqId, int Level, int SkillLevel)> members) =>
        string.Join('/', members.Select(member => $"uniqId:{member.UniqId}_level:{member.Level}_skillLevel{member.SkillLevel}"));

    public static void SaveProgress(
        InGameInterruptionState state, bool isUseBoosterChance, string skillDeleteTurns, string enemyAttackTurns, string skillMergeTurns,
        int turnCount) => Store.WithoutSync(() => Change(row =>
    {
        row.InGameInterruptionState = (int)state;
        row.IsUseBoosterChance = isUseBoosterChance;
        row.CharaSkillDeleteTurns = skillDeleteTurns;
        row.EnemyAttackTurns = enemyAttackTurns;
        row.CharaSkillMergeTurns = skillMergeTurns;
        row.TurnCount = turnCount;
    }));

    public static void SetStateAndNote(InGameInterruptionState state, string note) => Change(row =>
    {
        row.InGameInterruptionState = (int)state;
        row.Note = note;
    });
    public static void SetTouchAndNote(bool enableTouch, string note) => Change(row =>
    {
        row.EnableTouch = enableTouch;
        row.Note = note;
    });
    /// <summary>Marks the battle as complete, so that nothing is refunded.</summary>
    public static void Finish() => Store.InTransaction(() =>
    {
        SetTouchAndNote(true, "");
        SetStateAndNote(InGameInterruptionState.CompleteInGame, "");
    });

    public static void MarkCompensated() => Change(row => row.IsAlreadyCompensate = true);

    static void Change(Action<PlayerLastInGameStateRecord> change) => Store.Change(Get(), change);
}
