namespace Ostra.InGame;

/// <summary>Won when no main boss has hit points left; lost without moves.</summary>
public sealed class BossEndCondition(ReadOnlyReactiveProperty<int> remainingMoves,
    ReadOnlyReactiveProperty<IReadOnlyList<EnemyModel>> enemies)
    : StageEndCondition
{
    bool _isCleared;

    public bool IsCleared => _isCleared = _isCleared || AreBossesBeaten();
    public bool IsFailed => remainingMoves.CurrentValue < 1;
    public bool SkipsMoveBonus => false;

    bool AreBossesBeaten()
    {
        foreach (var enemy in enemies.CurrentValue)
            if (enemy.Kind != EnemyKind.BossSub && enemy.Hp.CurrentValue >= 1) return false;
        return true;
    }
}
