namespace Ostra.InGame;

/// <summary>
/// What a running stage starts from: the models made from its definition, and the numbers that the player's decks change.
/// The record stays as it is; the models in it change while the stage is played. <see cref="StageSetupBuilder"/> makes it.
/// </summary>
public sealed record StageSetup
{
    public StageKey Key { get; init; }
    public int StageId => Key.StageId;
    /// <summary>Key of the stage's detail row.</summary>
    public string StageDetailId { get; init; } = "";
    public StageType StageType => Key.Type;
    public string StageLabel { get; init; } = "";
    public StageParameter StageParameter { get; init; } = StageParameter.None;

    /// <summary>All pieces that take up one cell. The four parts of a large drum and the holes in the board are such pieces, too.</summary>
    public IReadOnlyList<PieceModel> Pieces { get; init; } = [];
    public IReadOnlyList<ILargePieceModel> LargePieces { get; init; } = [];
    public IReadOnlyList<IGimmickModel> Gimmicks { get; init; } = [];
    public IReadOnlyList<StageTargetModel> Targets { get; init; } = [];
    public IReadOnlyList<EnemyModel> Enemies { get; init; } = [];
    public PartyDeck? Party { get; init; }
    public SkillDeckBonus SkillDeckBonus { get; init; } = SkillDeckBonus.None;
    /// <summary>How much more points of an event the stage gives, as a fraction: by the skill deck, and by support cards of all teams.</summary>
    public float EventPointRate => SkillDeckConverter.EventClearRewardRate(SkillDeckBonus.Effects) + (Party?.EventPointRate ?? 0);

    public int MoveCount { get; init; }
    public int BgmId { get; init; }
    public IReadOnlyList<PieceAppearanceWeightParameter> PieceAppearanceWeights { get; init; } = [];
    public IReadOnlyDictionary<PieceData, int> FallPieceEffectCounts { get; init; } = new Dictionary<PieceData, int>();
    public IReadOnlyDictionary<ScoreRank, long> RankScores { get; init; } = new Dictionary<ScoreRank, long>();

    /// <summary>By how much the skill deck raises the score of pieces to which the boss is weak, as a fraction.</summary>
    public float WeakPieceScoreBonus { get; init; }
    /// <summary>The skill deck's multiplier for each piece type; 1 where none is named.</summary>
    public IReadOnlyDictionary<PieceType, float> PieceTypeScoreBonus { get; init; } = new Dictionary<PieceType, float>();
}
