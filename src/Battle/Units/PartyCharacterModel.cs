using System.Numerics;

namespace Ostra.InGame;

/// <summary>
/// One character of the player's party: pieces of its colour fill its gauge, a full gauge puts its skill on the board, and
/// it says what each removed piece is worth to it. This file: who it is and what it does in a battle.
/// </summary>
public sealed partial class PartyCharacterModel : IBattleUnit
{
    /// <summary>A turn count that no battle reaches.</summary>
    const int EndlessTurns = 1000;

    /// <summary>Allows for rounding errors: 1/19 added 19 times isn't exactly 1.</summary>
    const float GaugeTolerance = .0001f;

    readonly ReactiveProperty<int> _skillTurnCounter = new();
    readonly ReactiveProperty<CharacterSkillState> _skillState = new();
    readonly ReactiveProperty<bool> _isSelected = new();
    readonly Subject<Vector2> _gaugeCharged = new();
    readonly Subject<Unit> _skillReady = new(), _gaugeReset = new(), _skillRefreshed = new(), _buffsReset = new(), _turnEnded = new();
    readonly Subject<bool> _usesExhausted = new();
    readonly Subject<CharacterShakeSize> _shaken = new();
    readonly Subject<ISkillGaugeEffect> _gaugeEffectApplied = new();
    readonly PartyCharacterProfile _profile;

    /// <param name="index">Place in the party, from 1.</param>
    /// <param name="pieceTypeRates">Score rates of the stage for each type of piece.</param>
    public PartyCharacterModel(
        int index, PartyCharacterProfile profile,
        IReadOnlyDictionary<PieceType, float>? pieceTypeRates = null, IReadOnlyList<SkillDeckSkill>? deckEffects = null)
    {
        _profile = profile;
        Index = index;
        var skill = profile.MainSkill;
        Info = new(profile.CharacterUniqId, skill.Record.MainSkillId, skill.Name, skill.Description, skill.TriggerCount, isEnemy: false,
            EnemyKind.Normal);
        SkillInfo = new()
        {
            Name = skill.Name,
            Level = profile.SkillLevel,
            MaxLevel = profile.SkillLevelLimit,
            ChargeCount = skill.TriggerCount,
            Description = profile.FullDescription,
            UsesLimit = skill.HasUseCount,
            RemainingUses = skill.UseCount,
            SpecialType = skill.AfterEffectType,
            SpecialValue = skill.AfterEffectCount,
        };
        SkillUsable = skill.AfterEffectType != SkillPieceEnemyEffect.DelayTurnSkill;
        SetUpScores(pieceTypeRates ?? new Dictionary<PieceType, float>(), deckEffects ?? []);
    }

    public int Index { get; }
    public BattleCharacterInfo Info { get; }
    public SkillInfoDto SkillInfo { get; }
    public int CharacterUniqId => _profile.CharacterUniqId;
    public CharacterEntity? CharacterMaster => _profile.CharacterMaster;
    public string Name => _profile.Name;
    public int Rarity => _profile.Rarity;
    public PieceColor Color => _profile.Color;
    public MainSkill MainSkill => _profile.MainSkill;
    public SubSkill? SubSkill => _profile.SubSkill;
    public IReadOnlyList<EquippedCard> SupportCards => _profile.Cards;
    /// <summary>What the courier and its cards add to the team's power.</summary>
    public int DeckPower => _profile.OwnPower + SupportCards.Sum(card => card.Power.Values.Sum());
    public int Level => _profile.Level;
    public int LevelCap => _profile.LevelCap;
    public IReadOnlyList<int> LevelSteps => _profile.LevelSteps;
    public int ExpAfterStage => _profile.ExpAfterStage;
    public string GaugeIconName => $"icon_skillgauge_piece_{Color.ToString().ToLowerInvariant()}";
    public string DeckBackgroundName => $"img_charadeck_bg_{Rarity:D2}";

    /// <summary>The charge of the skill gauge. It is full at 1, and can exceed that.</summary>
    public float Gauge { get; private set; }
    /// <summary>Whether the skill's waiting time has passed. Some skills can only be used some turns after their gauge was filled.</summary>
    public bool SkillUsable { get; private set; }
    public ReadOnlyReactiveProperty<int> SkillTurnCounter => _skillTurnCounter;
    public ReadOnlyReactiveProperty<CharacterSkillState> SkillState => _skillState;
    public ReadOnlyReactiveProperty<bool> IsSelected => _isSelected;
    public ObservableList<IBuffModel> Buffs { get; } = new();

    /// <summary>The gauge has grown; a light flies to it from this position.</summary>
    public Observable<Vector2> GaugeCharged => _gaugeCharged;
    public Observable<Unit> SkillReady => _skillReady;
    public Observable<Unit> GaugeReset => _gaugeReset;
    /// <summary>Emits after each use of a limited skill: true if it was the last one.</summary>
    public Observable<bool> UsesExhausted => _usesExhausted;
    public Observable<Unit> SkillRefreshed => _skillRefreshed;
    public Observable<Unit> BuffsReset => _buffsReset;
    public Observable<Unit> TurnEnded => _turnEnded;
    public Observable<CharacterShakeSize> Shaken => _shaken;
    public Observable<ISkillGaugeEffect> GaugeEffectApplied => _gaugeEffectApplied;

    public bool IsSkillReady => Gauge >= 1 && SkillUsable && !Buffs.Has(BuffType.SkillBan);
    public bool HasSkillStop => Buffs.Has(BuffType.SkillSpeedStop);

    bool CountsTurns => SkillInfo.SpecialType is SkillPieceEnemyEffect.NotChargeSkillTurn or SkillPieceEnemyEffect.DelayTurnSkill;

    /// <summary>Whether the gauge can be charged: it isn't full, no turns have to pass first, and the skill has uses left.</summary>
    public bool CanCharge => Gauge < 1 && HasUsesLeft && !IsWaitingForTurns;
    bool HasUsesLeft => SkillInfo is not { UsesLimit: true, RemainingUses: < 1 };
    bool IsWaitingForTurns => CountsTurns && _skillTurnCounter.Value > 0;

    public void SetSkillUsable(bool isUsable) => SkillUsable = isUsable;
    public void SetSkillState(CharacterSkillState state) => _skillState.Value = state;
    public void SetSelected(bool isSelected) => _isSelected.Value = isSelected;
    public void SetGauge(float gauge) => Gauge = gauge;
    public void Shake(CharacterShakeSize size) => _shaken.OnNext(size);

    // Gauge

    public float GaugeChargeMultiplier
    {
        get
        {
            var rate = 1f;
            foreach (var buff in Buffs)
                if (buff is ISkillSpeedBuff speed) rate += speed.Rate - 1;
            // Several enemies may slow it down: the gauge can then stand still, but not run backwards.
            return (1 + _gaugeCardPercent / 100f) * Math.Max(0, rate);
        }
    }

    public void ChargeFromPiece(PieceModel piece, Vector2 position)
    {
        if (piece.Color == Color && Gauge < 1 && !HasSkillStop)
            ChargeGauge(GaugeChargeMultiplier * (1f / Info.SkillChargeCount), force: false, position);
    }

    /// <param name="force">Whether to charge the gauge even if it is stopped, as effects do.</param>
    public void ChargeGauge(float amount, bool force, Vector2 position)
    {
        if (!CanCharge || !force && HasSkillStop) return;

        Gauge += amount;
        if (MathF.Abs(Gauge - 1) < GaugeTolerance) Gauge = 1;
        if (CountsTurns && _skillTurnCounter.Value < 1 && Gauge >= 1) _skillTurnCounter.Value = SkillInfo.SpecialValue;
        _gaugeCharged.OnNext(position);
        if (IsSkillReady) _skillReady.OnNext(Unit.Default);
    }

    /// <summary>
    /// Called when the skill piece is put on the board. <paramref name="resetGauge"/> empties the gauge, and counts as a use of a limited skill.
    /// </summary>
    public void UseSkill(bool resetGauge)
    {
        if (resetGauge)
        {
            Gauge = 0;
            _gaugeReset.OnNext(Unit.Default);
            if (SkillInfo is { UsesLimit: true, RemainingUses: > 0 }) CountUse();
        }
        _skillRefreshed.OnNext(Unit.Default);
    }

    void CountUse()
    {
        SkillInfo.RemainingUses--;
        _usesExhausted.OnNext(SkillInfo.RemainingUses < 1);
        if (SkillInfo.RemainingUses < 1)
            AddBuff(new GaugeNotChargeBuff(EndlessTurns, InGameTextConstants.Get("after_effect_skill_gauge_not_charge"), countsCurrentTurn: false));
    }

    public void ApplyGaugeEffect(ISkillGaugeEffect effect)
    {
        if (effect.Type == SkillGaugeEffectType.SkillGaugeIncrease) ChargeGauge(effect.Amount, force: true, default);
        else if (Gauge > 0)
        {
            Gauge = Math.Max(effect.Amount + Math.Min(Gauge, 1), 0);
            // Reset the count of turns during which the skill can't be used or its gauge can't be charged. It starts when the gauge is full again.
            if (Gauge < 1 && CountsTurns)
            {
                SkillUsable = SkillInfo.SpecialType != SkillPieceEnemyEffect.DelayTurnSkill;
                _skillTurnCounter.Value = 0;
            }
        }
        _gaugeEffectApplied.OnNext(effect);
    }

    // Buffs and turns

    public void AddBuff(IBuffModel buff) => Buffs.Add(buff);
    public void RemoveBuff(IBuffModel buff) => Buffs.Remove(buff);

    /// <summary>Removes all buffs, except those that the master data exempts and the permanent ones, which come from the skill deck.</summary>
    public void ResetBuffs(int skillEffectType, int performerSkillType)
    {
        var kept = SkillMasterAPI.GetSkillEffectTypesOf(skillEffectType, performerSkillType).Select(row => (BuffType)row.BuffTypeId)
            .ToHashSet();
        var lost = Buffs.Where(buff => !buff.IsPermanent && !kept.Contains(buff.Type)).ToList();
        foreach (var buff in lost) Buffs.Remove(buff);
        if (lost.Count > 0) _buffsReset.OnNext(Unit.Default);
    }

    public void EndTurn()
    {
        Buffs.TickAll();
        if (CountsTurns && _skillTurnCounter.Value >= 1)
        {
            _skillTurnCounter.Value--;
            if (_skillTurnCounter.Value == 0 && SkillInfo.SpecialType == SkillPieceEnemyEffect.DelayTurnSkill)
            {
                SkillUsable = true;
                _skillRefreshed.OnNext(Unit.Default);
            }
        }
        _turnEnded.OnNext(Unit.Default);
    }

    /// <summary>Turns that the character's own skill effects last longer.</summary>
    public int SkillEffectTurnBonus
    {
        get
        {
            var turns = 0;
            foreach (var buff in Buffs)
                if (buff is ISkillEffectTurnBuff effect) turns += effect.Turns;
            return turns;
        }
    }
}
