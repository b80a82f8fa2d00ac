using static Ostra.NumberText;

namespace Ostra.InGame;

/// <summary>What a removed piece is worth to the character. All bonuses add up; none multiplies another.</summary>
public sealed partial class PartyCharacterModel
{
    readonly Dictionary<PieceColor, int> _power = [];
    readonly Dictionary<PieceColor, float> _colorRates = [];
    readonly Dictionary<PieceType, float> _obstacleRates = [];
    int _gaugeCardPercent;

    public IReadOnlyDictionary<PieceColor, int> Power => _power;
    /// <summary>The average power over the five colours, without support cards. Clovers, obstacles and leftover moves score by it.</summary>
    public float AveragePower { get; private set; }
    public IReadOnlyDictionary<PieceType, float> PieceTypeRates { get; private set; } = null!;
    public IReadOnlyDictionary<PieceColor, float> ColorRates => _colorRates;
    public IReadOnlyDictionary<PieceType, float> ObstacleRates => _obstacleRates;
    /// <summary>Pieces that a match needs for its bonus; 0 for none.</summary>
    public float MatchScoreUpMin { get; private set; }
    public float MatchScoreUpRate { get; private set; } = 1;
    public float ComboScoreUpMin { get; private set; }
    public float ComboScoreUpRate { get; private set; } = 1;
    public float MoveBonusRate { get; private set; } = 1;
    /// <summary>More points from stages of events, as a fraction.</summary>
    public float EventPointRate { get; private set; }
    /// <summary>The share of an enemy's score reduction that support cards let through; 1 for all of it.</summary>
    public float ScoreLossRate { get; private set; } = 1;
    /// <summary>The share that support cards let through when an enemy stops, slows down or empties the gauge; 1 for all of it.</summary>
    public float GaugeLossRate { get; private set; } = 1;

    /// <summary>The factor for the scores of all removed pieces. It doesn't apply to moves that are left over.</summary>
    public static float ScoreUpFactor { get; private set; } = 1;

    void SetUpScores(IReadOnlyDictionary<PieceType, float> pieceTypeRates, IReadOnlyList<SkillDeckSkill> deckEffects)
    {
        PieceTypeRates = pieceTypeRates;
        ScoreUpFactor = InGameParameter.Get("score_up_percentage", 100, quiet: true) / 100;
        _colorRates[PieceColor.None] = 1;
        foreach (var color in InGameConst.PieceColors)
        {
            _colorRates[color] = 1;
            _power[color] = _profile.Power.GetValueOrDefault(color);
        }
        AveragePower = _power.Values.Sum() / 5f;

        // Reverse() restores the order of the master data: if two cards raise the score of large matches, the last one sets the minimum size.
        foreach (var card in _profile.Cards.Reverse())
        {
            if (card.Effect is { } effect) ApplyCardEffect(effect);
            foreach (var (color, power) in card.Power)
                if (_power.ContainsKey(color)) _power[color] += power;
        }
        foreach (var effect in deckEffects) ApplyDeckEffect(effect);
    }

    // Support cards

    public void ApplyCardEffect(CardEffect effect)
    {
        var row = effect.Record;
        switch (effect.Kind)
        {
            case CardEffectType.ScoreUp: RaiseColor(row.Value1, row.Value2); break;
            case CardEffectType.ScoreUpSelectedCharacter when Int(row.Value1) == CharacterUniqId:
            case CardEffectType.ScoreUpSelectedSeries when CharacterMasterAPI.IsOfSeries(CharacterMaster, Int(row.Value1)):
            case CardEffectType.ScoreUpSelectedColor when Int(row.Value1) == (int)Color:
                RaiseColor(row.Value2, row.Value3);
                break;
            case CardEffectType.ScoreUpObstacle:
                foreach (var type in InGameConst.FamilyOf((PieceType)Int(row.Value1)))
                    _obstacleRates[type] = _obstacleRates.GetValueOrDefault(type, 1) + Percent(row.Value2);
                break;
            case CardEffectType.MatchScoreUp:
                MatchScoreUpMin = Int(row.Value1);
                MatchScoreUpRate += Percent(row.Value2);
                break;
            case CardEffectType.ComboScoreUp:
                ComboScoreUpMin = Int(row.Value1);
                ComboScoreUpRate += Percent(row.Value2);
                break;
            case CardEffectType.MoveBonusScoreUp: MoveBonusRate += Percent(row.Value1); break;
            case CardEffectType.SkillGaugeUp: _gaugeCardPercent += Int(row.Value1); break;
            case CardEffectType.EventPointUp: EventPointRate += Percent(row.Value1); break;
            case CardEffectType.GuardEnemyScoreDownSkill: ScoreLossRate *= 1 - Percent(row.Value1); break;
            case CardEffectType.GuardEnemySkillGaugeSkill: GaugeLossRate *= 1 - Percent(row.Value1); break;
        }
    }

    void RaiseColor(string color, string percent) => _colorRates[(PieceColor)Int(color)] += Percent(percent);

    // Skill deck

    public void ApplyDeckEffect(SkillDeckSkill effect)
    {
        if (effect.WhenType != SkillWhenType.OnInitialize || effect.WhyType is SkillWhyType.RandomChara or SkillWhyType.RaidEvent) return;
        var rate = 1 + effect.EffectValue / 100;
        var concernsThisCharacter = effect.WhyType == SkillWhyType.Unconditional
            || effect.WhyType == SkillWhyType.PieceColor && effect.OptionValue == (int)Color;
        switch (effect.TargetType)
        {
            case SkillTargetType.Power: ApplyPowerEffect(effect); break;
            case SkillTargetType.Score when effect.WhyType == SkillWhyType.MatchCount:
                AddBuff(new MatchCountScoreBuff(BuffType.ScoreUp, rate, effect.OptionValue, effect.Description));
                break;
            case SkillTargetType.Score when effect.WhyType == SkillWhyType.ComboCount:
                AddBuff(new ComboScoreBuff(BuffType.ScoreUp, rate, effect.OptionValue, effect.Description));
                break;
            case SkillTargetType.SkillSpeed when concernsThisCharacter:
                AddBuff(new PermanentSkillSpeedBuff(BuffType.SkillSpeedUp, rate, effect.Description));
                break;
            // EffectValue is a number of pieces: the gauge is charged as if so many had been removed.
            case SkillTargetType.SkillGauge when concernsThisCharacter:
                ChargeGauge(effect.EffectValue / Info.SkillChargeCount, force: true, default);
                break;
        }
    }

    public void ApplyPowerEffect(SkillDeckSkill effect)
    {
        var bonus = effect.EffectValue / 100;
        switch (effect.WhyType)
        {
            case SkillWhyType.Unconditional or SkillWhyType.RaidEvent: RaiseAll(bonus); break;
            case SkillWhyType.PieceColor: _colorRates[(PieceColor)effect.OptionValue] += bonus; break;
            case SkillWhyType.Reality when effect.OptionValue == Rarity: RaiseAll(bonus); break;
            case SkillWhyType.Possessions: RaiseAll(bonus * Possessions.Count(effect.OptionValue)); break;
        }
    }

    /// <summary>Whether the effect is of use to this character: only a sub skill that lasts for some turns can be prolonged.</summary>
    public bool BenefitsFrom(SkillDeckSkill effect) =>
        effect.TargetType != SkillTargetType.SkillEffectTurn || SubSkill is { } skill && SubSkillApplier.CanLastLonger(skill.Kind);

    /// <summary>Applies a skill deck effect for random characters. Called for the characters that were drawn.</summary>
    public void ApplyRandomCharaEffect(SkillDeckSkill effect)
    {
        if (effect.WhyType != SkillWhyType.RandomChara) return;
        if (effect.TargetType == SkillTargetType.SkillEffectTurn)
            AddBuff(new SkillEffectTurnBuff((int)MathF.Round(effect.EffectValue), effect.Description));
        else if (effect.TargetType == SkillTargetType.SkillSpeed)
            AddBuff(new PermanentSkillSpeedBuff(BuffType.SkillSpeedUp, 1 + effect.EffectValue / 100, effect.Description));
    }

    void RaiseAll(float bonus)
    {
        foreach (var color in InGameConst.PieceColors) _colorRates[color] += bonus;
    }

    // Scores

    /// <param name="matchCount">Pieces of the match that removed the piece; 0 without one.</param>
    public int PieceScore(PieceModel piece, int matchCount, int combo)
    {
        var value = BaseScore(piece);
        return value == 0 ? 0 : (int)MathF.Round(value * ScoreMultiplier(piece, matchCount, combo) * ScoreUpFactor);
    }

    float BaseScore(PieceModel piece)
    {
        var type = piece.Type;
        if (InGameConst.CharaSkillPieceTypes.Contains(type)) return SkillPieceScore(piece);
        if (InGameConst.FirePieceTypes.Contains(type))
        {
            if (piece.TargetColors is not [var color, ..]) return 0;
            return PieceTypeRates.GetValueOrDefault(PieceType.Fire, 1) * _power.GetValueOrDefault(color);
        }

        var hasAveragePower = type == PieceType.Fall || InGameConst.TrapPieceTypes.Contains(type);
        var power = hasAveragePower ? AveragePower : _power.GetValueOrDefault(piece.Color);
        return power * PieceTypeRates.GetValueOrDefault(type, 1);
    }

    /// <summary>A skill piece scores for its own character only, and more when it was joined with another.</summary>
    float SkillPieceScore(PieceModel piece)
    {
        if (piece is not SkillPieceModel skill || skill.CharacterUniqId != CharacterUniqId) return 0;
        var power = 0;
        foreach (var each in _power.Values) power += each;
        if (skill.Partner is not SkillPieceModel partner) return power;
        var key = partner.CharacterUniqId == CharacterUniqId
            ? "score_up_same_chara_piece_delete_percentage" : "score_up_chara_piece_delete_percentage";
        return MathF.Round(InGameParameter.Get(key, 100) / 100 * power);
    }

    public float ScoreMultiplier(IPieceModel? piece, int matchCount, int combo)
    {
        if (piece is null) return 1;
        var rate = 1f;
        foreach (var buff in Buffs)
            if (buff is IScoreBuff score) rate += score.Rate(piece, matchCount, combo) - 1;
        rate += _colorRates.GetValueOrDefault(piece.Color, 1) - 1;
        rate += _obstacleRates.GetValueOrDefault(piece.Type, 1) - 1;
        if (MatchScoreUpMin != 0 && MatchScoreUpMin <= matchCount) rate += MatchScoreUpRate - 1;
        if (ComboScoreUpMin != 0 && ComboScoreUpMin <= combo) rate += ComboScoreUpRate - 1;
        // What is removed after the clear belongs to the move bonus.
        if (MoveBonusRate != 1 && BoardModel.Instance.EndCondition is { IsCleared: true }) rate += MoveBonusRate - 1;
        return Math.Max(rate, 0);
    }

    /// <summary>The score rate of a colour, for the status popup.</summary>
    public float ColorScoreRate(PieceColor color)
    {
        var rate = _colorRates.GetValueOrDefault(color, 1);
        foreach (var buff in Buffs)
            if (buff is ColorScoreBuff score) rate += score.RateOf(color) - 1;
        return Math.Max(rate, 0);
    }

    static float Percent(string value) => Real(value) / 100;
}
