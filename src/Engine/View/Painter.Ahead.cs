namespace Engine;

/// <summary>Prepares images that will soon be seen, while there is time.</summary>
sealed partial class Painter
{
    /// <summary>
    /// Requests the images of everything below a node, in the sizes in which this camera
    /// will show them, both at rest and in motion. They are painted during the next frames.
    /// </summary>
    public void Prepare(Node root, Camera camera, Sheet sheet, float zoom)
    {
        Begin(sheet);
        var view = ViewOf(camera, sheet);
        var scale = new Vector2(view.M11, view.M12).Length();
        _view = view;
        _deep = default;
        _begins = false;
        _age = LongestWait;
        _cache.IsAhead = true;
        try
        {
            foreach (var visual in root.All<Visual>())
            {
                if (visual is Particles || !visual.Enabled) continue;
                var world = visual.Place.World;
                var canvas = visual.Node.Above<Canvas>()?.Node.Place.World;
                _thing = new()
                {
                    ToPixels = Matrix3x2.CreateScale(zoom) * new Matrix3x2(world.M11, world.M12, world.M21, world.M22, 0, 0) * view,
                    Unit = scale * (canvas is { } of ? new Vector2(of.M11, of.M12).Length() : 1),
                    Tint = visual.Material?.Color, TintRests = true, IsSoft = visual.Soft,
                };
                _thing.ToPixels.Translation = new(sheet.Width / 2f, sheet.Height / 2f);
                foreach (var motion in (ReadOnlySpan<Motion>)[Motion.Rests, Motion.Turns])
                {
                    _thing.Motion = motion;
                    visual.Paint(this);
                }
            }
        }
        finally
        {
            _cache.IsAhead = false;
            Begin(sheet);
        }
    }

    /// <summary>Requests the images of everything that a camera would show now.</summary>
    /// <param name="isCovered">
    /// Whether something hides the camera's picture for a while. Until it is visible, this method must then be called in each frame.
    /// </param>
    public void Prepare(DisplayList list, Sheet sheet, Camera camera, bool isCovered = false)
    {
        Begin(sheet);
        _cache.IsAhead = true;
        _cache.IsCovered = isCovered;
        try
        {
            Show(list, camera);
        }
        finally
        {
            _cache.IsAhead = false;
            _cache.IsCovered = false;
        }
    }

    public bool HasAllAhead => _cache.HasAllAhead;

    /// <summary>Paints requested images for this many milliseconds.</summary>
    public void GoOnAhead(double milliseconds) => _cache.GoOn(_workers, milliseconds);
}
