namespace Ostra.InGame.View;

/// <summary>Positions relative to the board's root node. The first cell is near the upper left, and rows go down.</summary>
public static class BoardSpace
{
    public const float Cell = BoardConstants.CellPitch;

    public static Vector3 At(BoardCell cell) => At(cell.X, cell.Y);

    public static Vector3 At(float x, float y) => new(BoardConstants.Origin.X + Cell * x, BoardConstants.Origin.Y - Cell * y, 0);

    /// <summary>
    /// Returns the parent for the effects of a view on the board. The pieces' own parent hides what has not yet
    /// fallen into the board. Effects lie beside it, at the same position, so that they can reach over the edge.
    /// </summary>
    public static Node EffectsOf(Node view) => view.Parent?.Parent ?? view.Root;

    public static Vector2 Flat(this Vector3 position) => new(position.X, position.Y);

    /// <summary>Returns the angle in degrees by which something drawn upwards must be turned to point from one position to the other.</summary>
    public static float AngleTo(this Vector3 from, Vector3 to) => float.RadiansToDegrees(MathF.Atan2(from.Y - to.Y, from.X - to.X)) + 90;
}
