namespace Engine;

/// <summary>
/// Describes an object that code creates, or a scene: its nodes, their components, places, looks and clips. A file is read when it is
/// first needed; whatever is wrong in it goes to the log with file and line, and the rest works.
/// </summary>
public sealed class Template
{
    readonly TemplateFile _file;
    readonly IReadOnlyDictionary<string, string> _parameters;
    NodePlan[]? _nodes;
    IReadOnlyList<string> _faults = [];

    internal Template(string path, TemplateFile file, IReadOnlyDictionary<string, string> parameters)
    {
        Path = path;
        _file = file;
        _parameters = parameters;
    }

    /// <summary>Creates a template that is part of another one's file, such as the row of a list. Its errors are reported with those of the whole.</summary>
    internal Template(Template whole, Element root, Faults faults)
        : this($"{whole.Path}/{root.ComponentNames.FirstOrDefault().Text}", whole._file, whole._parameters) => _nodes = Planner.Plan(this, root, faults);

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

    /// <summary>Whether the object belongs in the world. All others need a canvas above them.</summary>
    public bool IsInWorld => Nodes is [{ Box: null }, ..];

    static readonly string[] RootFolders = ["Prefab", "Prefabs", "Scene", "Movie"];

    /// <summary>The paths of all objects, scenes and videos that can be loaded.</summary>
    public static IReadOnlyList<string> AllPaths =>
    [
        .. Assets.Sources.SelectMany(source => RootFolders.SelectMany(source.Below)).Concat(TemplateFamilies.Paths)
            .Where(path => !path.Contains('{')).Distinct(StringComparer.Ordinal),
    ];

    internal bool IsScene => _file.Root?.Name == "Scene";

    NodePlan[] Nodes => _nodes ??= Read();

    /// <summary>Creates an object: fills its fields and calls its hooks. Without a parent it goes to the active scene.</summary>
    public Node Create(Node? parent = null)
    {
        var node = Nodes.Length == 0 ? Node.Create(Path, parent) : NodeBuilder.Build(Nodes[0], parent);
        node.Wake();
        return node;
    }

    /// <summary>Creates an object and returns its component of this type.</summary>
    public T Create<T>(Node? parent = null) where T : class
    {
        var node = Create(parent);
        return node.Get<T>() ?? node.Below<T>(inactive: true) ?? throw new InvalidDataException($"{Path} has no {typeof(T).Name}");
    }

    /// <summary>Creates an object that is in no scene and whose hooks never run, to be copied or inspected.</summary>
    public Node CreateModel() => InNoScene(() => Nodes.Length == 0 ? Node.Create(Path) : NodeBuilder.Build(Nodes[0], null));

    /// <summary>Finds what doesn't fit in the current language. These are hints, not errors: sample texts may be longer than those in the game.</summary>
    public IReadOnlyList<string> FindMisfits() => InNoScene<string[]>(() =>
    {
        if (IsScene) return [.. NodeBuilder.Build(Nodes).SelectMany(Misfits.Check)];
        if (IsInWorld) return [];
        var canvas = Node.Create(Path);
        canvas.MakeBox().Size = Camera.Screen;
        canvas.Attach(new Canvas());
        return [.. Misfits.Check(NodeBuilder.Build(Nodes[0], canvas))];
    });

    /// <summary>Finds text that is hard to read in any language. Objects in the world aren't checked.</summary>
    public IReadOnlyList<string> FindIllegible()
    {
        if (IsInWorld && !IsScene) return [];
        return InNoScene<string[]>(() => [.. NodeBuilder.Build(Nodes).SelectMany(Legibility.Check)]);
    }

    /// <summary>Runs a function so that the nodes it creates belong to no scene.</summary>
    static T InNoScene<T>(Func<T> make)
    {
        var active = Scenes.Active;
        Scenes.Active = Scenes.NoScene;
        try
        {
            return make();
        }
        finally
        {
            Scenes.Active = active;
        }
    }

    /// <summary>Creates the topmost nodes of a scene, all of them before the first hook runs.</summary>
    internal void CreateScene()
    {
        foreach (var node in NodeBuilder.Build(Nodes)) node.Wake();
    }

    internal static Template? Read(string path)
    {
        if (TemplateFileCache.Find(path) is { } file) return new(path, file, new Dictionary<string, string>());
        if (TemplateFamilies.Find(path) is not var (family, row)) return null;
        return TemplateFileCache.Find(family) is { } shared ? new(path, shared, row) : null;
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
