namespace Ostra.InGame.View;

/// <summary>The boss of a Big Job, whom several teams fight one after the other.</summary>
public sealed class RaidBossEnemyUIView : BossEnemyUIViewBase
{
    /// <summary>The next team finds the boss as the last one left it.</summary>
    public void RestoreHp(long hp)
    {
        ShowHp(hp);
        ShowTurnEnd(hp);
    }
}
