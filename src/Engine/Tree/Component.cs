namespace Engine;

/// <summary>
/// A part of a node that shows or does something. Its hooks run on the main thread; if one throws, the exception is logged and the frame goes on.
/// </summary>
public abstract class Component
{
    bool _enabled = true;

    public Node Node { get; internal set; } = null!;
    public Place Place => Node.Place;
    public Box Box => Node.Box ?? Node.MakeBox();
    public string Name => Node.Name;

    /// <summary>A disabled component gets no updates and shows nothing; its node stays as it is.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value) return;
            _enabled = value;
            if (Node is not null) ComponentHooks.UpdateShown(this);
        }
    }

    internal bool IsCreated, IsShown, IsStarted, IsWaitingToStart, IsGone;

    /// <summary>Called once, when the component's fields are set. An object from a template is complete by then. Also called on inactive nodes.</summary>
    protected internal virtual void OnCreate() { }

    /// <summary>Called each time the component becomes active, that is, enabled on an active node.</summary>
    protected internal virtual void OnShow() { }

    /// <summary>Called once, before the first update.</summary>
    protected internal virtual void OnStart() { }
    protected internal virtual void OnUpdate() { }
    protected internal virtual void OnLateUpdate() { }
    protected internal virtual void OnHide() { }
    protected internal virtual void OnDestroy() { }

    public void Remove()
    {
        if (!IsGone) Node.RemoveComponent(this);
    }

    public T? Get<T>() where T : class => Node.Get<T>();

    public override string ToString() => $"{GetType().Name} on {Node?.Path}";
}
