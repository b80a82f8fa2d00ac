using nkast.Aether.Physics2D.Collision.Shapes;
using nkast.Aether.Physics2D.Dynamics;

namespace Engine;

/// <summary>A shape that collides with others. Without a <see cref="RigidBody"/> here or above, it is static.</summary>
public abstract class Collider : Component
{
    readonly Subject<Collider> _touched = new(), _entered = new(), _left = new();
    RigidBody _body = null!;
    Fixture? _fixture;
    bool _isTrigger;

    /// <summary>Whether it only detects others, but lets them pass through.</summary>
    public bool IsTrigger
    {
        get => _isTrigger;
        set
        {
            if (_isTrigger == value) return;
            _isTrigger = value;
            Rebuild();
        }
    }

    public string Tag { get; set; } = "";
    public RigidBody Body => _body;

    /// <summary>Emits the other collider when two solid ones have begun to touch.</summary>
    public Observable<Collider> Touched => _touched;

    /// <summary>Emits the other collider when both have begun to overlap and at least one is a trigger.</summary>
    public Observable<Collider> Entered => _entered;

    /// <summary>Emits the other collider when both no longer touch or overlap.</summary>
    public Observable<Collider> Left => _left;

    internal bool IsInWorld => _fixture is not null;

    /// <summary>Creates the shape at an offset from the body, in world units.</summary>
    private protected abstract Shape ShapeAt(Vector2 offset, float scale);

    protected internal override void OnShow()
    {
        _body = Node.Above<RigidBody>() ?? Node.Add<RigidBody>();
        Build();
    }

    protected internal override void OnHide() => Unbuild();

    /// <summary>Recreates the shape, so that contacts with others nearby are reported again.</summary>
    internal void Rebuild()
    {
        if (!IsInWorld) return;
        Unbuild();
        Build();
    }

    internal void ReportContact(Collider other, bool begins)
    {
        if (!begins) _left.OnNext(other);
        else if (IsTrigger || other.IsTrigger) _entered.OnNext(other);
        else _touched.OnNext(other);
    }

    void Build()
    {
        var offset = Place.Position - _body.Place.Position;
        _fixture = _body.Body.CreateFixture(ShapeAt(new(offset.X, offset.Y), Place.WorldScale.X));
        _fixture.IsSensor = _isTrigger;
        _fixture.Friction = .4f;
        _fixture.Restitution = .1f;
        _fixture.Tag = this;
        _body.ApplyMass();
    }

    void Unbuild()
    {
        // If the body has been removed from the world, its shapes have gone with it.
        if (_fixture?.Body is { World: not null } body) body.Remove(_fixture);
        _fixture = null;
    }
}
