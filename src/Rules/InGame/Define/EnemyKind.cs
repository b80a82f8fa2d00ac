namespace Ostra.InGame;

public enum EnemyKind { Normal, BossMiddle, BossBig, BossSub }

public static class EnemyKinds
{
    /// <summary>Has hit points of its own; a sub-boss falls with the first of these.</summary>
    public static bool IsMainBoss(this EnemyKind kind) => kind is EnemyKind.BossMiddle or EnemyKind.BossBig;

    public static bool IsBoss(this EnemyKind kind) => kind != EnemyKind.Normal;
}
