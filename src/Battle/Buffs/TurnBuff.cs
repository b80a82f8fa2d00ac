namespace Ostra.InGame;

/// <summary>A buff that ends after some turns.</summary>
/// <param name="countsCurrentTurn">
/// Whether the next end of a turn counts. False for the player's own buffs: they begin in
/// the middle of a turn, and should last for the full number of turns after it.
/// </param>
public abstract class TurnBuff(BuffType kind, int turns, string description, bool countsCurrentTurn) : IBuffModel
{
    readonly ReactiveProperty<int> _remainingTurns = new(countsCurrentTurn ? turns : turns + 1);

    public virtual BuffType Type => kind;
    public string Description => description;
    public ReadOnlyReactiveProperty<int> RemainingTurns => _remainingTurns;
    public bool IsPermanent => false;
    public bool IsExpired => _remainingTurns.Value < 1;
    public void Tick() => _remainingTurns.Value--;
}
