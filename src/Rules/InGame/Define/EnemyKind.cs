namespace Ostra.InGame;

public enum EnemyKind { Normal, BossMiddle, BossBig, BossSub }

public static class EnemyKinds
{
    /// <summary>Whether the enemy is a boss with hit points of its own. A sub-boss has none: it is defeated together with the first main boss.</summary>
    public static bool IsMainBoss(this EnemyKind kind) => kind is EnemyKind.BossMiddle or EnemyKind.BossBig;

    public static bool IsBoss(this EnemyKind kind) => kind != EnemyKind.Normal;
}
