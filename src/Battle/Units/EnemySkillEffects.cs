using System.Globalization;
using static Ostra.NumberText;

namespace Ostra.InGame;

/// <summary>
/// What an enemy's skill does when it hits. The board has chosen its targets when the skill began. All values are read
/// before anything is published, so a skill takes effect whole or not at all.
/// </summary>
public static class EnemySkillEffects
{
    /// <summary>The value that marks skills of enemies in the master data.</summary>
    const int PerformedByEnemy = 3;

    public static void Apply(EnemySkill skill, EnemyModel performer)
    {
        if (skill.Record is not { } row) return;
        try
        {
            Apply(skill, row, performer, BoardModel.Instance.EnemySkillTargets, performer.SkillPowerMultiplier);
        }
        catch (FormatException error)
        {
            Log.Error($"enemy skill {row.EnemySkillId} ({skill.Kind}): {error.Message}");
        }
    }

    static void Apply(EnemySkill skill, ISkillEnemyEntity row, EnemyModel performer, IReadOnlyList<int> targets, int power)
    {
        switch (skill.Kind)
        {
            case EnemySkillKind.PutTrapPiece: PutTraps(row, targets); break;

            case EnemySkillKind.RecoveryBossHp:
                var healed = (long)Int(row.Value1) * power;
                foreach (var enemy in performer.AllEnemies) enemy.Recover(healed);
                break;

            case EnemySkillKind.StopCharaSkillGauge:
                StopGauges(targets, Int(row.Value2) * power, Text(skill));
                break;

            case EnemySkillKind.StopCharaSkillGaugeLimitedColor:
                StopGauges(targets, Int(row.Value2) * power, Text(skill, Color(row.Value1)));
                break;

            case EnemySkillKind.ScorePowerDown:
                BuffScores(targets, BuffType.ScoreDown, Int(row.Value1), -Real(row.Value3) * power, null, actual => Text(skill, actual));
                break;

            case EnemySkillKind.ScorePowerDownLimitedColor:
                BuffScores(targets, BuffType.ScoreDown, Int(row.Value1), -Real(row.Value3) * power, Int(row.Value4),
                    actual => Text(skill, Color(row.Value4), actual));
                break;

            case EnemySkillKind.ScorePowerUp:
                BuffScores(targets, BuffType.ScoreUp, Int(row.Value1), Real(row.Value3) * power, null, actual => Text(skill, actual));
                break;

            case EnemySkillKind.ScorePowerUpLimitedColor:
                BuffScores(targets, BuffType.ScoreUp, Int(row.Value1), Real(row.Value4) * power, Int(row.Value3), actual => Text(skill, actual));
                break;

            case EnemySkillKind.SkillGaugeSpeedDown:
                SlowGauges(targets, row, power, actual => Text(skill, actual));
                break;

            case EnemySkillKind.SkillGaugeSpeedDownLimitedColor:
                SlowGauges(targets, row, power, actual => Text(skill, Color(row.Value2), actual));
                break;

            case EnemySkillKind.SetPieceStatus:
                var strength = Int(row.Value3);
                if (HasNoTarget(targets)) break;
                foreach (var piece in targets) Publish(new PutChainMessage(piece, strength));
                break;

            case EnemySkillKind.PlayerBuffReset: ResetBuffs(targets); break;

            case EnemySkillKind.AttackTurnCountDown:
                var turns = Int(row.Value1);
                foreach (var enemy in performer.AllEnemies)
                    if (enemy.Index != performer.Index) enemy.ReduceAttackTurn(turns);
                break;

            case EnemySkillKind.PlayerSkillGaugeDown:
                var percent = Int(row.Value3) * power;
                if (HasNoTarget(targets)) break;
                Publish(new AddCharacterEffectsMessage([.. CharactersOf(targets).Select(character =>
                {
                    var actual = percent * character.GaugeLossRate;
                    var text = Text(skill, Color(row.Value1), row.Value2, Percent(actual));
                    return (character.Index, (ISkillGaugeEffect)new SkillGaugeChange(text, -actual / 100));
                })]));
                break;

            case EnemySkillKind.NoDropPiece:
                var drought = Text(skill, row.Value1, Color(row.Value2));
                Publish(new AddBoardEffectMessage(new DropRateBoardEffect((PieceColor)Int(row.Value2), rateLevel: -1, Int(row.Value1) * power,
                    drought, characterIndex: 0, countsCurrentTurn: true, performer.Index)));
                Publish(new ShowSkillDetailMessage(new(drought, SkillDetailEffectType.Down)));
                break;

            case EnemySkillKind.PlayerMoveCountDecrease:
                Publish(new ReduceMovesMessage(Int(row.Value1) * power));
                break;

            case EnemySkillKind.RemainHpSkillEffectPowerUp when performer.IsBoss:
                performer.AddBuff(new SkillPowerPassive(Int(row.Value2), skill.Description));
                break;

            case EnemySkillKind.RemainHpSkillTurnDown when performer.IsBoss:
                performer.AddBuff(new SkillTurnDownPassive(Int(row.Value2), skill.Description));
                break;
        }
    }

    static void PutTraps(ISkillEnemyEntity row, IReadOnlyList<int> targets)
    {
        var trap = (PieceType)Int(row.Value1);
        var (strength, color) = trap == PieceType.TrapCone ? default : (Int(row.Value3), (PieceColor)Int(row.Value4));
        if (HasNoTarget(targets)) return;
        foreach (var piece in targets)
            switch (trap)
            {
                case PieceType.TrapDrum: Publish(new PutTrapDrumMessage(piece, true, strength, color)); break;
                case PieceType.TrapCone: Publish(new PutTrapConeMessage(piece, true)); break;
                case PieceType.TrapWoodenBox: Publish(new PutTrapWoodenBoxMessage(piece, true, strength, color)); break;
            }
    }

    /// <param name="percent">Change of the score, negative for less.</param>
    /// <param name="color">Null for all five.</param>
    /// <param name="describe">Makes the description from the percentage that applies to a character. Support cards may have reduced it.</param>
    static void BuffScores(IReadOnlyList<int> targets, BuffType type, int turns, float percent, int? color, Func<string, string> describe)
    {
        IEnumerable<PieceColor> colors = color is { } only ? [(PieceColor)only] : InGameConst.PieceColors;
        Buff(targets, character =>
        {
            var actual = percent * (percent < 0 ? character.ScoreLossRate : 1);
            return new ColorScoreBuff(type, turns, colors.ToDictionary(each => each, _ => 1 + actual / 100), describe(Percent(actual)), true);
        });
    }

    static void StopGauges(IReadOnlyList<int> targets, int turns, string description) =>
        Buff(targets, character => new SkillStopBuff((int)MathF.Ceiling(turns * character.GaugeLossRate), description, true));

    static void SlowGauges(IReadOnlyList<int> targets, ISkillEnemyEntity row, int power, Func<string, string> describe)
    {
        var turns = Int(row.Value1);
        var percent = Real(row.Value3) * power;
        Buff(targets, character =>
        {
            var actual = percent * character.GaugeLossRate;
            return new SkillSpeedBuff(BuffType.SkillSpeedDown, turns, 1 - actual / 100, describe(Percent(actual)), true);
        });
    }

    /// <summary>Gives each target a buff of its own, as its turns are counted separately and support cards may weaken it.</summary>
    static void Buff(IReadOnlyList<int> targets, Func<PartyCharacterModel, IBuffModel> make)
    {
        if (HasNoTarget(targets)) return;
        Publish(new AddCharacterBuffsMessage([.. CharactersOf(targets).Select(character => (character.Index, make(character)))]));
    }

    static IEnumerable<PartyCharacterModel> CharactersOf(IReadOnlyList<int> targets) =>
        PartyModel.Instance.Party.Where(character => targets.Contains(character.Index));

    static void ResetBuffs(IReadOnlyList<int> targets)
    {
        if (HasNoTarget(targets)) return;
        foreach (var index in targets)
        {
            if (PartyModel.Instance.Find(index) is not { } character) continue;
            character.ResetBuffs((int)EnemySkillKind.PlayerBuffReset, PerformedByEnemy);
            Publish(new RemoveBoardEffectMessage(character.Index));
        }
    }

    /// <summary>Whether the skill has no target. If so, the player is told.</summary>
    static bool HasNoTarget(IReadOnlyList<int> targets)
    {
        if (targets.Count > 0) return false;
        Publish(new ShowSkillDetailMessage(new(LocalizedText.Get("in-game-const-skill-effect-is-nothing"), SkillDetailEffectType.None)));
        return true;
    }

    static string Text(EnemySkill skill, params object[] values) =>
        string.Format(CultureInfo.InvariantCulture, InGameTextConstants.Get($"enemy_skill_effect_description_{(int)skill.Kind}", ""), values);

    static string Color(string value) =>
        InGameConst.ColorTypeNames.TryGetValue(value, out var name) ? name : throw new FormatException($"unknown colour \"{value}\"");

    static string Percent(float change) => TextFormat.FormatDecimal(MathF.Abs(change), "0.#");
    static void Publish<T>(T message) => EventBus.Instance.Publish(message);
}
