using nkast.Aether.Physics2D.Dynamics;
using Flat = nkast.Aether.Physics2D.Common.Vector2;

namespace Engine;

public enum BodyKind { Static, Dynamic }

/// <summary>
/// A body for collisions, static by default. If it is dynamic, gravity, impulses and collisions move its node.
/// All <see cref="Collider"/>s on the node and below it form its shape.
/// </summary>
public sealed class RigidBody : Component
{
    Vector3 _shownPosition;
    (Flat Position, float Angle) _previousStep, _latestStep;
    Body? _body;
    BodyKind _kind;
    float _mass = 1;

    /// <summary>Created again each time the node becomes active, because a body that has been removed from the world can't get new shapes.</summary>
    internal Body Body => _body ??= new() { BodyType = TypeOf(_kind) };

    /// <summary>Static: stays where code puts it, and others bounce off it.</summary>
    public BodyKind Kind
    {
        get => _kind;
        set
        {
            if (_kind == value) return;
            _kind = value;
            Body.BodyType = TypeOf(value);
            ApplyMass();
        }
    }

    public float Mass
    {
        get => _mass;
        set
        {
            _mass = value;
            ApplyMass();
        }
    }

    public void Push(Vector2 impulse) => Body.ApplyLinearImpulse(new Flat(impulse.X, impulse.Y));

    protected internal override void OnShow()
    {
        Physics.Add(this);
        SyncBodyToNode();
    }

    protected internal override void OnHide()
    {
        Physics.Remove(this);
        _body = null;
    }

    static BodyType TypeOf(BodyKind kind) => kind == BodyKind.Dynamic ? BodyType.Dynamic : BodyType.Static;

    /// <summary>If code has moved the node since the last frame, the simulation continues from there.</summary>
    internal void BeforeStep()
    {
        if (Place.Position != _shownPosition) SyncBodyToNode();
    }

    internal void AfterStep()
    {
        _previousStep = _latestStep;
        _latestStep = (Body.Position, Body.Rotation);
    }

    /// <param name="part">How far the shown position lies between the last step but one (0) and the last (1).</param>
    internal void Show(float part)
    {
        if (Kind == BodyKind.Static || Place.Position != _shownPosition) return;
        var at = _previousStep.Position + (_latestStep.Position - _previousStep.Position) * part;
        Place.Position = new(at.X, at.Y, _shownPosition.Z);
        Place.Angles = new(0, 0, float.RadiansToDegrees(_previousStep.Angle + (_latestStep.Angle - _previousStep.Angle) * part));
        _shownPosition = Place.Position;
    }

    internal void ApplyMass()
    {
        if (Kind == BodyKind.Dynamic && Body.FixtureList.Count > 0) Body.Mass = _mass;
    }

    void SyncBodyToNode()
    {
        _shownPosition = Place.Position;
        Body.SetTransform(new Flat(_shownPosition.X, _shownPosition.Y), float.DegreesToRadians(Place.Angles.Z));
        _previousStep = _latestStep = (Body.Position, Body.Rotation);
    }
}
