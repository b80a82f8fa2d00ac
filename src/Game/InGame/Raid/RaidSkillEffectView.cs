namespace Ostra.InGame.View;

/// <summary>Shows the strike of a raid boss. The clock stands still until it has been seen.</summary>
public sealed class RaidSkillEffectView : SkillEffectView
{
    const float MinAttackSeconds = 1.5f, MaxAttackSeconds = 4;

    protected override Template? CutInOf(IBattleUnit boss) => ResourceLoader.LoadTemplate(
        BoardModel.Instance.CurrentEventMaster?.RaidBossSkillCutinPath is { Length: > 0 } own and not "0"
            ? string.Format(InGameResourcePaths.RaidView, own) : InGameResourcePaths.SkillCutinEnemyRaid);

    protected override async Task PlaySkillAsync(IBattleUnit unit)
    {
        var hasHit = false;
        var start = 0.0;
        using var hit = EnemySide.Current.SkillHit.Take(1).Subscribe(_ => hasHit = true);
        try
        {
            await base.PlaySkillAsync(unit);
            start = Time.Now;
            await Wait.Seconds(MinAttackSeconds, Node.Life);
            await Wait.Until(() => hasHit || Time.Now > start + MaxAttackSeconds, Node.Life);
        }
        finally
        {
            if (this.IsAlive())
            {
                EventBus.Instance.Publish(new RaidBossAttackEndMessage());
                // Prepare the images again: they may be dropped from the cache before the next strike.
                Prerender(unit);
            }
        }
    }
}
