namespace Engine;

/// <summary>Tweens of nodes. They end when their node is destroyed.</summary>
public static class NodeTweens
{
    const int SamplesPerSection = 10;

    public static Tween Move(this Node node, Vector3 to, float seconds) =>
        Of(node, () => node.Place.LocalPosition, _ => to, seconds, v => node.Place.LocalPosition = v);

    public static Tween MoveWorld(this Node node, Vector3 to, float seconds) =>
        Of(node, () => node.Place.Position, _ => to, seconds, v => node.Place.Position = v);

    public static Tween MoveAnchored(this Box box, Vector2 to, float seconds) =>
        Of(box.Node, () => box.Anchored, _ => to, seconds, v => box.Anchored = v);

    public static Tween Scale(this Node node, Vector3 to, float seconds) =>
        Of(node, () => node.Place.LocalScale, _ => to, seconds, v => node.Place.LocalScale = v);

    public static Tween Scale(this Node node, float to, float seconds) => node.Scale(new Vector3(to), seconds);

    /// <summary>
    /// Turns the shorter way round or, with <paramref name="fullTurns"/>,
    /// all the way to the given angles, even if that takes several turns.
    /// </summary>
    public static Tween Rotate(this Node node, Vector3 to, float seconds, bool fullTurns = false)
    {
        return Of(node, () => node.Place.LocalAngles, EndFrom, seconds, v => node.Place.LocalAngles = v);

        Vector3 EndFrom(Vector3 from)
        {
            if (fullTurns) return to;
            var turn = to - from;
            return from + new Vector3(ShorterTurn(turn.X), ShorterTurn(turn.Y), ShorterTurn(turn.Z));
        }
    }

    public static Tween Fade(this CanvasGroup group, float alpha, float seconds) =>
        Of(group.Node, () => group.Alpha, _ => alpha, seconds, v => group.Alpha = v);

    public static Tween Fade(this Visual visual, float alpha, float seconds) =>
        Of(visual.Node, () => visual.Color.Alpha, _ => alpha, seconds, v => visual.Color = visual.Color.WithAlpha(v));

    public static Tween FillTo(this Image image, float fill, float seconds) =>
        Of(image.Node, () => image.Fill, _ => fill, seconds, v => image.Fill = v);

    /// <summary>
    /// Moves along a smooth curve from the current position through these points. Progress is
    /// measured in distance, so the node isn't faster where the points are farther apart.
    /// </summary>
    public static Tween Path(this Node node, IReadOnlyList<Vector3> points, float seconds)
    {
        Vector3[] curve = [];
        float[] distances = [];
        return Of(node, Start, _ => 1f, seconds, Step);

        float Start()
        {
            curve = Curve([node.Place.LocalPosition, .. points]);
            distances = new float[curve.Length];
            for (var i = 1; i < curve.Length; i++) distances[i] = distances[i - 1] + Vector3.Distance(curve[i - 1], curve[i]);
            return 0;
        }

        void Step(float part)
        {
            var distance = part * distances[^1];
            var next = 1;
            while (next < curve.Length - 1 && distances[next] < distance) next++;
            var length = next < curve.Length ? distances[next] - distances[next - 1] : 0;
            node.Place.LocalPosition = length > 0 ? Vector3.Lerp(curve[next - 1], curve[next], (distance - distances[next - 1]) / length) : curve[^1];
        }
    }

    /// <summary>Moves in a hop of height <paramref name="power"/>.</summary>
    public static Tween Jump(this Node node, Vector3 to, float power, float seconds)
    {
        var from = Vector3.Zero;
        return Of(node, Start, _ => 1f, seconds, Step);

        float Start()
        {
            from = node.Place.LocalPosition;
            return 0;
        }

        void Step(float part)
        {
            var height = power * 4 * part * (1 - part);
            node.Place.LocalPosition = Vector3.Lerp(from, to, part) + new Vector3(0, height, 0);
        }
    }

    /// <summary>Shakes the node on top of any other movement. Afterwards its position is as if it had never been shaken.</summary>
    /// <param name="vibrato">Swings per second.</param>
    /// <param name="randomness">The most degrees by which a swing deviates from the direction opposite to the last one.</param>
    /// <param name="snap">Moves by whole pixels only. Images that fill the screen are then several times faster to paint.</param>
    public static Tween Shake(this Node node, float seconds, float strength = 1, int vibrato = 10, float randomness = 90,
        bool snap = false, bool fadeOut = true)
    {
        var swings = new Vector3[Math.Max(2, (int)(vibrato * seconds)) + 1];
        var currentSwing = Vector3.Zero;
        return Of(node, Start, _ => 1f, seconds, Step, endedEarly: () => Show(Vector3.Zero)).Ease(Ease.Linear);

        float Start()
        {
            var angle = Dice.Effects.Range(0f, 360f);
            for (var i = 1; i < swings.Length - 1; i++)
            {
                angle += 180 + Dice.Effects.Range(-randomness, randomness);
                var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
                var fade = fadeOut ? 1 - (float)i / (swings.Length - 1) : 1;
                swings[i] = new Vector3(cos, sin, 0) * strength * fade;
            }
            return 0;
        }

        void Step(float part)
        {
            var at = part * (swings.Length - 1);
            var before = Math.Min((int)at, swings.Length - 2);
            var swing = Vector3.Lerp(swings[before], swings[before + 1], at - before);
            if (snap)
            {
                var pixelsPerUnit = Display.Area.Width > 0 ? Display.Area.Width / Camera.Screen.X : 1;
                swing = new(MathF.Round(swing.X * pixelsPerUnit) / pixelsPerUnit, MathF.Round(swing.Y * pixelsPerUnit) / pixelsPerUnit, 0);
            }
            Show(swing);
        }

        void Show(Vector3 swing)
        {
            node.Place.Displace(currentSwing, swing);
            currentSwing = swing;
        }
    }

    internal static Tween Of<T>(Node node, Func<T> start, Func<T, T> end, float seconds, Action<T> step, Action? endedEarly = null) =>
        new ValueTween<T>(start, end, seconds, step, endedEarly).Of(node);

    static float ShorterTurn(float degrees)
    {
        var turn = degrees % 360;
        if (turn > 180) return turn - 360;
        return turn < -180 ? turn + 360 : turn;
    }

    static Vector3[] Curve(Vector3[] points)
    {
        var line = new List<Vector3> { points[0] };
        for (var i = 0; i < points.Length - 1; i++)
        {
            var a = points[Math.Max(0, i - 1)];
            var b = points[i];
            var c = points[i + 1];
            var d = points[Math.Min(points.Length - 1, i + 2)];
            for (var sample = 1; sample <= SamplesPerSection; sample++)
            {
                var t = (float)sample / SamplesPerSection;
                line.Add(sample == SamplesPerSection ? c : CatmullRom(a, b, c, d, t));
            }
        }
        return [.. line];
    }

    /// <summary>Returns a point between <paramref name="b"/> and <paramref name="c"/> on the Catmull-Rom spline through all four.</summary>
    static Vector3 CatmullRom(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t) =>
        .5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
}
