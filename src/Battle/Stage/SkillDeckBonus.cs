namespace Ostra.InGame;

/// <summary>What the player's skill deck, the motorcycle, adds to the score of removed pieces.</summary>
public sealed class SkillDeckBonus
{
    public static readonly SkillDeckBonus None = new(null, [], new Dictionary<PieceType, float>());

    readonly IReadOnlyDictionary<PieceType, float> _pieceTypeRates;
    readonly bool _isEnabled;
    readonly float _scoreUpFactor;

    /// <param name="partsByColor">Null if the player has no skill deck.</param>
    public SkillDeckBonus(
        IReadOnlyDictionary<PieceColor, int>? partsByColor, IReadOnlyList<SkillDeckSkill> effects,
        IReadOnlyDictionary<PieceType, float> pieceTypeRates)
    {
        _isEnabled = partsByColor is not null;
        PartsByColor = partsByColor ?? new Dictionary<PieceColor, int>();
        PartsCount = PartsByColor.Values.Sum();
        Effects = effects;
        _pieceTypeRates = pieceTypeRates;
        _scoreUpFactor = _isEnabled ? InGameParameter.Get("score_up_percentage", 100) * 0.01f : 1;
    }

    public IReadOnlyDictionary<PieceColor, int> PartsByColor { get; }
    public int PartsCount { get; }
    public IReadOnlyList<SkillDeckSkill> Effects { get; }
    /// <summary>The number of couriers whose skill piece is on the board from the start.</summary>
    public int StarterCount => (int)Effects.Where(effect => effect.IsWhenAndTarget(SkillWhenType.OnPuzzleSetup, SkillTargetType.SkillPiece))
        .Sum(effect => effect.EffectValue);
    public bool IsActive => _isEnabled && PartsCount > 0;

    public int BonusScore(PieceModel piece) => IsActive ? (int)MathF.Round(BonusBase(piece) * _scoreUpFactor) : 0;

    float BonusBase(PieceModel piece)
    {
        var type = piece.Type;
        if (InGameConst.CharaSkillPieceTypes.Contains(type)) return 0;
        if (InGameConst.FirePieceTypes.Contains(type))
            return piece.TargetColors is [var color, ..] ? RateOf(PieceType.Fire) * PartsByColor.GetValueOrDefault(color) : 0;
        if (type == PieceType.Fall || InGameConst.TrapPieceTypes.Contains(type))
            return RateOf(type) * PartsCount / InGameConst.PieceColors.Count;
        return RateOf(type) * PartsByColor.GetValueOrDefault(piece.Color);
    }

    float RateOf(PieceType type) => _pieceTypeRates.GetValueOrDefault(type, 1);
}
