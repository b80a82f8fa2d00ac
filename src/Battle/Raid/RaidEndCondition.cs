namespace Ostra.InGame;

/// <summary>Won when no main boss has hit points left. Never reports a defeat, as the clock ends the battle.</summary>
public sealed class RaidEndCondition(ReadOnlyReactiveProperty<IReadOnlyList<EnemyModel>> enemies) : StageEndCondition
{
    bool _isCleared;

    public bool IsCleared
    {
        get
        {
            if (!_isCleared) _isCleared = enemies.CurrentValue.All(enemy => enemy.Kind == EnemyKind.BossSub || enemy.Hp.CurrentValue < 1);
            return _isCleared;
        }
    }

    public bool IsFailed => false;
    public bool SkipsMoveBonus => true;
}
