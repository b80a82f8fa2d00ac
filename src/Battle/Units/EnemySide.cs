namespace Ostra.InGame;

/// <summary>The enemies of the running battle, whether it is a stage or a raid.</summary>
public interface IEnemySide
{
    ReadOnlyReactiveProperty<IReadOnlyList<EnemyModel>> Enemies { get; }
    ReadOnlyReactiveProperty<StageBattleKind> AreaKind { get; }
    Observable<EnemyAreaShakeSize> AreaShake { get; }
    Observable<BossAppearance> BossAppear { get; }
    Observable<BossAppearance> BigBossAppear { get; }
    Observable<BossIntroduction> BossIntro { get; }
    Observable<BossIntroduction> BigBossIntro { get; }
    Observable<Unit> BattleStart { get; }
    /// <summary>Emits only once in a stage, though a boss may recover and fall again.</summary>
    Observable<Unit> BossDefeated { get; }
    Observable<IBattleUnit> SkillStarted { get; }
    Observable<Unit> SkillHit { get; }
}

public static class EnemySide
{
    public static IEnemySide Current => RaidEnemyModel.IsInit ? RaidEnemyModel.Instance : EnemyManager.Instance;
}

/// <summary>
/// Owns a battle's enemies: assigns targets, hands on damage and lets skills take effect. The derived class says when an
/// enemy acts. It has no timers; every step answers one message.
/// </summary>
public abstract class EnemySide<T> : InGameModel<T>, IEnemySide where T : class, new()
{
    readonly ReactiveProperty<IReadOnlyList<EnemyModel>> _enemies = new([]);
    readonly ReactiveProperty<StageBattleKind> _areaKind = new();
    readonly Subject<EnemyAreaShakeSize> _areaShake = new();
    readonly Subject<BossAppearance> _bossAppear = new(), _bigBossAppear = new();
    readonly Subject<BossIntroduction> _bossIntro = new(), _bigBossIntro = new();
    readonly Subject<Unit> _battleStart = new(), _bossDefeated = new(), _skillHit = new();
    readonly Subject<IBattleUnit> _skillStarted = new();
    StageSetup? _setup;

    protected EnemySide()
    {
        BindToActiveScene();
        var bus = EventBus.Instance;
        bus.Register<InGameInitializeMessage>(Initialize);
        bus.Register<InGameSceneReadyMessage>(AnnounceBattle);
        bus.Register<EnemyPhaseStartMessage>(_ => StartEnemyPhase());
        bus.Register<PieceDamageMessage>(OnPieceDamage);
        bus.Register<LargePieceDamageMessage>(OnLargePieceDamage);
        bus.Register<GimmickDamageMessage>(OnGimmickDamage);
        bus.Register<PieceStatusDamageMessage>(OnPieceStatusDamage);
        bus.Register<AddEnemyAttackTurnsMessage>(OnAddAttackTurns);
        bus.Register<EnemyAreaShakeMessage>(message => _areaShake.OnNext(message.Size));
        bus.Register<TurnEndMessage>(EndTurn);
        bus.Register<HighlightEnemiesMessage>(OnHighlight);
        bus.Register<ClearHighlightsMessage>(OnClearHighlights);
        bus.Register<EnemySkillHitMessage>(OnSkillHit);
        bus.Register<BossSkillActivateMessage>(OnBossSkill);
        bus.Register<EnemySkillStartMessage>(OnSkillStart);
        bus.Register<BoardEffectTriggeredMessage>(OnBoardEffect);
        // Supported, although nothing publishes this message.
        bus.Register<AddEnemyBuffsMessage>(OnAddBuffs);
    }

    public InGameModelKind Kind => InGameModelKind.Enemy;
    public ReadOnlyReactiveProperty<IReadOnlyList<EnemyModel>> Enemies => _enemies;
    public ReadOnlyReactiveProperty<StageBattleKind> AreaKind => _areaKind;
    /// <summary>Whether <see cref="BossDefeated"/> has been raised.</summary>
    public bool BossDefeatAnnounced { get; private set; }

    public Observable<EnemyAreaShakeSize> AreaShake => _areaShake;
    public Observable<BossAppearance> BossAppear => _bossAppear;
    public Observable<BossAppearance> BigBossAppear => _bigBossAppear;
    public Observable<BossIntroduction> BossIntro => _bossIntro;
    public Observable<BossIntroduction> BigBossIntro => _bigBossIntro;
    public Observable<Unit> BattleStart => _battleStart;
    /// <summary>Emits only once in a stage, though a boss may recover and fall again.</summary>
    public Observable<Unit> BossDefeated => _bossDefeated;
    public Observable<IBattleUnit> SkillStarted => _skillStarted;
    public Observable<Unit> SkillHit => _skillHit;

    void Initialize(InGameInitializeMessage message)
    {
        _setup = message.Setup;
        var enemies = message.Setup.Enemies;
        _enemies.Value = enemies;
        foreach (var enemy in enemies) enemy.SetAllEnemies(enemies);
        foreach (var target in message.Setup.Targets) Find(target.EnemyNumber)?.AddTarget(target);
        _areaKind.Value = enemies.Any(enemy => enemy.IsBoss) ? StageBattleKind.Boss : StageBattleKind.Normal;
        EventBus.Instance.Publish(new ModelReadyMessage(Kind));
    }

    void AnnounceBattle(InGameSceneReadyMessage message)
    {
        var boss = _enemies.Value.FirstOrDefault(enemy => enemy.IsBoss);
        if (boss is not null && _setup is not null) AnnounceBoss(boss, _setup);
        _battleStart.OnNext(Unit.Default);
    }

    protected virtual void AnnounceBoss(EnemyModel boss, StageSetup setup)
    {
        var (number, label) = StageKind.Of(setup.StageType).BossLevel(setup.Key);
        var isBig = boss.Kind == EnemyKind.BossBig;
        if (StageDetailImageAPI.GetStageDetailImageEntity(setup.StageDetailId) is { } intro)
            (isBig ? _bigBossIntro : _bossIntro).OnNext(new(boss.CharacterUniqId, intro.ImageId, intro.VoiceId, number, label));
        else
            (isBig ? _bigBossAppear : _bossAppear).OnNext(new(boss.CharacterUniqId, number, label));
    }

    // Damage

    void OnPieceDamage(PieceDamageMessage message)
    {
        var piece = message.Piece;
        if (piece.IsForceDeleted && piece.Type != PieceType.Fall || piece.State == PieceState.EffectDelete) return;

        foreach (var enemy in _enemies.Value) enemy.ProgressTargets(piece, message.ScreenPosition);
        HitBosses(piece, boss => boss.TakePieceDamage(piece, message.Score, message.ScreenPosition));
    }

    void OnBoardEffect(BoardEffectTriggeredMessage message)
    {
        if (message.Effect is TurnEndEnemyDamageEffect effect)
            HitBosses(null, boss => boss.TakeRatioDamage((long)(effect.DamageRatio * boss.MaxHp)));
    }

    /// <summary>The first boss takes the damage; the others only flash.</summary>
    void HitBosses(PieceModel? piece, Action<EnemyModel> damage)
    {
        var isFirst = true;
        foreach (var boss in _enemies.Value)
        {
            if (!boss.IsBoss) continue;
            if (!isFirst)
            {
                boss.NotifyHitColor(piece);
                continue;
            }
            isFirst = false;
            damage(boss);
            if (boss.IsDefeated) AnnounceDefeat(piece);
        }
    }

    void AnnounceDefeat(PieceModel? piece)
    {
        if (!BossDefeatAnnounced)
        {
            BossDefeatAnnounced = true;
            _bossDefeated.OnNext(Unit.Default);
        }
        foreach (var enemy in _enemies.Value) enemy.NotifyDefeated();
        // Report a hit to every enemy: its view only shows the defeat at the next hit, and the other enemies wouldn't be hit any more.
        foreach (var enemy in _enemies.Value) enemy.NotifyHitColor(piece);
    }

    void OnLargePieceDamage(LargePieceDamageMessage message)
    {
        foreach (var enemy in _enemies.Value) enemy.ProgressTargets(message.Piece, message.ScreenPosition);
    }

    void OnGimmickDamage(GimmickDamageMessage message)
    {
        foreach (var enemy in _enemies.Value) enemy.ProgressTargets(message.Gimmick, message.ScreenPosition);
    }

    void OnPieceStatusDamage(PieceStatusDamageMessage message)
    {
        foreach (var enemy in _enemies.Value) enemy.ProgressTargets(message.Status, message.ScreenPosition);
    }

    // Turns

    void EndTurn(TurnEndMessage message)
    {
        if (!BoardModel.Instance.IsMoveInProgress) return;
        foreach (var enemy in _enemies.Value) enemy.EndTurn();
    }

    void OnAddAttackTurns(AddEnemyAttackTurnsMessage message)
    {
        foreach (var enemy in _enemies.Value)
            if (message.EnemyIndices.Contains(enemy.Index)) enemy.AddAttackTurns(message.Turns);
    }

    // Skills. The views show a skill that has started and publish EnemySkillHitMessage when it strikes.

    /// <summary>Lets the enemies act. When none is left to, <see cref="EnemyPhaseEndMessage"/> ends the turn.</summary>
    protected abstract void StartEnemyPhase();

    protected virtual void OnSkillHit(EnemySkillHitMessage message)
    {
        _skillHit.OnNext(Unit.Default);
        EnemySkillEffects.Apply(message.Skill, message.Enemy);
        EventBus.Instance.Publish(new BoardShakeMessage(ShakeSize.Middle));
        EventBus.Instance.Publish(new EnemySkillEndMessage());
    }

    void OnSkillStart(EnemySkillStartMessage message)
    {
        EventBus.Instance.Publish(new SkillShotStateMessage(SkillShotState.Wait));
        _skillStarted.OnNext(message.Unit);
    }

    protected virtual void OnBossSkill(BossSkillActivateMessage message)
    {
        if (!message.Enemy.HasBuff(BuffType.Passive)) EnemySkillEffects.Apply(message.Skill, message.Enemy);
    }

    void OnAddBuffs(AddEnemyBuffsMessage message)
    {
        foreach (var (index, buff) in message.Buffs) Find(index)?.AddBuff(buff);
    }

    void OnHighlight(HighlightEnemiesMessage message)
    {
        foreach (var enemy in _enemies.Value)
            if (message.EnemyIndices.Contains(enemy.Index)) enemy.SetSelected(message.IsOn);
    }

    void OnClearHighlights(ClearHighlightsMessage message)
    {
        foreach (var enemy in _enemies.Value) enemy.SetSelected(false);
    }

    EnemyModel? Find(int index)
    {
        foreach (var enemy in _enemies.Value)
            if (enemy.Index == index) return enemy;
        return null;
    }
}
