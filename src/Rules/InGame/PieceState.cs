namespace Ostra.InGame;

/// <summary>The state of a piece, or of the board as a whole.</summary>
public enum PieceState
{
    Stay,
    /// <summary>Only for the board: two pieces are being swapped.</summary>
    Switch,
    /// <summary>Only for the board: pieces are falling.</summary>
    Fall,
    PlayingKillAnimation,
    Delete,
    /// <summary>The piece is leaving through a warp or a rail, and a copy replaces it at the other end.</summary>
    EffectDelete,
}
