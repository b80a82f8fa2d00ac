namespace Ostra.InGame;

/// <param name="countsCurrentTurn">See <see cref="TurnBuff"/>.</param>
public abstract class BoardEffect(
    BoardEffectType kind, int turns, string description, int characterIndex, bool countsCurrentTurn, int enemyIndex) : IBoardEffect
{
    readonly ReactiveProperty<int> _remainingTurns = new(countsCurrentTurn ? turns : turns + 1);

    public BoardEffectType Type => kind;
    public string Description => description;
    public ReadOnlyReactiveProperty<int> RemainingTurns => _remainingTurns;
    public int CharacterIndex => characterIndex;
    public int EnemyIndex => enemyIndex;
    public void Tick() => _remainingTurns.Value--;
    public bool IsExpired => _remainingTurns.Value < 1;
}

/// <summary>Pieces of a colour enter more often (levels 1 to 3) or not at all (-1).</summary>
public sealed class DropRateBoardEffect(
    PieceColor color, int rateLevel, int turns, string description, int characterIndex, bool countsCurrentTurn, int enemyIndex)
    : BoardEffect(BoardEffectType.DropPieceRateUp, turns, description, characterIndex, countsCurrentTurn, enemyIndex)
{
    public PieceColor Color => color;
    public int RateLevel => rateLevel;
    public bool IsDrought => rateLevel < 0;
}

/// <summary>The boss loses a share of its maximum hit points at the end of every turn.</summary>
public sealed class TurnEndEnemyDamageEffect(
    float damageRatio, int turns, string description, int characterIndex, bool countsCurrentTurn, int enemyIndex)
    : BoardEffect(BoardEffectType.TurnEndEnemyDamage, turns, description, characterIndex, countsCurrentTurn, enemyIndex)
{
    public float DamageRatio => damageRatio;
}
