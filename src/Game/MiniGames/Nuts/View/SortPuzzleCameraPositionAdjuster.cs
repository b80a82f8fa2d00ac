/*
 * Frames a stage for a tilted camera. AdjustCamera sets the tilt, measures how far the bolts reach
 * along the camera's own right and up axes, and derives first the zoom and then the position from
 * that. Both layouts are measured together, so the framing holds for either.
 */
namespace Ostra.Nuts.InGame.SortPuzzle.View;

/// <summary>Moves and scales the camera so that all bolts, with and without the extra one, fill the free part of the screen.</summary>
static class SortPuzzleCameraPositionAdjuster
{
    /// <param name="free">The free part of the screen: its lower left corner and its size, as fractions of the screen.</param>
    public static void AdjustCamera(Camera camera, (Vector2 Min, Vector2 Size) free, NutsStagePositionEntity position,
        IReadOnlyList<ContainerPlacement> placements)
    {
        var data = NutParameter.Now;
        camera.Place.LocalPosition = new(0, 0, data.InitialCameraPositionZ);
        camera.Place.LocalAngles = new(position.CameraRotationX, 0, 0);
        // Read after the angles are set, because the axes must be those of the tilted camera.
        var turn = camera.Place.Rotation;
        var right = Vector3.Transform(Vector3.UnitX, turn);
        var up = Vector3.Transform(Vector3.UnitY, turn);
        var forward = Vector3.Transform(Vector3.UnitZ, turn);

        List<Vector3> feet = [], tips = [];
        foreach (var bolt in placements)
            foreach (var afterAdd in new[] { false, true })
            {
                var foot = bolt.GetPosition(afterAdd);
                var angles = bolt.GetRotation(afterAdd) * (MathF.PI / 180);
                feet.Add(foot);
                tips.Add(ContainerGeometry.SelectedPoint(foot, Quaternion.CreateFromYawPitchRoll(angles.Y, angles.X, angles.Z),
                    bolt.PieceCount));
            }
        float Along(Vector3 point, Vector3 axis) => Vector3.Dot(point, axis);
        var margin = data.CameraPositionAdjusterContainerWidth / 2;
        // Feet are points, so half a bolt's width is added on each side. Min throws on an empty
        // list: at least one placement is needed.
        var left = feet.Min(foot => Along(foot, right)) - margin;
        var rightmost = feet.Max(foot => Along(foot, right)) + margin;
        var bottom = feet.Min(foot => Along(foot, up)) + data.CameraPositionAdjusterContainerBottomYOffset;
        var top = tips.Max(tip => Along(tip, up)) + data.CameraPositionAdjusterContainerTopYOffset;

        // Stages can be limited to a part of the free area.
        var from = new Vector2(position.ViewportXMin, position.ViewportYMin);
        var to = new Vector2(position.ViewportXMax, position.ViewportYMax);
        if (data.CameraPositionAdjusterOverrideMaster)
        {
            from = new(data.CameraPositionAdjusterOverrideXMin, data.CameraPositionAdjusterOverrideYMin);
            to = new(data.CameraPositionAdjusterOverrideXMax, data.CameraPositionAdjusterOverrideYMax);
        }
        var min = free.Min + free.Size * from;
        var size = free.Size * (to - from);
        // Size is half the visible height. The larger demand wins, so nothing is cut off: 6 high
        // and 4 wide in an area 1 by 0.6 at aspect 0.5 need 10 and 8, giving 5.
        camera.Size = MathF.Max((top - bottom) / size.Y, (rightmost - left) / size.X / camera.Aspect) / 2;
        // Offset of the area's centre from the screen's, in world units. At Size 5, a centre at
        // 0.4 of the height gives Y = -0.1 * 2 * 5 = -1, so the camera moves up by 1.
        var middle = (min + size / 2 - new Vector2(.5f)) * 2 * camera.Size * new Vector2(camera.Aspect, 1);
        camera.Place.LocalPosition =
            forward * data.InitialCameraPositionZ + right * ((left + rightmost) / 2 - middle.X) + up * ((bottom + top) / 2 - middle.Y);
    }
}
