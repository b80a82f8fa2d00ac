namespace Ostra.InGame;

// What the board calls of the party, of records and of sounds, until those stand: goes with the next landing of the board.
public sealed partial class BoardModel
{
    static bool IsAnySkillReady => false;
    public IReadOnlyList<int> EnemySkillTargets { get; private set; } = [];
    Task PutCharaSkillPiecesAsync(IReadOnlyList<int> forcedIndexes, bool resetGauge) => Task.CompletedTask;
    static PieceColor ColorOfCharacter(int characterUniqId) => PieceColor.Blue;
    void RegisterEnemySkill() { }
    void PlaySwapSound(bool isValid) { }
    void PlayRailSound(bool hasReturned) { }
    void LogMove(BoardCell from, BoardCell to) { }
    void LogTouch(BoardCell cell) { }
    void LogSkill(SkillPieceModel skill) { }
    void StartPlayLog(BoardStartMessage message) { }
    public bool IsFirstTutorialPlay() => false;
}

public partial class SkillPieceModel
{
    void LoadSkills() { }
}

public sealed class SubSkillApplier
{
    public void Apply(SubSkill subSkill, int characterUniqId) { }
}
