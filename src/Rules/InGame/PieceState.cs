namespace Ostra.InGame;

/// <summary>Where a piece, or the board as a whole, is in its life.</summary>
public enum PieceState
{
    Stay,
    /// <summary>Of the board only: two pieces are changing places.</summary>
    Switch,
    /// <summary>Of the board only: pieces are falling.</summary>
    Fall,
    PlayingKillAnimation,
    Delete,
    /// <summary>Leaves through a warp or a rail while its copy goes on elsewhere.</summary>
    EffectDelete,
}
