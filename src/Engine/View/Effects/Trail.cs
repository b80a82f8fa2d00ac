namespace Engine;

/// <summary>A tail behind a moving node, narrower and paler towards its end.</summary>
public sealed class Trail : Visual
{
    const int MaxPoints = 64;
    readonly (Vector2 Place, double Time)[] _points = new (Vector2, double)[MaxPoints];
    int _first, _count;

    /// <summary>The width at the node, in the node's units.</summary>
    public float Width { get; set; } = .2f;

    /// <summary>Seconds that each point of the trail stays visible.</summary>
    public float Life { get; set; } = .3f;
    public Color Start { get => Color; set => Color = value; }
    public Color End { get; set; } = Color.Nothing;

    /// <summary>Removes the trail. The next one starts at the node's current position.</summary>
    public void Clear() => _count = 0;

    protected internal override void OnShow()
    {
        base.OnShow();
        Clear();
    }

    internal override void Paint(Painter painter)
    {
        if (_count < 2) return;
        ref readonly var world = ref Place.RawWorld;
        var width = Width * new Vector2(world.M11, world.M12).Length();
        if (width <= 0) return;
        var end = End == default ? Start.WithAlpha(0) : End;
        // Place the dots so close together that their edges merge.
        var step = width / 5;
        var dots = 0;
        for (var i = 1; i < _count; i++) dots += DotsBetween(i, step);
        var batch = painter.BeginBatch(DotDrawing.Instance, width, dots);
        var copy = 0;
        for (var i = 1; i < _count; i++)
        {
            var from = PointAt(i - 1);
            var to = PointAt(i);
            var count = DotsBetween(i, step);
            for (var dot = 0; dot < count; dot++)
            {
                var part = (dot + 1f) / count;
                var age = Math.Clamp((float)(Time.Now - (from.Time + (to.Time - from.Time) * part)) / Life, 0, 1);
                var color = Color.Lerp(Start, end, age);
                // Five dots cover each place: together they give the colour's own alpha.
                color = color.WithAlpha(1 - MathF.Pow(1 - MathF.Min(color.Alpha, .995f), .2f));
                batch.Set(copy++, Vector2.Lerp(from.Place, to.Place, part), width * (1 - .8f * age), 0, color);
            }
        }
        painter.EndBatch(batch);
    }

    protected internal override void OnLateUpdate() => Follow();

    void Follow()
    {
        while (_count > 0 && Time.Now - PointAt(0).Time > Life)
        {
            _first = (_first + 1) % MaxPoints;
            _count--;
        }
        var world = Place.Position;
        var here = new Vector2(world.X, world.Y);
        if (_count > 0 && Time.Delta == 0) return;
        if (_count == MaxPoints)
        {
            _first = (_first + 1) % MaxPoints;
            _count--;
        }
        _points[(_first + _count++) % MaxPoints] = (here, Time.Now);
    }

    (Vector2 Place, double Time) PointAt(int index) => _points[(_first + index) % MaxPoints];

    int DotsBetween(int index, float step) =>
        Math.Min(100, (int)MathF.Ceiling(Vector2.Distance(PointAt(index - 1).Place, PointAt(index).Place) / step));
}
