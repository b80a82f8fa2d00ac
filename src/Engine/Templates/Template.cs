namespace Engine;

/// <summary>
/// Describes one object that code creates: its nodes, their components, places, looks and clips. A file is read when it is
/// first needed; whatever is wrong in it goes to the log with file and line, and the rest works.
/// </summary>
public sealed class Template
{
    readonly TemplateFile _file;
    readonly IReadOnlyDictionary<string, string> _parameters;
    NodePlan[]? _nodes;
    IReadOnlyList<string> _faults = [];

    internal Template(string path, TemplateFile file, IReadOnlyDictionary<string, string> parameters) =>
        (Path, _file, _parameters) = (path, file, parameters);

    /// <summary>One that stands in another's file, such as the row of a list. Its faults are told with those of the whole.</summary>
    internal Template(Template whole, Element root, Faults faults)
        : this($"{whole.Path}/{root.Kinds.FirstOrDefault().Text}", whole._file, whole._parameters) => _nodes = Planner.Plan(this, root, faults);

    public string Path { get; }

    /// <summary>What is wrong with it, each line with its file and number.</summary>
    public IReadOnlyList<string> Faults
    {
        get
        {
            _ = Nodes;
            return _faults;
        }
    }

    /// <summary>Whether it stands in the world: everything else needs a canvas above it.</summary>
    public bool IsInWorld => Nodes is [{ Box: null }, ..];

    static readonly string[] Folders = ["Prefab", "Prefabs", "Scene", "Movie"];

    /// <summary>The paths of all objects, scenes and films that can be loaded.</summary>
    public static IReadOnlyList<string> AllPaths =>
    [
        .. Assets.Sources.SelectMany(source => Folders.SelectMany(source.Below)).Concat(Families.Paths)
            .Where(path => !path.Contains('{')).Distinct(StringComparer.Ordinal),
    ];

    internal bool IsScene => _file.Root?.Name == "Scene";

    NodePlan[] Nodes => _nodes ??= Read();

    /// <summary>A new object, with its fields filled and all creation hooks run. Without a parent it goes into the active scene.</summary>
    public Node Create(Node? parent = null)
    {
        var node = Nodes.Length == 0 ? Node.Create(Path, parent) : NodeBuilder.Build(Nodes[0], parent);
        node.Wake();
        return node;
    }

    /// <summary>The component of this kind of a new object.</summary>
    public T Create<T>(Node? parent = null) where T : class
    {
        var node = Create(parent);
        return node.Get<T>() ?? node.Below<T>(inactive: true) ?? throw new InvalidDataException($"{Path} has no {typeof(T).Name}");
    }

    /// <summary>An object that no scene holds and whose hooks never run: to be copied, or asked for what it is made of.</summary>
    public Node CreateModel() => InNoScene(() => Nodes.Length == 0 ? Node.Create(Path) : NodeBuilder.Build(Nodes[0], null));

    /// <summary>Words that have no room in the present language. A place to look: samples may be longer than what the game says.</summary>
    public IReadOnlyList<string> FindMisfits() => InNoScene<string[]>(() =>
    {
        if (IsScene) return [.. NodeBuilder.Build(Nodes).SelectMany(Misfits.Of)];
        if (IsInWorld) return [];
        var canvas = Node.Create(Path);
        canvas.MakeBox().Size = Camera.Screen;
        canvas.Attach(new Canvas());
        return [.. Misfits.Of(NodeBuilder.Build(Nodes[0], canvas))];
    });

    /// <summary>Words that are hard to read in any language.</summary>
    public IReadOnlyList<string> FindIllegible() =>
        IsInWorld ? [] : InNoScene<string[]>(() => [.. NodeBuilder.Build(Nodes).SelectMany(Legibility.Of)]);

    /// <summary>Nodes made meanwhile belong to no scene.</summary>
    static T InNoScene<T>(Func<T> make)
    {
        var active = Scenes.Active;
        Scenes.Active = Scenes.Nowhere;
        try
        {
            return make();
        }
        finally
        {
            Scenes.Active = active;
        }
    }

    /// <summary>The topmost nodes of a scene, all made before the first hook runs.</summary>
    internal void CreateScene()
    {
        foreach (var node in NodeBuilder.Build(Nodes)) node.Wake();
    }

    internal static Template? Read(string path)
    {
        if (TemplateFiles.Find(path) is { } file) return new(path, file, new Dictionary<string, string>());
        return Families.Find(path) is var (family, row) && TemplateFiles.Find(family) is { } shared ? new(path, shared, row) : null;
    }

    NodePlan[] Read()
    {
        var faults = new Faults();
        var root = new Expander(faults).Expand(_file, _parameters);
        var nodes = root is null ? [] : Planner.Plan(this, root, faults);
        _faults = faults.Lines;
        foreach (var fault in _faults) Log.Once(LogKind.Error, fault);
        return nodes;
    }

    public override string ToString() => Path;
}
