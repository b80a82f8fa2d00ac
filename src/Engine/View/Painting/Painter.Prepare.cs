namespace Engine;

/// <summary>Prepares images that will soon be seen, while there is time.</summary>
sealed partial class Painter
{
    /// <summary>
    /// Requests the images of everything below a node, in the sizes in which this camera
    /// will show them, both at rest and in motion. They are painted during the next frames.
    /// </summary>
    public void Prepare(Node root, Camera camera, PixelBuffer target, float zoom)
    {
        Begin(target);
        var view = ViewOf(camera, target);
        _camera = new() { View = view, Scale = ScaleOf(view) };
        _cache.IsPreparing = true;
        try
        {
            foreach (var visual in root.All<Visual>())
            {
                if (visual is Particles || !visual.Enabled) continue;
                _visual = PreparedStateOf(visual, zoom);
                foreach (var motion in (ReadOnlySpan<Motion>)[Motion.Rests, Motion.Turns])
                {
                    _visual.Motion = motion;
                    visual.Paint(this);
                }
            }
        }
        finally
        {
            _cache.IsPreparing = false;
            Begin(target);
        }
    }

    /// <summary>Returns the state of a visual in the middle of the target, so that all of it counts as visible.</summary>
    VisualState PreparedStateOf(Visual visual, float zoom)
    {
        var world = visual.Place.World;
        var canvas = visual.Node.Above<Canvas>()?.Node.Place.World;
        var canvasScale = canvas is { } matrix ? new Vector2(matrix.M11, matrix.M12).Length() : 1;
        var toPixels = Matrix3x2.CreateScale(zoom) * new Matrix3x2(world.M11, world.M12, world.M21, world.M22, 0, 0) * _camera.View;
        toPixels.Translation = new(_target.Width / 2f, _target.Height / 2f);
        return new()
        {
            ToPixels = toPixels, PixelsPerUnit = _camera.Scale * canvasScale, Tint = visual.Material?.Color, IsTintSteady = true,
            IsSoft = visual.Soft,
        };
    }

    /// <summary>Requests the images of everything that a camera would show now.</summary>
    /// <param name="isCovered">
    /// Whether something hides the camera's picture for a while. Until it is visible, this method must then be called in each frame.
    /// </param>
    public void Prepare(DisplayList list, PixelBuffer target, Camera camera, bool isCovered = false)
    {
        Begin(target);
        _cache.IsPreparing = true;
        _cache.IsCovered = isCovered;
        try
        {
            Show(list, camera);
        }
        finally
        {
            _cache.IsPreparing = false;
            _cache.IsCovered = false;
        }
    }

    /// <inheritdoc cref="ImageCache.HasPreparedAll"/>
    public bool HasPreparedAll => _cache.HasPreparedAll;

    /// <summary>Paints requested images for this many milliseconds.</summary>
    public void PaintPrepared(double milliseconds) => _cache.PaintQueued(_workers, milliseconds);
}
