namespace Ostra.InGame;

/// <summary>An enemy or a character of the party.</summary>
public interface IBattleUnit
{
    /// <summary>The number by which messages name the unit, from 1.</summary>
    int Index { get; }
    BattleCharacterInfo Info { get; }
}
