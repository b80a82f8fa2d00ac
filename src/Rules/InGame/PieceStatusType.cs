namespace Ostra.InGame;

/// <summary>What can lie on a piece. Stored as numbers in stages.</summary>
public enum PieceStatusType
{
    None = 0,
    Chain = 1,
}
