namespace Ostra.InGame;

/// <summary>
/// The boss of a raid and his helpers. They take no turns: they strike at planned times, with a
/// skill that depends on the hit points left. The boss keeps the damage from earlier battles.
/// </summary>
public sealed class RaidEnemyModel : EnemySide<RaidEnemyModel>
{
    /// <summary>For each kind of enemy, the patterns from which its next strikes take their skills. Drawn when the battle begins.</summary>
    readonly Dictionary<EnemyKind, Queue<List<(int Rate, RaidEnemySkillDetailEntity Skill)>>> _patterns = [];
    readonly Subject<long> _bossHpRestored = new();
    readonly Subject<RaidBossAppearance> _raidBossAppear = new();

    /// <summary>The boss enters with the hit points that the last battle has left him.</summary>
    public Observable<long> BossHpRestored => _bossHpRestored;
    public Observable<RaidBossAppearance> RaidBossAppear => _raidBossAppear;
    /// <summary>The voice file for the skill in use; empty for none.</summary>
    public string AttackVoice { get; private set; } = "";

    /// <summary>Ignores skills that make enemies act sooner, as these have no turns. The empty handler avoids a warning about an unhandled message.</summary>
    public RaidEnemyModel() => EventBus.Instance.Register<SkillPieceEnemyEffectMessage>(_ => { });

    protected override void AnnounceBoss(EnemyModel boss, StageSetup setup)
    {
        if (RaidStageAPI.Find(setup.StageId) is { } record)
        {
            boss.SetHpValue(record.CurrentEnemyHpBig);
            _bossHpRestored.OnNext(record.CurrentEnemyHpBig);
        }
        var stage = RaidStageMasterAPI.GetStageByRaidStageId(setup.StageId);
        var picture = StageDetailImageAPI.GetStageDetailImageEntity(setup.StageDetailId)?.ImageId ?? "";
        var half = RaidMasterAPI.GetHalf(stage?.RaidDetailId ?? 0);
        _raidBossAppear.OnNext(new(boss.CharacterUniqId, picture, stage?.StageLevel ?? 0, half));
    }

    /// <summary>Ignores passive skills: the strikes already depend on hit points.</summary>
    protected override void OnBossSkill(BossSkillActivateMessage message) { }

    protected override void StartEnemyPhase() => EventBus.Instance.Publish(new EnemyPhaseEndMessage());

    /// <summary>Adds a strike, and draws the pattern from which it will take its skill.</summary>
    public void PlanStrike(EnemyKind attacker, int patternId)
    {
        if (!_patterns.TryGetValue(attacker, out var planned)) _patterns[attacker] = planned = new();
        planned.Enqueue(RaidEnemySkillMasterAPI.DrawSkillPattern(patternId));
    }

    /// <summary>Makes an enemy strike. Returns false if there is no such enemy, or no skill for it.</summary>
    public bool Strike(EnemyKind attacker)
    {
        if (Enemies.CurrentValue.FirstOrDefault(enemy => enemy.Kind == attacker) is not { } enemy) return false;
        if (!_patterns.TryGetValue(attacker, out var planned) || !planned.TryDequeue(out var pattern)) return false;
        var (skill, voice) = RaidEnemySkillMasterAPI.SelectSkill(pattern, (int)(100f * enemy.Hp.CurrentValue / Math.Max(1, enemy.MaxHp)));
        if (skill == 0) return false;
        AttackVoice = voice ?? "";
        enemy.ActivateSkillById(skill);
        return true;
    }
}

/// <summary>The boss of a raid comes in.</summary>
/// <param name="Picture">The id of a picture made for this stage; empty for his usual one.</param>
public readonly record struct RaidBossAppearance(int CharacterUniqId, string Picture, int Level, RaidHalf Half);
