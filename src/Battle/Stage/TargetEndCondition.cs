/*
 * Decides the end of a stage without a boss, reading targets and moves afresh on each query.
 */
namespace Ostra.InGame;

/// <summary>Won when every target of every enemy is collected; lost without moves.</summary>
public sealed class TargetEndCondition(ReadOnlyReactiveProperty<int> remainingMoves,
    ReadOnlyReactiveProperty<IReadOnlyList<EnemyModel>> enemies)
    : StageEndCondition
{
    bool _isCleared;

    /// <summary>
    /// Once found true it stays true, even if an enemy gets another target later.
    /// </summary>
    public bool IsCleared => _isCleared = _isCleared || AreTargetsCollected();
    public bool IsFailed => remainingMoves.CurrentValue < 1;
    public bool SkipsMoveBonus => false;

    bool AreTargetsCollected()
    {
        foreach (var enemy in enemies.CurrentValue)
            foreach (var target in enemy.Targets)
                if (target.Remaining.CurrentValue >= 1) return false;
        return true;
    }
}
