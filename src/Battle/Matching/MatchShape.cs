namespace Ostra.InGame;

/// <summary>How the pieces of a match lie; it decides the special piece that the match makes.</summary>
public enum MatchShape
{
    /// <summary>No line: a special piece fires because it was swapped.</summary>
    None,
    Vertical,
    Horizontal,
    KickVertical,
    KickHorizontal,
    /// <summary>A row and a column that cross.</summary>
    Punch,
    /// <summary>Five or more in a line.</summary>
    Fire,
}
