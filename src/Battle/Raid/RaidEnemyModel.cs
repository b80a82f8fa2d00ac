namespace Ostra.InGame;

/// <summary>
/// The boss of a Big Job and who stands by him. They take no turns: the boss strikes when the clock says so, with a skill that
/// depends on how much he has left. What earlier battles took from him stays taken.
/// </summary>
public sealed class RaidEnemyModel : EnemySide<RaidEnemyModel>
{
    /// <summary>Drawn when the battle begins, one pattern for each strike of a kind.</summary>
    readonly Dictionary<EnemyKind, Queue<List<(int Rate, RaidEnemySkillDetailEntity Skill)>>> _patterns = [];
    readonly Subject<long> _bossHpRestored = new();
    readonly Subject<RaidBossAppearance> _raidBossAppear = new();

    /// <summary>The boss comes in as the last battle left him.</summary>
    public Observable<long> BossHpRestored => _bossHpRestored;
    public Observable<RaidBossAppearance> RaidBossAppear => _raidBossAppear;
    /// <summary>File of what the boss says with his present skill.</summary>
    public string AttackVoice { get; private set; } = "";

    /// <summary>Without turns, no courier's skill can hurry him.</summary>
    public RaidEnemyModel() => EventBus.Instance.Register<SkillPieceEnemyEffectMessage>(_ => { });

    protected override void AnnounceBoss(EnemyModel boss, StageSetup setup)
    {
        if (RaidStageAPI.Find(setup.StageId) is { } record)
        {
            boss.SetHpValue(record.CurrentEnemyHpBig);
            _bossHpRestored.OnNext(record.CurrentEnemyHpBig);
        }
        var stage = RaidStageMasterAPI.GetStageByRaidStageId(setup.StageId);
        _raidBossAppear.OnNext(new(boss.CharacterUniqId, StageDetailImageAPI.GetStageDetailImageEntity(setup.StageDetailId)?.ImageId ?? "",
            stage?.StageLevel ?? 0, RaidMasterAPI.GetHalf(stage?.RaidDetailId ?? 0)));
    }

    /// <summary>He has none: his strikes follow his hit points already.</summary>
    protected override void OnBossSkill(BossSkillActivateMessage message) { }

    protected override void StartEnemyPhase() => EventBus.Instance.Publish(new EnemyPhaseEndMessage());

    /// <summary>One more strike will come.</summary>
    public void PlanStrike(EnemyKind attacker, int patternId)
    {
        if (!_patterns.TryGetValue(attacker, out var planned)) _patterns[attacker] = planned = new();
        planned.Enqueue(RaidEnemySkillMasterAPI.DrawSkillPattern(patternId));
    }

    /// <summary>False when there is nobody to strike, or nothing to strike with.</summary>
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

/// <summary>The boss of a Big Job comes in.</summary>
/// <param name="Picture">One made for this stage; empty for his usual one.</param>
public readonly record struct RaidBossAppearance(int CharacterUniqId, string Picture, int Level, RaidHalf Half);
