namespace Engine;

/// <summary>
/// An object in a scene, with a name, a position, children and components. Everything below an inactive node is
/// inactive too. A destroyed node counts as gone at once, though its hooks run only at the end of the frame.
/// </summary>
public sealed partial class Node
{
    static readonly List<Node> NoChildren = [];

    List<Node> _children = NoChildren;
    readonly List<Component> _components = [];
    List<IDisposable>? _ownedObjects;
    CancellationTokenSource? _life;
    Scene? _scene;
    bool _active = true, _hasEnded;

    Node(string name)
    {
        Name = name;
        Place = new Place(this);
    }

    public string Name { get; set; }
    public int Layer { get; set; }
    public Node? Parent { get; private set; }
    public Place Place { get; }

    /// <summary>The rectangle of a node in a user interface; null for nodes in the world.</summary>
    public Box? Box { get; private set; }

    internal Canvas? Canvas { get; set; }

    /// <summary>The combined roles of all components.</summary>
    internal DrawRole DrawRole { get; private set; }

    internal List<Node> ChildList => _children;
    internal List<Component> ComponentList => _components;
    internal LayoutNeed LayoutNeed { get; set; }

    public IReadOnlyList<Node> Children => _children;
    public IReadOnlyList<Component> Components => _components;

    /// <summary>The topmost node above this one, or the node itself if it has no parent.</summary>
    public Node Root
    {
        get
        {
            var node = this;
            while (node.Parent is { } parent) node = parent;
            return node;
        }
    }

    public Scene Scene => Root._scene ?? Scenes.NoScene;

    /// <summary>The position among the siblings, from back to front.</summary>
    public int Index
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            if (!siblings.Remove(this)) return;
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            PendingLayouts.Invalidate(Parent);
        }
    }

    /// <summary>Whether the node itself is switched on.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value) return;
            _active = value;
            PendingLayouts.Invalidate(this);
            PendingLayouts.Invalidate(Parent);
            UpdateActive();
        }
    }

    /// <summary>Whether the node and all its parents are switched on, and none of them has been destroyed.</summary>
    public bool IsActive
    {
        get
        {
            for (var node = this; node is not null; node = node.Parent)
                if (!node._active || node.IsGone) return false;
            return true;
        }
    }

    /// <summary>Whether the node or one of its parents has been destroyed. Use <c>IsAlive()</c> where the node can be null.</summary>
    internal bool IsGone { get; private set; }

    /// <summary>Cancelled when the node has been destroyed.</summary>
    public CancellationToken Life
    {
        get
        {
            if (_life is null)
            {
                _life = new CancellationTokenSource();
                if (_hasEnded) _life.Cancel();
            }
            return _life.Token;
        }
    }

    /// <summary>"Scene/Root/Child", for the log.</summary>
    public string Path => Parent is { } parent ? $"{parent.Path}/{Name}" : $"{_scene?.Name}/{Name}";

    List<Node> Siblings => Parent?._children ?? _scene?.Nodes ?? NoChildren;

    /// <summary>An empty node; without a parent it goes to the active scene.</summary>
    public static Node Create(string name, Node? parent = null)
    {
        var node = new Node(name) { Layer = parent?.Layer ?? 0 };
        if (parent is not null) node.AttachTo(parent);
        else node.AttachTo(Scenes.Active);
        return node;
    }

    public Box MakeBox() => Box ??= new Box(this);

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Component component)
    {
        Attach(component);
        ComponentHooks.Create(component);
        ComponentHooks.UpdateShown(component);
        return component;
    }

    /// <summary>Adds a component without calling its hooks: a template first sets its fields and then calls <see cref="Wake"/>.</summary>
    internal void Attach(Component component)
    {
        component.Node = this;
        _components.Add(component);
        DrawRole |= DrawRoles.Of(component);
    }

    /// <summary>
    /// Calls <see cref="Component.OnCreate"/> on everything that was attached here and
    /// below, parents first, then <see cref="Component.OnShow"/> on what is active.
    /// </summary>
    internal void Wake()
    {
        CreateAll();
        UpdateActive();
    }

    void CreateAll()
    {
        for (var i = 0; i < _components.Count; i++) ComponentHooks.Create(_components[i]);
        EachChild(static child => child.CreateAll());
    }

    internal void RemoveComponent(Component component)
    {
        if (!_components.Remove(component)) return;
        DrawRole = DrawRole.None;
        foreach (var left in _components) DrawRole |= DrawRoles.Of(left);
        ComponentHooks.End(component);
    }

    /// <summary>Moves the node to another parent, where it becomes the last child and is drawn in front of the others.</summary>
    public void MoveTo(Node parent)
    {
        for (var above = parent; above is not null; above = above.Parent)
            if (above == this) throw new ArgumentException($"{Name} can't hang below itself");
        Detach();
        AttachTo(parent);
        UpdateActive();
    }

    public void SetLayer(string name) => SetLayer(Layers.Number(name));

    public void SetLayer(int layer)
    {
        Layer = layer;
        foreach (var child in _children) child.SetLayer(layer);
    }

    /// <summary>Takes the node and all below it out of the tree at once; their hooks run at the end of the frame.</summary>
    public void Destroy()
    {
        if (IsGone) return;
        Detach(keepParent: true);
        MarkDestroyed();
        DestroyQueue.Add(this);
    }

    public void Destroy(float afterSeconds)
    {
        if (afterSeconds <= 0) Destroy();
        else Run(async () =>
        {
            await Wait.Seconds(afterSeconds, Life);
            Destroy();
        });
    }

    /// <summary>Runs a task without awaiting it. An exception is logged and reported through <see cref="App.Failed"/>; a cancellation is ignored.</summary>
    public async void Run(Func<Task> work)
    {
        try
        {
            await work();
        }
        catch (OperationCanceledException) { }
        catch (Exception error)
        {
            App.ReportFailure(error, this);
        }
    }

    /// <summary>The node survives when its scene ends.</summary>
    public void KeepAcrossScenes()
    {
        Detach();
        AttachTo(Scenes.KeptScene);
    }

    /// <summary>Disposes an object together with the node, or at once if the node has already ended.</summary>
    internal void Own(IDisposable resource)
    {
        if (_hasEnded) resource.Dispose();
        else (_ownedObjects ??= []).Add(resource);
    }

    internal void AttachTo(Scene scene)
    {
        _scene = scene;
        scene.Nodes.Add(this);
    }

    void AttachTo(Node parent)
    {
        Parent = parent;
        _scene = null;
        if (parent._children == NoChildren) parent._children = [];
        parent._children.Add(this);
        if (parent.IsGone) MarkDestroyed();
        PendingLayouts.MarkParents(this);
        Place.Invalidate();
        Box?.Refit();
        PendingLayouts.Invalidate(parent);
    }

    void Detach(bool keepParent = false)
    {
        var parent = Parent;
        Siblings.Remove(this);
        if (!keepParent)
        {
            Parent = null;
            _scene = null;
            Place.Invalidate();
        }
        PendingLayouts.Invalidate(parent);
    }

    void MarkDestroyed()
    {
        IsGone = true;
        foreach (var child in _children) child.MarkDestroyed();
    }

    void UpdateActive()
    {
        for (var i = 0; i < _components.Count; i++) ComponentHooks.UpdateShown(_components[i]);
        EachChild(static child =>
        {
            if (child._active) child.UpdateActive();
        });
    }

    /// <summary>
    /// Visits all children, even if hooks add or remove some meanwhile. If that moves the current child, it
    /// starts again from the first. Visiting a child twice is harmless, as hooks that have run aren't repeated.
    /// </summary>
    void EachChild(Action<Node> visit)
    {
        for (var i = 0; i < _children.Count; i++)
        {
            var child = _children[i];
            visit(child);
            if (i >= _children.Count || _children[i] != child) i = -1;
        }
    }

    /// <summary>
    /// Ends a destroyed node and everything below it: calls <see cref="Component.OnHide"/> and
    /// <see cref="Component.OnDestroy"/>, cancels <see cref="Life"/> and disposes what the node owns.
    /// </summary>
    internal void End()
    {
        if (_hasEnded) return;
        for (var i = 0; i < _components.Count; i++) ComponentHooks.End(_components[i]);
        _hasEnded = true;
        // Cancel before disposing, so that code waiting for something on this node is told that it won't come.
        if (_life is { } life) RunSafely(life.Cancel);
        if (_ownedObjects is { } owned)
        {
            _ownedObjects = null;
            foreach (var resource in owned) RunSafely(resource.Dispose);
        }
        EachChild(static child => child.End());
    }

    void RunSafely(Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
    }
}
