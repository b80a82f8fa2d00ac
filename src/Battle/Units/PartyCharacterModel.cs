namespace Ostra.InGame;

/// <summary>One character of the player's party in a stage.</summary>
public sealed class PartyCharacterModel(int index, BattleCharacterInfo info) : IBattleUnit
{
    public int Index => index;
    public BattleCharacterInfo Info => info;
}
