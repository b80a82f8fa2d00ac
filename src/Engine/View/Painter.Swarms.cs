namespace Engine;

/// <summary>Draws particles and trails: many copies of one image in one stroke.</summary>
sealed partial class Painter
{
    readonly List<Swarm> _swarms = [];
    int _swarmCount;

    /// <summary>Begins a swarm. The caller then sets each of the copies and calls <see cref="End"/>.</summary>
    /// <param name="diameter">The diameter of the largest copy in world units, for which the image is made.</param>
    public Swarm Begin(Drawing drawing, float diameter, int count)
    {
        if (_swarmCount == _swarms.Count) _swarms.Add(new());
        var swarm = _swarms[_swarmCount++];
        // Use only a few sizes, so that particles that change theirs need no new images.
        var bounds = drawing.Bounds;
        var pixels = MathF.Max(1, diameter * new Vector2(_view.M11, _view.M12).Length());
        var size = MathF.Pow(2, MathF.Ceiling(MathF.Log2(pixels) * 2) / 2);
        var scale = size / MathF.Max(bounds.Width, bounds.Height);
        var image = new Matrix3x2(scale, 0, 0, scale, 0, 0);
        swarm.Begin(_cache.Get(drawing, ref image, White), count, _thing.Alpha);
        return swarm;
    }

    public void End(Swarm swarm)
    {
        if (swarm.Count == 0) return;
        var bounds = Map(swarm.Bounds, _view);
        if (IsHidden(bounds)) return;
        var tint = (_thing.Tint?.Bits ?? White) & White;
        var filter = tint == White ? null : FilterFor(tint, false);
        // Particles move in every frame, so the stroke's hash must change.
        Note(Time.Frame);
        Add(new Stroke
        {
            Kind = Kind.Swarm, Swarm = swarm, Matrix = Matrix3x2.CreateScale(1, -1) * _view, Color = uint.MaxValue, Filter = filter,
            Blend = _thing.Blend, Cut = CutFor(bounds), Bounds = bounds,
        });
    }
}
