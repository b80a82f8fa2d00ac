using Shared.Extension;

namespace Ostra.InGame;

/// <summary>The enemies of a stage. They count the player's moves and act one after the other.</summary>
public sealed class EnemyManager : EnemySide<EnemyManager>
{
    /// <summary>
    /// Enemies that have already taken their regular turn in this phase; a provoked strike doesn't count.
    /// Without this, enemies that speed up one another could act for ever.
    /// </summary>
    readonly HashSet<EnemyModel> _actedInPhase = [];

    public EnemyManager()
    {
        var bus = EventBus.Instance;
        bus.Register<PlayerMovedMessage>(CountMove);
        bus.Register<SkillPieceEnemyEffectMessage>(OnSkillPieceEffect);
    }

    void CountMove(PlayerMovedMessage message)
    {
        foreach (var enemy in Enemies.CurrentValue) enemy.TickAttackTurn();
    }

    protected override void StartEnemyPhase()
    {
        _actedInPhase.Clear();
        if (BoardModel.Instance is { IsMoveInProgress: false } or { IsStageDecided: true })
        {
            EventBus.Instance.Publish(new EnemyPhaseEndMessage());
            return;
        }
        var forced = Enemies.CurrentValue.FirstOrDefault(enemy => enemy is { IsForcedToAct: true, HasSkill: true, IsDefeated: false });
        if (forced is null)
        {
            ActivateNext();
            return;
        }
        forced.IsForcedToAct = false;
        forced.ActivateSkill(keepAttackTurn: true);
    }

    protected override void OnSkillHit(EnemySkillHitMessage message)
    {
        base.OnSkillHit(message);
        ActivateNext();
    }

    /// <summary>Normal enemies go before bosses.</summary>
    void ActivateNext()
    {
        var ready = Enemies.CurrentValue.Where(enemy => enemy.IsReadyToAct && !_actedInPhase.Contains(enemy)).ToList();
        var next = ready.Find(enemy => !enemy.IsBoss) ?? ready.FirstOrDefault();
        if (next is null)
        {
            EventBus.Instance.Publish(new EnemyPhaseEndMessage());
            return;
        }
        _actedInPhase.Add(next);
        next.ActivateSkill(keepAttackTurn: false);
    }

    void OnSkillPieceEffect(SkillPieceEnemyEffectMessage message)
    {
        if (message.Effect != SkillPieceEnemyEffect.SkillNextEnemyAttack) return;
        var candidates = Enemies.CurrentValue.Where(enemy => enemy is { HasSkill: true, IsDefeated: false }).ToList().Shuffle();
        foreach (var enemy in candidates.Take(message.Value)) enemy.IsForcedToAct = true;
    }
}
