namespace Ostra.InGame;

/// <summary>The step that the board is in.</summary>
public enum BoardPhase
{
    None,
    CheckMovePiece,
    MovePiece,
    CheckMatch,
    CheckPutCharaSkillPiece,
    ForceDeletePiece,
    ShufflePiece,
    SuggestPiece,
}
