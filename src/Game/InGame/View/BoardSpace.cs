namespace Ostra.InGame.View;

/// <summary>Where things lie below the board's root: the first cell's centre near the upper left, rows going down.</summary>
public static class BoardSpace
{
    public const float Cell = BoardConstants.CellPitch;

    public static Vector3 At(BoardCell cell) => At(cell.X, cell.Y);

    public static Vector3 At(float x, float y) => new(BoardConstants.Origin.X + Cell * x, BoardConstants.Origin.Y - Cell * y, 0);

    /// <summary>
    /// Where the effects of a view on the board belong. The pieces' root cuts off what has not yet fallen into the board;
    /// effects lie beside it, at the same place, so that their sparks fly over the edge.
    /// </summary>
    public static Node EffectsOf(Node view) => view.Parent?.Parent ?? view.Root;

    public static Vector2 Flat(this Vector3 position) => new(position.X, position.Y);

    /// <summary>The angle that turns something drawn upwards so that it points from here to there.</summary>
    public static float AngleTo(this Vector3 from, Vector3 to) => float.RadiansToDegrees(MathF.Atan2(from.Y - to.Y, from.X - to.X)) + 90;
}
