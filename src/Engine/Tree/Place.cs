namespace Engine;

/// <summary>
/// The position, rotation and scale of a node. The y axis points up; angles are in degrees, anticlockwise. World values reflect any change
/// to a parent at once. The offset of an animation clip comes on top of the node's own position: world values include it, local ones don't.
/// </summary>
public sealed class Place
{
    static uint _lastStamp;

    /// <summary>Counts the changes to all places, and to what they can depend on.</summary>
    static long _changes = 1;

    readonly Node _node;
    Vector3 _position, _angles, _scale = Vector3.One, _offset, _displacement, _offsetAngles;
    Quaternion _rotation = Quaternion.Identity;
    Matrix4x4 _world = Matrix4x4.Identity;
    bool _isInvalid = true;
    uint _stamp, _parentStamp;

    /// <summary>The value of <see cref="_changes"/> at the last <see cref="Refresh"/>.</summary>
    long _seenChanges;

    internal Place(Node node) => _node = node;

    public Node Node => _node;

    public Vector3 LocalPosition
    {
        get
        {
            if (_node.Box is not null) PendingLayouts.Update();
            return _position;
        }
        set
        {
            _node.Box?.FollowPosition(value);
            SetPosition(value);
        }
    }

    /// <summary>The rotation about x, y and z in degrees. When read, each is between 0 and 360.</summary>
    public Vector3 LocalAngles
    {
        get => NormalizeAngles(_angles);
        set
        {
            if (_angles == value) return;
            _angles = value;
            _rotation = RotationOf(value);
            Invalidate();
        }
    }

    public Quaternion LocalRotation
    {
        get => _rotation;
        set
        {
            _rotation = value;
            _angles = AnglesOf(value);
            Invalidate();
        }
    }

    public Vector3 LocalScale { get => _scale; set => Set(ref _scale, value); }

    public Vector3 Position
    {
        get => World.Translation;
        set => LocalPosition = (Parent is { } parent ? parent.ToLocal(value) : value) - _offset - _displacement;
    }

    public Vector3 Angles
    {
        get => NormalizeAngles(AnglesOf(Rotation));
        set => Rotation = RotationOf(value);
    }

    public Quaternion Rotation
    {
        get => Parent is { } parent ? parent.Rotation * LocalTurn : LocalTurn;
        set => LocalRotation = Parent is { } parent ? Quaternion.Inverse(parent.Rotation) * value : value;
    }

    public Vector3 WorldScale => Parent is { } parent ? parent.WorldScale * _scale : _scale;

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, World);

    public Vector3 ToLocal(Vector3 world) =>
        Matrix4x4.Invert(World, out var back) ? Vector3.Transform(world, back) : Vector3.Zero;

    /// <summary>The matrix from local to world coordinates. Setting it sets the position, rotation and scale that come closest.</summary>
    public Matrix4x4 World
    {
        get
        {
            PendingLayouts.Update();
            Refresh();
            return _world;
        }
        internal set
        {
            var local = value;
            if (Parent is { } parent && Matrix4x4.Invert(parent.World, out var back)) local = value * back;
            if (!Matrix4x4.Decompose(local, out var scale, out var rotation, out var position)) return;
            LocalScale = scale;
            LocalRotation = rotation;
            LocalPosition = position - _offset - _displacement;
        }
    }

    /// <summary>The movement that an animation clip adds to the position.</summary>
    internal Vector3 Offset { get => _offset; set => Set(ref _offset, value); }

    /// <summary>The rotation that an animation clip adds, in degrees.</summary>
    internal Vector3 OffsetAngles { get => _offsetAngles; set => Set(ref _offsetAngles, value); }

    /// <summary>
    /// Changes one of the temporary displacements, such as a shake, from one value to the next. They
    /// add up, on top of everything else, and leave nothing behind once each has returned to zero.
    /// </summary>
    internal void Displace(Vector3 before, Vector3 after)
    {
        _displacement += after - before;
        // Remove the rounding errors that are left when the last displacement has ended.
        if (_displacement.LengthSquared() < 1e-8f) _displacement = Vector3.Zero;
        Invalidate();
    }

    Place? Parent => _node.Parent?.Place;
    Quaternion LocalTurn => _offsetAngles == Vector3.Zero ? _rotation : _rotation * RotationOf(_offsetAngles);

    internal Vector3 RawPosition => _position;

    internal void Invalidate()
    {
        _isInvalid = true;
        NoteChange();
    }

    /// <summary>Reports a change that places can depend on, such as the size of a camera, which a canvas follows.</summary>
    internal static void NoteChange() => _changes++;

    /// <summary>Sets the position without updating the box. For the box itself, and for nodes that have none yet.</summary>
    internal void SetPosition(Vector3 value) => Set(ref _position, value);

    /// <summary>The world matrix, without updating the layouts first. For drawing, when they are up to date anyway.</summary>
    internal ref readonly Matrix4x4 RawWorld
    {
        get
        {
            Refresh();
            return ref _world;
        }
    }

    /// <summary>Updates the world matrix, and returns a number that changes whenever the matrix does.</summary>
    internal uint Refresh()
    {
        // Usually nothing has moved since the last call.
        if (_seenChanges == _changes) return _stamp;
        _node.Canvas?.FollowCamera();
        var parent = Parent;
        var parentStamp = parent?.Refresh() ?? 0;
        _seenChanges = _changes;
        if (!_isInvalid && parentStamp == _parentStamp) return _stamp;
        var turn = LocalTurn;
        var local = Matrix4x4.CreateScale(_scale);
        if (turn != Quaternion.Identity) local *= Matrix4x4.CreateFromQuaternion(turn);
        local.Translation = _position + _offset + _displacement;
        _world = parent is null ? local : local * parent._world;
        _isInvalid = false;
        _parentStamp = parentStamp;
        _stamp = ++_lastStamp;
        return _stamp;
    }

    void Set(ref Vector3 member, Vector3 value)
    {
        if (member == value) return;
        member = value;
        Invalidate();
    }

    /// <summary>Brings each angle into the range from 0 to 360.</summary>
    static Vector3 NormalizeAngles(Vector3 degrees) => new(NormalizeAngles(degrees.X), NormalizeAngles(degrees.Y), NormalizeAngles(degrees.Z));

    static float NormalizeAngles(float degrees)
    {
        var remainder = degrees % 360;
        return remainder < 0 ? remainder + 360 : remainder;
    }

    internal static Quaternion RotationOf(Vector3 degrees) => degrees == Vector3.Zero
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
