using System.Numerics;
using static Ostra.NumberText;

namespace Ostra.InGame;

/// <summary>
/// One enemy of the running stage. A normal enemy is beaten by collecting its targets, a boss by its hit points, and a
/// sub-boss falls with the first boss.
/// </summary>
public sealed class EnemyModel : IBattleUnit
{
    const int DefaultHitSoundCount = 10;

    readonly ReactiveProperty<int> _attackTurn = new();
    readonly ReactiveProperty<long> _hp = new();
    readonly ReactiveProperty<bool> _isSelected = new();
    readonly Subject<EnemyDamageEvent> _damaged = new();
    readonly Subject<long> _normalDamageTaken = new(), _weakDamageTaken = new(), _ratioDamageHp = new();
    readonly Subject<long> _hpRecovered = new(), _hpRecoveredNotice = new(), _turnEndHp = new();
    readonly Subject<PieceColor> _hitColor = new();
    readonly Subject<Unit> _skillUpAdded = new(), _skillBanAdded = new(), _passiveAdded = new(), _statusChanged = new();
    readonly Subject<Unit> _attackTurnReset = new(), _defeated = new(), _skillEffectShown = new();
    readonly List<string> _voiceQueue = [];

    public EnemyModel(int index, IEnemyParameter parameter)
    {
        Index = index;
        Parameter = parameter;
        CharacterUniqId = parameter.CharacterUniqId;
        SkillActivateCount = parameter.SkillActivateCount;
        Kind = parameter.Type;
        Skill = parameter.SkillParameter;

        var character = CharacterMasterAPI.GetCharacterEntity(CharacterUniqId);
        Name = character?.SkinName ?? "";
        CharacterNo = character?.CharacterId ?? 0;
        VoiceCount = (int)InGameParameter.Get($"combo_voice_file_count_ch_{CharacterNo:000}", 0, quiet: true);
        Info = new(CharacterUniqId, Skill.Record?.EnemySkillId ?? 0, Skill.Name, Skill.Description, SkillActivateCount,
            isEnemy: true, Kind);
        PassiveSkill = parameter.PassiveSkillParameter;
        ResetAttackTurn();
    }

    public int Index { get; }
    public BattleCharacterInfo Info { get; }
    public IEnemyParameter Parameter { get; }
    public EnemyKind Kind { get; }
    public int CharacterUniqId { get; }
    /// <summary>The number in the names of the character's voice files.</summary>
    public int CharacterNo { get; }
    public string Name { get; }
    /// <summary>What the enemy does when its turn comes.</summary>
    public EnemySkill Skill { get; private set; }
    public EnemySkill PassiveSkill { get; }
    /// <summary>Turns between two attacks; below 1 it never attacks, except in a raid, where the clock decides.</summary>
    public int SkillActivateCount { get; }
    public ReadOnlyReactiveProperty<int> AttackTurn => _attackTurn;

    public ReadOnlyReactiveProperty<long> Hp => _hp;
    public long MaxHp { get; private set; }
    public IReadOnlyList<PieceData> WeakPieces { get; private set; } = [];
    public IReadOnlyList<PieceData> VoidPieces { get; private set; } = [];
    public float WeakRate { get; private set; }

    public ObservableList<StageTargetModel> Targets { get; } = new();
    public ObservableList<IBuffModel> Buffs { get; } = new();
    public ReadOnlyReactiveProperty<bool> IsSelected => _isSelected;
    /// <summary>Whether a skill piece has provoked the enemy. In each enemy phase, one provoked enemy acts, whatever its attack turn.</summary>
    public bool IsForcedToAct { get; set; }
    public IReadOnlyList<EnemyModel> AllEnemies { get; private set; } = [];
    public int VoiceCount { get; }

    public Observable<EnemyDamageEvent> Damaged => _damaged;
    public Observable<long> NormalDamageTaken => _normalDamageTaken;
    public Observable<long> WeakDamageTaken => _weakDamageTaken;
    public Observable<long> RatioDamageHp => _ratioDamageHp;
    public Observable<long> HpRecovered => _hpRecovered;
    public Observable<long> HpRecoveredNotice => _hpRecoveredNotice;
    public Observable<long> TurnEndHp => _turnEndHp;
    /// <summary>The enemy is hit, and flashes in the colour of the piece; <see cref="PieceColor.None"/> if it wasn't hit by one.</summary>
    public Observable<PieceColor> HitColor => _hitColor;
    public Observable<Unit> SkillUpAdded => _skillUpAdded;
    public Observable<Unit> SkillBanAdded => _skillBanAdded;
    public Observable<Unit> PassiveAdded => _passiveAdded;
    public Observable<Unit> StatusChanged => _statusChanged;
    public Observable<Unit> AttackTurnReset => _attackTurnReset;
    /// <summary>Can emit more than once: a boss does so twice when it is defeated, and again whenever it is still hit.</summary>
    public Observable<Unit> Defeated => _defeated;
    public Observable<Unit> SkillEffectShown => _skillEffectShown;

    public bool IsBoss => Kind.IsBoss();
    public bool HasSkill => SkillActivateCount > 0;
    /// <summary>Whether this is a boss that grows stronger when it is hurt.</summary>
    public bool HasPassiveSkill => PassiveSkill.Kind != EnemySkillKind.None;
    /// <summary>With less than this share of its hit points, the boss has its passive skill.</summary>
    public float PassiveSkillRate => HasPassiveSkill ? Int(PassiveSkill.Record!.Value1) * .01f : 0;
    public bool IsPassiveSkillDue => HasPassiveSkill && _hp.Value < PassiveSkillRate * MaxHp;
    public bool IsReadyToAct => HasSkill && _attackTurn.Value <= 0 && !IsDefeated;
    public int SkillPowerMultiplier => Find<ISkillPowerBuff>()?.Power ?? 1;
    public int SkillTurnReduction => Find<ISkillTurnDownBuff>()?.Turns ?? 0;

    /// <summary>
    /// Whether the enemy is out of the fight. This isn't stored, because a boss that recovers hit points is back in it, and its sub-bosses, too.
    /// </summary>
    public bool IsDefeated
    {
        get
        {
            if (Kind == EnemyKind.Normal)
            {
                foreach (var target in Targets)
                    if (target.Remaining.CurrentValue >= 1) return false;
                return true;
            }
            var boss = Kind.IsMainBoss() ? this : AllEnemies.FirstOrDefault(enemy => enemy.Kind.IsMainBoss());
            return boss is null || boss._hp.Value < 1;
        }
    }

    public void SetupHp(int hp, IReadOnlyList<PieceData> weakPieces, IReadOnlyList<PieceData> voidPieces, float weakRate)
    {
        _hp.Value = MaxHp = hp;
        WeakPieces = weakPieces;
        VoidPieces = voidPieces;
        WeakRate = weakRate;
    }

    /// <summary>The skill deck makes an enemy wait longer for its first attack.</summary>
    public void ApplyDeckEffect(SkillDeckSkill effect)
    {
        if (effect is { WhyType: SkillWhyType.RandomEnemy, TargetType: SkillTargetType.SkillActivateTurn })
            _attackTurn.Value += (int)MathF.Round(effect.EffectValue);
    }

    public void SetAllEnemies(IReadOnlyList<EnemyModel> enemies) => AllEnemies = enemies;
    public void SetSelected(bool isSelected) => _isSelected.Value = isSelected;

    /// <summary>Adds a target, unless the enemy already has the same one.</summary>
    public void AddTarget(StageTargetModel target)
    {
        foreach (var existing in Targets)
            if (existing.Color == target.Color && existing.Type == target.Type
                && existing.GimmickType == target.GimmickType && existing.PieceStatusType == target.PieceStatusType) return;
        Targets.Add(target);
    }

    // Damage

    /// <summary>Subtracts a removed piece's score from the hit points. It already includes the boss's weakness or immunity to the piece.</summary>
    public void TakePieceDamage(PieceModel piece, long damage, Vector2 position)
    {
        var before = _hp.Value;
        _hp.Value = Math.Max(before - damage, 0);
        if (IsDefeated) NotifyDefeated();
        if (Math.Min(before, damage) < 1) return;

        var isWeak = !HasBuff(BuffType.WeakGuard) && WeakPieces.Contains(new(piece.Color, piece.Type));
        (isWeak ? _weakDamageTaken : _normalDamageTaken).OnNext(damage);
        _damaged.OnNext(new(_hp.Value, position.X, position.Y, piece));
    }

    public void TakeRatioDamage(long damage)
    {
        var before = _hp.Value;
        _hp.Value = Math.Max(before - damage, 0);
        if (IsDefeated) NotifyDefeated();
        if (Math.Min(before, damage) < 1) return;
        _normalDamageTaken.OnNext(damage);
        _ratioDamageHp.OnNext(_hp.Value);
    }

    public void Recover(long amount)
    {
        if (Kind == EnemyKind.Normal) return;
        _hp.Value = Math.Min(MaxHp, _hp.Value + amount);
        _hpRecovered.OnNext(_hp.Value);
        _hpRecoveredNotice.OnNext(_hp.Value);
    }

    public void SetHpValue(long hp)
    {
        if (Kind != EnemyKind.Normal) _hp.Value = hp;
    }

    public void NotifyHitColor(PieceModel? piece) => _hitColor.OnNext(piece?.Color ?? PieceColor.None);
    public void NotifyDefeated() => _defeated.OnNext(Unit.Default);

    // Targets

    public void ProgressTargets(PieceModel piece, Vector2 position) => Progress(TargetRule.Matches, piece, position);
    public void ProgressTargets(ILargePieceModel piece, Vector2 position) => Progress(TargetRule.Matches, piece, position);
    public void ProgressTargets(IGimmickModel gimmick, Vector2 position) => Progress(TargetRule.Matches, gimmick, position);
    public void ProgressTargets(IPieceStatusModel status, Vector2 position) => Progress(TargetRule.Matches, status, position);

    void Progress<T>(Func<StageTargetModel, T, bool> matches, T collected, Vector2 position)
    {
        foreach (var target in Targets)
        {
            if (target.Remaining.CurrentValue < 1 || !matches(target, collected)) continue;
            target.CountDown(position);
            if (IsDefeated) NotifyDefeated();
        }
    }

    // Turns and skill

    public void TickAttackTurn() => ReduceAttackTurn(1);

    public void ReduceAttackTurn(int turns)
    {
        if (_attackTurn.Value >= 1 && !HasBuff(BuffType.SkillBan)) _attackTurn.Value = Math.Max(0, _attackTurn.Value - turns);
    }

    public void AddAttackTurns(int turns)
    {
        if (IsDefeated) return;
        _attackTurn.Value += turns;
        _statusChanged.OnNext(Unit.Default);
    }

    public void ResetAttackTurn()
    {
        // At least a turn, or an enemy that has sped up would act over and over in one phase.
        _attackTurn.Value = HasSkill ? Math.Max(1, SkillActivateCount - SkillTurnReduction) : 0;
        _attackTurnReset.OnNext(Unit.Default);
    }

    public void ActivateSkill(bool keepAttackTurn)
    {
        EventBus.Instance.Publish(new EnemySkillStartMessage(Skill, this));
        if (!keepAttackTurn) ResetAttackTurn();
    }

    /// <summary>Uses another skill from now on; the attack turn runs on.</summary>
    public void ActivateSkillById(int skillId)
    {
        Skill = SkillMasterAPI.GetEnemySkillOfCharacter(skillId, CharacterUniqId);
        EventBus.Instance.Publish(new EnemySkillStartMessage(Skill, this));
    }

    /// <summary>Called when a boss's cut-in has been seen, or at once for other enemies: the enemy may strike.</summary>
    public void NotifySkillEffect() => _skillEffectShown.OnNext(Unit.Default);

    public void EndTurn()
    {
        _turnEndHp.OnNext(_hp.Value);
        if (IsPassiveSkillDue) EventBus.Instance.Publish(new BossSkillActivateMessage(PassiveSkill, this));
        else RemovePassive();
        Buffs.TickAll();
    }

    public void AddBuff(IBuffModel buff)
    {
        Buffs.Add(buff);
        var added = buff.Type switch
        {
            BuffType.SkillUp => _skillUpAdded,
            BuffType.SkillDown or BuffType.VoidSeal or BuffType.WeakGuard => _statusChanged,
            BuffType.SkillBan => _skillBanAdded,
            BuffType.Passive => _passiveAdded,
            _ => null,
        };
        added?.OnNext(Unit.Default);
    }

    public void RemovePassive()
    {
        if (Buffs.FirstOrDefault(buff => buff.Type == BuffType.Passive) is { } passive) Buffs.Remove(passive);
    }

    public bool HasBuff(BuffType type) => Buffs.Has(type);

    T? Find<T>() where T : class
    {
        foreach (var buff in Buffs)
            if (buff is T found) return found;
        return null;
    }

    // Voice

    /// <summary>Returns the sound for an attack: a random one, but each is played once before any is repeated.</summary>
    public string NextVoicePath()
    {
        if (_voiceQueue.Count == 0)
        {
            var files = VoiceCount < 1
                ? Enumerable.Range(1, DefaultHitSoundCount).Select(number => $"Audio/BGS/bgs_enemy{number}")
                : Enumerable.Range(1, VoiceCount).Select(number => $"Audio/Voice/Combo/ch_{CharacterNo:000}_combo_{number:00}");
            _voiceQueue.AddRange(files);
        }
        // Not Dice.Shared: a replay plays no sounds, and the battle's random numbers would differ.
        var path = _voiceQueue[Dice.Effects.Range(0, _voiceQueue.Count)];
        _voiceQueue.Remove(path);
        return path;
    }
}
