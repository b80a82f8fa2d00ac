namespace Engine;

/// <summary>
/// Where a node is, how it is turned and how large: three numbers each, y up, degrees anticlockwise.
/// World values are right at once after any change above. A clip's offset lies on top of the node's own place:
/// local values leave it out, world values hold it.
/// </summary>
public sealed class Place
{
    static uint _stamps;

    /// <summary>Of all places, and of what cameras see.</summary>
    static long _changes = 1;

    readonly Node _node;
    Vector3 _position, _angles, _scale = Vector3.One, _offset, _pushed, _turn;
    Quaternion _rotation = Quaternion.Identity;
    Matrix4x4 _world = Matrix4x4.Identity;
    bool _changed = true;
    uint _stamp, _parentStamp;

    /// <summary>How many changes there had been when this was looked at last.</summary>
    long _seen;

    internal Place(Node node) => _node = node;

    public Node Node => _node;

    public Vector3 LocalPosition
    {
        get
        {
            if (_node.Box is not null) Layouts.Settle();
            return _position;
        }
        set
        {
            _node.Box?.TakePosition(value);
            SetPosition(value);
        }
    }

    /// <summary>Degrees about x, y and z, read as 0 to 360.</summary>
    public Vector3 LocalAngles
    {
        get => Whole(_angles);
        set
        {
            if (_angles == value) return;
            _angles = value;
            _rotation = Turned(value);
            Touch();
        }
    }

    public Quaternion LocalRotation
    {
        get => _rotation;
        set
        {
            _rotation = value;
            _angles = AnglesOf(value);
            Touch();
        }
    }

    public Vector3 LocalScale { get => _scale; set => Set(ref _scale, value); }

    public Vector3 Position
    {
        get => World.Translation;
        set => LocalPosition = (Parent is { } parent ? parent.ToLocal(value) : value) - _offset - _pushed;
    }

    public Vector3 Angles
    {
        get => Whole(AnglesOf(Rotation));
        set => Rotation = Turned(value);
    }

    public Quaternion Rotation
    {
        get => Parent is { } parent ? parent.Rotation * Turn : Turn;
        set => LocalRotation = Parent is { } parent ? Quaternion.Inverse(parent.Rotation) * value : value;
    }

    public Vector3 WorldScale => Parent is { } parent ? parent.WorldScale * _scale : _scale;

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, World);

    public Vector3 ToLocal(Vector3 world) =>
        Matrix4x4.Invert(World, out var back) ? Vector3.Transform(world, back) : Vector3.Zero;

    /// <summary>From local to world. Set, it gives position, angles and scale that come closest.</summary>
    public Matrix4x4 World
    {
        get
        {
            Layouts.Settle();
            Refresh();
            return _world;
        }
        internal set
        {
            var local = value;
            if (Parent is { } parent && Matrix4x4.Invert(parent.World, out var back)) local = value * back;
            if (!Matrix4x4.Decompose(local, out var scale, out var rotation, out var position)) return;
            (LocalScale, LocalRotation, LocalPosition) = (scale, rotation, position - _offset - _pushed);
        }
    }

    /// <summary>A clip's own movement.</summary>
    internal Vector3 Offset { get => _offset; set => Set(ref _offset, value); }

    /// <summary>A clip's own turn, in degrees.</summary>
    internal Vector3 OffsetAngles { get => _turn; set => Set(ref _turn, value); }

    /// <summary>One of the pushes that lie on top of everything else changes; they add up and leave nothing behind.</summary>
    internal void Push(Vector3 before, Vector3 after)
    {
        _pushed += after - before;
        // What rounding leaves when the last one has ended.
        if (_pushed.LengthSquared() < 1e-8f) _pushed = Vector3.Zero;
        Touch();
    }

    Place? Parent => _node.Parent?.Place;
    Quaternion Turn => _turn == Vector3.Zero ? _rotation : _rotation * Turned(_turn);

    internal Vector3 RawPosition => _position;

    internal void Touch()
    {
        _changed = true;
        NoteChange();
    }

    /// <summary>Something has changed that places may follow.</summary>
    internal static void NoteChange() => _changes++;

    /// <summary>The place as the box has worked it out; does not go back to the box.</summary>
    internal void SetPosition(Vector3 value) => Set(ref _position, value);

    /// <summary>The world matrix when the frame's layouts are settled, as the drawing walk needs it.</summary>
    internal ref readonly Matrix4x4 Settled
    {
        get
        {
            Refresh();
            return ref _world;
        }
    }

    /// <summary>Changes whenever the world matrix does.</summary>
    internal uint Refresh()
    {
        // Most are asked often while nothing moves.
        if (_seen == _changes) return _stamp;
        _node.Canvas?.Follow();
        var parent = Parent;
        var parentStamp = parent?.Refresh() ?? 0;
        _seen = _changes;
        if (!_changed && parentStamp == _parentStamp) return _stamp;
        var turn = Turn;
        var local = Matrix4x4.CreateScale(_scale);
        if (turn != Quaternion.Identity) local *= Matrix4x4.CreateFromQuaternion(turn);
        local.Translation = _position + _offset + _pushed;
        _world = parent is null ? local : local * parent._world;
        (_changed, _parentStamp, _stamp) = (false, parentStamp, ++_stamps);
        return _stamp;
    }

    void Set(ref Vector3 member, Vector3 value)
    {
        if (member == value) return;
        member = value;
        Touch();
    }

    /// <summary>From 0 to 360 each.</summary>
    static Vector3 Whole(Vector3 degrees) => new(Whole(degrees.X), Whole(degrees.Y), Whole(degrees.Z));

    static float Whole(float degrees)
    {
        var whole = degrees % 360;
        return whole < 0 ? whole + 360 : whole;
    }

    internal static Quaternion Turned(Vector3 degrees) => degrees == Vector3.Zero
        ? Quaternion.Identity
        : Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(degrees.Y), float.DegreesToRadians(degrees.X), float.DegreesToRadians(degrees.Z));

    static Vector3 AnglesOf(Quaternion q)
    {
        var x = MathF.Asin(Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1, 1));
        var y = MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y));
        var z = MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z));
        return new(float.RadiansToDegrees(x), float.RadiansToDegrees(y), float.RadiansToDegrees(z));
    }
}
