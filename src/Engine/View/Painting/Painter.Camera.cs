namespace Engine;

/// <summary>The camera whose picture is being painted.</summary>
sealed partial class Painter
{
    struct CameraState()
    {
        /// <summary>The matrix from the world to the pixels of the target.</summary>
        public Matrix3x2 View;

        /// <summary>Pixels per world unit.</summary>
        public float Scale;

        /// <summary>How many pixels one unit of depth moves things on the target: 0, unless the camera is tilted.</summary>
        public Vector2 DepthShift;
        public bool HasMoved;

        /// <summary>Whether things that move only along one axis in the world do so on the target, too.</summary>
        public bool IsSteady;

        /// <summary>The index at which the clips of this camera begin.</summary>
        public int FirstClip;

        /// <summary>The factor by which it has zoomed since its images were made.</summary>
        public float Zoom = 1;

        /// <summary>The size of the new images that a zoom needs, as a factor of the size in which they are seen now. 0 if none are needed yet.</summary>
        public float NextImageScale;

        /// <summary>Whether any of these images isn't ready yet.</summary>
        public bool IsNextImageMissing;

        /// <summary>Returns the matrix from an item to the target. If the camera is tilted, it depends on the item's depth.</summary>
        public readonly Matrix3x2 ToPixels(in DisplayList.Item item)
        {
            var matrix = item.World * View;
            if (DepthShift == default) return matrix;
            var x = item.ZColumn.X * DepthShift;
            var y = item.ZColumn.Y * DepthShift;
            var position = item.ZColumn.Z * DepthShift;
            return new(matrix.M11 + x.X, matrix.M12 + x.Y, matrix.M21 + y.X, matrix.M22 + y.Y, matrix.M31 + position.X, matrix.M32 + position.Y);
        }
    }

    void BeginCamera(DisplayList list, Camera camera)
    {
        var view = ViewOf(camera, _target);
        var depthShift = DepthShiftOf(camera, _target);
        // While the camera pans diagonally, it moves along only one axis in some frames. Aligning things along the other one just then would make them shake.
        var isSteady = depthShift == default && view.IsUpright() && view == camera.View;
        var hasMoved = !IsSinglePicture && camera.TrackView(view);
        var firstClip = _commands.AddClips(list, view);
        _camera = new()
        {
            View = view, Scale = ScaleOf(view), DepthShift = depthShift, HasMoved = hasMoved, IsSteady = isSteady, FirstClip = firstClip,
        };
        BeginZoom(camera);
    }

    static float ScaleOf(in Matrix3x2 view) => new Vector2(view.M11, view.M12).Length();

    /// <summary>Returns the matrix from the world to the pixels of a target.</summary>
    static Matrix3x2 ViewOf(Camera camera, PixelBuffer target)
    {
        var back = Quaternion.Inverse(camera.Place.Rotation);
        var scale = target.Height / (2 * camera.Size);
        var x = Vector3.Transform(Vector3.UnitX, back) * scale;
        var y = Vector3.Transform(Vector3.UnitY, back) * scale;
        var place = camera.Place.Position;
        var view = new Matrix3x2(x.X, -x.Y, y.X, -y.Y, 0, 0);
        var middle = new Vector2(target.Width / 2f, target.Height / 2f);
        view.Translation = middle - Vector2.Transform(new(place.X, place.Y), view) - place.Z * DepthShiftOf(camera, target);
        return view;
    }

    static Vector2 DepthShiftOf(Camera camera, PixelBuffer target)
    {
        if (camera.Place.Rotation is { X: 0, Y: 0 }) return default;
        var shift = Vector3.Transform(Vector3.UnitZ, Quaternion.Inverse(camera.Place.Rotation)) * (target.Height / (2 * camera.Size));
        return new(shift.X, -shift.Y);
    }
}
