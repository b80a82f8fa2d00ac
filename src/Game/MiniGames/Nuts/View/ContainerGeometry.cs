/*
 * Turns a place on a bolt into a world position by rotating local offsets and adding the bolt's
 * origin. The other two points build on PiecePosition, with length - 1 as the top place.
 */
namespace Ostra.Nuts.InGame.SortPuzzle.View;

/// <summary>Calculates points on a bolt from its position and rotation.</summary>
static class ContainerGeometry
{
    static ParameterData Data => NutParameter.Now;

    /// <param name="index">The lowest place is 0.</param>
    public static Vector3 PiecePosition(Vector3 origin, Quaternion rotation, int index) =>
        origin + Vector3.Transform(Data.ContainerPieceBaseLocalPosition + index * Data.ContainerPieceLocalInterval, rotation);

    public static Vector3 Waypoint(Vector3 origin, Quaternion rotation, int length) =>
        PiecePosition(origin, rotation, length - 1) + Vector3.Transform(Data.ContainerWaypointLocalOffset, rotation);

    /// <summary>
    /// With the default settings and length 4, the top place is at local z -.85, and the nut hovers
    /// .49 further out, at -1.34.
    /// </summary>
    public static Vector3 SelectedPoint(Vector3 origin, Quaternion rotation, int length) =>
        PiecePosition(origin, rotation, length - 1) + Vector3.Transform(
            Data.ContainerSelectedPointLocalOffset + new Vector3(0, 0, Data.QuenbySelectingPiecePositionOffsetZ), rotation);
}
