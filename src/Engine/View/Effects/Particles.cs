namespace Engine;

public enum EmitterShape
{
    Point,

    /// <summary>Anywhere within <see cref="Particles.Radius"/>, flying outwards.</summary>
    Circle,

    /// <summary>On the edge of a circle with <see cref="Particles.Radius"/>, flying outwards.</summary>
    Ring,

    /// <summary>Anywhere within <see cref="Particles.Area"/>.</summary>
    Box,
}

/// <summary>
/// Emits many small copies of a sprite. It starts when its node becomes active, and all particles vanish when the node becomes
/// inactive. Lengths are in the node's units: world units, or pixels in an interface. Particles don't follow the node when it moves.
/// </summary>
public sealed class Particles : Visual
{
    struct Particle
    {
        public Vector2 Position, Speed;
        public float Age, Life, Diameter, Angle, Spin;
    }

    static readonly List<Particles> Alive = [];

    Particle[] _particles = [];
    int _count;
    float _time, _unemitted;
    bool _isEmitting, _isFirstStep;
    Color? _endColor;

    public Sprite? Sprite { get; set; }

    /// <summary>The number of particles emitted at once at the start, and again in each round of a loop.</summary>
    public int Burst { get; set; }

    /// <summary>The number of particles emitted per second.</summary>
    public float Rate { get; set; }

    /// <summary>Whether to emit until stopped. If null, this is so if there is a <see cref="Rate"/>.</summary>
    public bool? Loop { get; set; }

    /// <summary>The length of a round in seconds.</summary>
    public float Duration { get; set; } = 1;

    /// <summary>
    /// Where particles start. If null: anywhere in the node's rectangle if it
    /// has one and there is no <see cref="Burst"/>, otherwise at the node.
    /// </summary>
    public EmitterShape? Shape { get; set; }
    public float Radius { get; set; }

    /// <summary>The size of the box. If null, the node's own rectangle is used.</summary>
    public Vector2? Area { get; set; }

    /// <summary>The average direction in which particles fly, in degrees. <see cref="Arc"/> is the angle over which they are spread.</summary>
    public float Direction { get; set; } = 90;
    public float Arc { get; set; } = 360;

    /// <summary>The lifetime of a particle in seconds.</summary>
    public Spread Life { get; set; } = 1;
    public Spread Speed { get; set; } = 1;
    public Spread Diameter { get; set; } = .2f;

    /// <summary>Rotation in degrees per second, in either direction. Unless it is 0, particles start at a random angle.</summary>
    public Spread Spin { get; set; }

    /// <summary>Downward acceleration, in units per second squared.</summary>
    public float Gravity { get; set; }

    /// <summary>The rate at which particles slow down, as a fraction of their current speed per second.</summary>
    public float Drag { get; set; }

    /// <summary>The size at the end of a particle's life, as a fraction of that at the start.</summary>
    public float EndSize { get; set; } = 1;

    public Color StartColor { get => Color; set => Color = value; }

    /// <summary>The colour at the end of a particle's life. By default, it fades out in the <see cref="StartColor"/>.</summary>
    public Color EndColor { get => _endColor ?? Color.WithAlpha(0); set => _endColor = value; }

    /// <summary>Whether there are still particles, or more to come.</summary>
    public bool IsPlaying => _isEmitting || _count > 0;

    internal int Count => _count;

    /// <summary>Starts from the beginning. Existing particles fly on.</summary>
    public void Play()
    {
        if (!IsShown) return;
        _time = _unemitted = 0;
        _isEmitting = _isFirstStep = true;
        if (!Alive.Contains(this)) Alive.Add(this);
    }

    /// <summary>Stops emitting. Existing particles live on to their end.</summary>
    public void Stop() => _isEmitting = false;

    protected internal override void OnShow()
    {
        base.OnShow();
        Play();
    }

    protected internal override void OnHide()
    {
        _count = 0;
        _isEmitting = false;
        Alive.Remove(this);
    }

    internal static void StepAll(float seconds)
    {
        for (var i = Alive.Count - 1; i >= 0; i--)
            if (!Alive[i].Step(seconds)) Alive.RemoveAt(i);
    }

    internal static void Reset() => Alive.Clear();

    bool Step(float seconds)
    {
        // The first step only emits, without moving time on: the first particles start where the node is now, not where it was in Play().
        if (!_isFirstStep) Move(seconds);
        if (_isEmitting) Emit(_isFirstStep ? 0 : seconds);
        _isFirstStep = false;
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
                // Replace it with the last one, as the order of particles hardly matters.
                _particles[i--] = _particles[--_count];
                continue;
            }
            particle.Speed.Y -= Gravity * scale * seconds;
            particle.Speed *= slower;
            particle.Position += particle.Speed * seconds;
            particle.Angle += particle.Spin * seconds;
        }
    }

    void Emit(float seconds)
    {
        var loops = Loop ?? Rate > 0;
        var before = _time;
        _time += seconds;
        if (_isFirstStep) Add(Burst);
        else if (loops && Burst > 0 && (int)(_time / Duration) > (int)(before / Duration)) Add(Burst);
        _unemitted += Rate * (_isFirstStep ? 0 : seconds);
        Add((int)_unemitted);
        _unemitted -= (int)_unemitted;
        if (!loops && (Rate <= 0 || _time >= Duration)) _isEmitting = false;
    }

    void Add(int count)
    {
        if (count <= 0) return;
        if (_particles.Length < _count + count) Array.Resize(ref _particles, Math.Max(16, Math.Max(_particles.Length * 2, _count + count)));
        var dice = Dice.Effects;
        var fillsBox = Burst == 0 && Node.Box is not null;
        var shape = Shape ?? (fillsBox ? EmitterShape.Box : EmitterShape.Point);
        var (min, max) = Area is { } area ? (-area / 2, area / 2) : Node.Box?.Rect ?? default;
        ref readonly var world = ref Place.RawWorld;
        var matrix = new Matrix3x2(world.M11, world.M12, world.M21, world.M22, world.M41, world.M42);
        var scale = Scale;
        for (var i = 0; i < count; i++)
        {
            var angle = float.DegreesToRadians(Direction + (dice.Next() - .5f) * Arc);
            var direction = new Vector2(MathF.Cos(angle), MathF.Sin(angle));
            var from = shape switch
            {
                // The square root spreads them evenly over the area.
                EmitterShape.Circle => direction * Radius * MathF.Sqrt(dice.Next()),
                EmitterShape.Ring => direction * Radius,
                EmitterShape.Box => min + new Vector2(dice.Next(), dice.Next()) * (max - min),
                _ => default,
            };
            var spin = Spin.Roll(dice);
            _particles[_count++] = new Particle
            {
                Position = Vector2.Transform(from, matrix),
                Speed = Vector2.TransformNormal(direction, matrix) * Speed.Roll(dice),
                Life = MathF.Max(.01f, Life.Roll(dice)),
                Diameter = Diameter.Roll(dice) * scale,
                Spin = dice.Next() < .5f ? spin : -spin,
                Angle = spin != 0 ? dice.Next() * 360 : 0,
            };
        }
    }

    float Scale
    {
        get
        {
            ref readonly var world = ref Place.RawWorld;
            return MathF.Sqrt(MathF.Abs(world.M11 * world.M22 - world.M12 * world.M21));
        }
    }

    internal override void Paint(Painter painter)
    {
        if (_count == 0 || Sprite is not { } sprite) return;
        var largest = 0f;
        for (var i = 0; i < _count; i++) largest = MathF.Max(largest, _particles[i].Diameter);
        var start = StartColor;
        var end = EndColor;
        var batch = painter.BeginBatch(sprite.FullSizeDrawing, largest, _count);
        for (var i = 0; i < _count; i++)
        {
            ref readonly var particle = ref _particles[i];
            var part = particle.Age / particle.Life;
            var size = 1 + (EndSize - 1) * part;
            // Particles of a burst have their full size at once, others grow at first.
            if (Burst == 0) size *= MathF.Min(1, part * 5);
            batch.Set(i, particle.Position, particle.Diameter * size, particle.Angle, Color.Lerp(start, end, part));
        }
        painter.EndBatch(batch);
    }
}
