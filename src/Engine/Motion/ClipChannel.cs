namespace Engine;

/// <summary>A property of a node that clips can animate.</summary>
abstract class ClipChannel
{
    /// <summary>Whether values are interpolated between keyframes. If not, they change at each keyframe.</summary>
    public virtual bool Interpolates => true;

    /// <summary>The type that keyframe values are parsed as.</summary>
    public abstract Type Type { get; }

    /// <summary>Returns the object to pass to <see cref="Apply"/> and <see cref="Read"/>. Each <see cref="ClipPlayer"/> keeps it.</summary>
    public virtual object? Target(Node node) => node;
    public abstract void Apply(object target, in Vector4 value, object? discreteValue);
    public abstract (Vector4 Value, object? DiscreteValue) Read(object target);

    /// <summary>
    /// Returns null for an unknown name. Positions and rotations are added to the node's own; all other channels overwrite its values.
    /// </summary>
    public static ClipChannel? Of(string name) => name switch
    {
        "x" => new PlaceChannel(typeof(float), static (p, v) => p.Offset = p.Offset with { X = v.X }, static p => new(p.Offset.X, 0, 0, 0)),
        "y" => new PlaceChannel(typeof(float), static (p, v) => p.Offset = p.Offset with { Y = v.X }, static p => new(p.Offset.Y, 0, 0, 0)),
        "z" => new PlaceChannel(typeof(float), static (p, v) => p.Offset = p.Offset with { Z = v.X }, static p => new(p.Offset.Z, 0, 0, 0)),
        "rot" => new PlaceChannel(typeof(Angles), static (p, v) => p.OffsetAngles = v.AsVector3(), static p => new(p.OffsetAngles, 0)),
        "scale" => new PlaceChannel(typeof(Scaling), static (p, v) => p.LocalScale = v.AsVector3(), static p => new(p.LocalScale, 0)),
        "active" => new ActiveChannel(),
        "alpha" => new AlphaChannel(),
        _ => null,
    };

    sealed class PlaceChannel(Type type, Action<Place, Vector4> set, Func<Place, Vector4> get) : ClipChannel
    {
        public override Type Type => type;
        public override object Target(Node node) => node.Place;
        public override void Apply(object target, in Vector4 value, object? discreteValue) => set((Place)target, value);
        public override (Vector4, object?) Read(object target) => (get((Place)target), null);
    }

    sealed class AlphaChannel : ClipChannel
    {
        public override Type Type => typeof(float);
        public override object Target(Node node) => node.Get<CanvasGroup>() ?? node.Add<CanvasGroup>();
        public override void Apply(object target, in Vector4 value, object? discreteValue) => ((CanvasGroup)target).Alpha = value.X;
        public override (Vector4, object?) Read(object target) => (new(((CanvasGroup)target).Alpha, 0, 0, 0), null);
    }

    sealed class ActiveChannel : ClipChannel
    {
        public override bool Interpolates => false;
        public override Type Type => typeof(bool);
        public override void Apply(object target, in Vector4 value, object? discreteValue) => ((Node)target).Active = discreteValue is true;
        public override (Vector4, object?) Read(object target) => (default, ((Node)target).Active);
    }
}

/// <summary>A rotation in degrees. A single number rotates about the z axis.</summary>
readonly record struct Angles(Vector3 Degrees);

/// <summary>Scale factors. A single number scales all axes; with two, the factor for z is 1.</summary>
readonly record struct Scaling(Vector3 Factor);

/// <summary>The size of a rectangle.</summary>
sealed class SizeChannel : ClipChannel
{
    public override Type Type => typeof(Vector2);
    public override object Target(Node node) => node.MakeBox();
    public override void Apply(object target, in Vector4 value, object? discreteValue) => ((Box)target).Size = new(value.X, value.Y);
    public override (Vector4, object?) Read(object target) => (new(((Box)target).Size, 0, 0), null);
}

/// <summary>Any member of a component.</summary>
sealed class MemberChannel(ComponentType component, Member member) : ClipChannel
{
    readonly Writer? _writer = Writer.Of(member);

    public override bool Interpolates => Interpolable.Supports(member.Type);
    public override Type Type => member.Type;

    public override object? Target(Node node)
    {
        foreach (var part in node.Components)
            if (component.Type.IsInstanceOfType(part)) return part;
        return null;
    }

    public override void Apply(object target, in Vector4 value, object? discreteValue)
    {
        if (Interpolates && _writer is not null) _writer.Write(target, value);
        else member.Set(target, Interpolates ? Boxed(value) : discreteValue);
    }

    public override (Vector4, object?) Read(object target)
    {
        var value = member.Get(target);
        return Interpolates ? (Interpolable.Pack(value), null) : (default, value);
    }

    object Boxed(in Vector4 value)
    {
        if (member.Type == typeof(float)) return value.X;
        var unpack = typeof(Interpolable).GetMethod(nameof(Interpolable.Unpack))!.MakeGenericMethod(member.Type);
        return unpack.Invoke(null, [value])!;
    }

    /// <summary>Sets a property without allocating. Fields have no setter to call, so they are set by reflection.</summary>
    abstract class Writer
    {
        public abstract void Write(object target, in Vector4 value);

        public static Writer? Of(Member member)
        {
            if (!Interpolable.Supports(member.Type) || member.Owner is not { } owner) return null;
            return (Writer)Activator.CreateInstance(typeof(PropertyWriter<,>).MakeGenericType(owner, member.Type), member)!;
        }
    }

    sealed class PropertyWriter<TComponent, TValue>(Member member) : Writer
    {
        readonly Action<TComponent, TValue> _set = (Action<TComponent, TValue>)member.Setter(typeof(Action<TComponent, TValue>))!;

        public override void Write(object target, in Vector4 value) => _set((TComponent)target, Interpolable.Unpack<TValue>(value));
    }
}
