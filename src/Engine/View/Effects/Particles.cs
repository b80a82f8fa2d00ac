namespace Engine;

public enum EmitterShape
{
    Point,

    /// <summary>Anywhere within <see cref="Particles.Radius"/>, flying outwards.</summary>
    Circle,

    /// <summary>On the rim of that circle.</summary>
    Ring,

    /// <summary>Anywhere within <see cref="Particles.Area"/>.</summary>
    Box,
}

/// <summary>
/// Throws many small copies of a sprite. It plays when its node is switched on and vanishes when that is switched off.
/// Lengths are those of the node: units in the world, pixels in an interface. What flies stays where it is when the node moves.
/// </summary>
public sealed class Particles : Visual
{
    struct Particle
    {
        public Vector2 Place, Speed;
        public float Age, Life, Diameter, Angle, Spin;
    }

    static readonly List<Particles> Alive = [];

    Particle[] _particles = [];
    int _count;
    float _time, _due;
    bool _emits, _first;
    Color? _endColor;

    public Sprite? Sprite { get; set; }

    /// <summary>So many at once when it starts, and again in each round of a loop.</summary>
    public int Burst { get; set; }

    /// <summary>So many a second.</summary>
    public float Rate { get; set; }

    /// <summary>Goes on until it is stopped; what has a rate does so by itself.</summary>
    public bool? Loop { get; set; }

    /// <summary>How long a round lasts.</summary>
    public float Duration { get; set; } = 1;

    /// <summary>Where they are born. Untold, a burst comes from the node and a steady glitter from all over its rectangle.</summary>
    public EmitterShape? Shape { get; set; }
    public float Radius { get; set; }

    /// <summary>Of the box; none: the node's own rectangle.</summary>
    public Vector2? Area { get; set; }

    /// <summary>Middle of the directions in which they fly, in degrees, and how far these spread.</summary>
    public float Direction { get; set; } = 90;
    public float Arc { get; set; } = 360;

    /// <summary>How long one lives.</summary>
    public Spread Life { get; set; } = 1;
    public Spread Speed { get; set; } = 1;
    public Spread Diameter { get; set; } = .2f;

    /// <summary>Degrees a second; above 0 they also start at any angle.</summary>
    public Spread Spin { get; set; }

    /// <summary>Downwards, in lengths a second, each second.</summary>
    public float Gravity { get; set; }

    /// <summary>The part of the speed that is lost in a second.</summary>
    public float Drag { get; set; }

    /// <summary>Size at the end of a life, as a part of that at the start.</summary>
    public float EndSize { get; set; } = 1;

    public Color StartColor { get => Color; set => Color = value; }

    /// <summary>Without one they fade away in their own colour.</summary>
    public Color EndColor { get => _endColor ?? Color.WithAlpha(0); set => _endColor = value; }

    /// <summary>Until the last one is gone.</summary>
    public bool IsPlaying => _emits || _count > 0;

    internal int Count => _count;

    /// <summary>Starts anew; what flies already flies on.</summary>
    public void Play()
    {
        if (!IsShown) return;
        (_time, _due, _emits, _first) = (0, 0, true, true);
        if (!Alive.Contains(this)) Alive.Add(this);
    }

    /// <summary>No new ones; those that live run out.</summary>
    public void Stop() => _emits = false;

    protected internal override void OnShow()
    {
        base.OnShow();
        Play();
    }

    protected internal override void OnHide()
    {
        (_count, _emits) = (0, false);
        Alive.Remove(this);
    }

    internal static void StepAll(float seconds)
    {
        for (var i = Alive.Count - 1; i >= 0; i--)
            if (Alive[i] is var emitter && !emitter.Step(seconds)) Alive.RemoveAt(i);
    }

    internal static void Reset() => Alive.Clear();

    bool Step(float seconds)
    {
        // The first ones are born in the frame that starts them, where the node is by now.
        if (!_first) Move(seconds);
        if (_emits) Emit(_first ? 0 : seconds);
        _first = false;
        return IsPlaying;
    }

    void Move(float seconds)
    {
        var scale = Scale;
        var slower = MathF.Max(0, 1 - Drag * seconds);
        for (var i = 0; i < _count; i++)
        {
            ref var particle = ref _particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
            {
                // Order matters little among sparks; moving the last one here keeps the rest in place.
                _particles[i--] = _particles[--_count];
                continue;
            }
            particle.Speed.Y -= Gravity * scale * seconds;
            particle.Speed *= slower;
            particle.Place += particle.Speed * seconds;
            particle.Angle += particle.Spin * seconds;
        }
    }

    void Emit(float seconds)
    {
        var loops = Loop ?? Rate > 0;
        var before = _time;
        _time += seconds;
        if (_first) Add(Burst);
        else if (loops && Burst > 0 && (int)(_time / Duration) > (int)(before / Duration)) Add(Burst);
        _due += Rate * (_first ? 0 : seconds);
        Add((int)_due);
        _due -= (int)_due;
        if (!loops && (Rate <= 0 || _time >= Duration)) _emits = false;
    }

    void Add(int count)
    {
        if (count <= 0) return;
        if (_particles.Length < _count + count) Array.Resize(ref _particles, Math.Max(16, Math.Max(_particles.Length * 2, _count + count)));
        var dice = Dice.Engine;
        var shape = Shape ?? (Burst == 0 && Node.Box is not null ? EmitterShape.Box : EmitterShape.Point);
        var (min, max) = Area is { } area ? (-area / 2, area / 2) : Node.Box?.Rect ?? default;
        ref readonly var world = ref Place.Settled;
        var turned = new Matrix3x2(world.M11, world.M12, world.M21, world.M22, world.M41, world.M42);
        var scale = Scale;
        for (var i = 0; i < count; i++)
        {
            var angle = float.DegreesToRadians(Direction + (dice.Next() - .5f) * Arc);
            var way = new Vector2(MathF.Cos(angle), MathF.Sin(angle));
            var from = shape switch
            {
                // The root spreads them evenly over the area.
                EmitterShape.Circle => way * Radius * MathF.Sqrt(dice.Next()),
                EmitterShape.Ring => way * Radius,
                EmitterShape.Box => min + new Vector2(dice.Next(), dice.Next()) * (max - min),
                _ => default,
            };
            var spin = Spin.Draw(dice);
            _particles[_count++] = new Particle
            {
                Place = Vector2.Transform(from, turned),
                Speed = Vector2.TransformNormal(way, turned) * Speed.Draw(dice),
                Life = MathF.Max(.01f, Life.Draw(dice)),
                Diameter = Diameter.Draw(dice) * scale,
                Spin = dice.Next() < .5f ? spin : -spin,
                Angle = spin != 0 ? dice.Next() * 360 : 0,
            };
        }
    }

    float Scale
    {
        get
        {
            ref readonly var world = ref Place.Settled;
            return MathF.Sqrt(MathF.Abs(world.M11 * world.M22 - world.M12 * world.M21));
        }
    }

    internal override void Paint(Painter painter)
    {
        if (_count == 0 || Sprite is not { } sprite) return;
        var largest = 0f;
        for (var i = 0; i < _count; i++) largest = MathF.Max(largest, _particles[i].Diameter);
        var (start, end) = (StartColor, EndColor);
        var swarm = painter.Begin(sprite.Whole, largest, _count);
        for (var i = 0; i < _count; i++)
        {
            ref readonly var particle = ref _particles[i];
            var part = particle.Age / particle.Life;
            var size = 1 + (EndSize - 1) * part;
            // Glitter comes up softly, a burst is there at once.
            if (Burst == 0) size *= MathF.Min(1, part * 5);
            swarm.Set(i, particle.Place, particle.Diameter * size, particle.Angle, Color.Lerp(start, end, part));
        }
        painter.End(swarm);
    }
}
