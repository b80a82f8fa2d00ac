using System.Text.Json.Serialization;

namespace Ostra.InGame.Define.Parameter;

/// <summary>
/// Everything that is fixed about a stage before it is played. The board comes from the stage's asset; move limit, enemies,
/// ranks and rewards come from master data. Copies refer to the same lists.
/// </summary>
public sealed record StageParameter
{
    /// <summary>An empty stage, returned when a stage isn't found.</summary>
    public static readonly StageParameter None = new();

    public int BgmId { get; init; }
    public int RecommendPower { get; init; }
    public long RankScoreD { get; init; }
    public long RankScoreC { get; init; }
    public long RankScoreB { get; init; }
    public long RankScoreA { get; init; }
    public long RankScoreS { get; init; }
    /// <summary>Experience that each courier of the party gains by a clear.</summary>
    public int GainExp { get; init; }
    public List<PieceParameter> FieldPieces { get; init; } = [];
    public List<IGimmickModel> GimmickModels { get; init; } = [];
    /// <summary>If there is a sub-boss, the first enemy is its boss.</summary>
    public List<IEnemyParameter> Enemies { get; init; } = [];
    public int MoveCount { get; init; }
    public List<PieceAppearanceWeightParameter> PieceAppearanceWeights { get; init; } = [];
    public List<PieceAppearancePointParameter> PieceAppearancePointParameters { get; init; } = [];
    public List<FallPieceEffectParameter> FallPieceEffectParameters { get; init; } = [];
    public int FallPieceMaxCountInBoard { get; init; }
    /// <summary>Chance in percent that a new piece is a fall piece, as long as the enemies ask for more than are on the board.</summary>
    public float FallPieceGenerateRate { get; init; }

    [JsonIgnore]
    public StageBattleKind Type => Enemies.Exists(enemy => enemy.Type != EnemyKind.Normal) ? StageBattleKind.Boss : StageBattleKind.Normal;
}
