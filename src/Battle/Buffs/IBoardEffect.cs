namespace Ostra.InGame;

public enum BoardEffectType { DropPieceRateUp, None, TurnEndEnemyDamage }

/// <summary>An effect on the whole board that lasts for some turns.</summary>
public interface IBoardEffect
{
    BoardEffectType Type { get; }
    string Description { get; }
    ReadOnlyReactiveProperty<int> RemainingTurns { get; }
    /// <summary>The index of the party character that it belongs to; 0 or -1 for none.</summary>
    int CharacterIndex { get; }
    /// <summary>The enemy whose skill made it; 0 for none.</summary>
    int EnemyIndex { get; }
    void Tick();
    bool IsExpired { get; }
}
