namespace Engine;

/// <summary>
/// Loads and ends scenes. A load is a request: the calling scene lives to the end of the frame, and the next frame
/// begins with the new one.
/// </summary>
public static class Scenes
{
    static readonly List<Scene> OpenScenes = [];
    static readonly Queue<Request> Requests = new();
    static readonly Dictionary<string, Action> Builders = [];
    static Subject<string> _loaded = new(), _unloaded = new();

    readonly record struct Request(string Name, RequestKind Kind);
    enum RequestKind { Replace, Add, Unload }

    internal static readonly Scene NoScene = new("");

    /// <summary>Nodes that stay when scenes change.</summary>
    internal static Scene KeptScene { get; private set; } = new("kept") { IsLoaded = true };

    /// <summary>The scene that nodes without a parent are added to. Code can change this temporarily.</summary>
    public static Scene Active { get; set; } = CreateFirstScenes();

    /// <summary>All scenes, the oldest first.</summary>
    public static IReadOnlyList<Scene> All => OpenScenes;

    public static IReadOnlyList<string> Names => [.. OpenScenes.Where(s => s != KeptScene && s.Name.Length > 0).Select(s => s.Name)];
    public static Observable<string> Loaded => _loaded;
    public static Observable<string> Unloaded => _unloaded;

    public static void Load(string name, bool additive = false) => Requests.Enqueue(new(name, additive ? RequestKind.Add : RequestKind.Replace));
    public static void Unload(string name) => Requests.Enqueue(new(name, RequestKind.Unload));
    public static bool IsLoaded(string name) => OpenScenes.Exists(s => s.Name == name && s.IsLoaded);

    /// <summary>Registers a scene that is built by code. It takes precedence over a template of the same name.</summary>
    public static void Add(string name, Action build) => Builders[name] = build;

    public static bool Exists(string name) => FindBuilder(name) is not null;

    /// <summary>Reads what the scene is built from, so that loading it later only builds.</summary>
    public static void Prepare(string name) => FindBuilder(name);

    /// <summary>An empty scene beside the others; the active one stays.</summary>
    public static Scene Create(string name)
    {
        var scene = new Scene(name) { IsLoaded = true };
        OpenScenes.Add(scene);
        return scene;
    }

    internal static void ApplyRequests()
    {
        // Only handle requests from before this frame: a scene that loads the next one at once still gets a frame.
        for (var left = Requests.Count; left > 0 && Requests.TryDequeue(out var request); left--)
        {
            if (request.Kind == RequestKind.Unload)
            {
                EndNewest(request.Name);
                continue;
            }
            if (FindBuilder(request.Name) is not { } build)
            {
                Log.Error($"no scene \"{request.Name}\"");
                continue;
            }
            if (request.Kind == RequestKind.Replace)
                foreach (var old in OpenScenes.ToArray())
                    if (old != KeptScene) End(old);
            Build(request.Name, build, request.Kind == RequestKind.Replace);
        }
    }

    /// <summary>Returns the action that builds this scene inside the active one, or null if there is no such scene.</summary>
    static Action? FindBuilder(string name)
    {
        if (Builders.GetValueOrDefault(name) is { } build) return build;
        var path = "Scene/" + name;
        if (!Assets.Has(path) || Assets.Load<Template>(path) is not { } template) return null;
        return template.CreateScene;
    }

    // Not inside the loop above, where the closure of this search would be allocated in every frame.
    static void EndNewest(string name)
    {
        if (OpenScenes.FindLast(s => s.Name == name && s != KeptScene) is { } scene) End(scene);
    }

    internal static void Reset()
    {
        Requests.Clear();
        Builders.Clear();
        foreach (var scene in OpenScenes.ToArray()) End(scene);
        _loaded = new();
        _unloaded = new();
        Active = CreateFirstScenes();
    }

    static Scene CreateFirstScenes()
    {
        OpenScenes.Clear();
        KeptScene = new("kept") { IsLoaded = true };
        OpenScenes.Add(KeptScene);
        return Create("");
    }

    static void Build(string name, Action build, bool active)
    {
        var scene = new Scene(name);
        OpenScenes.Add(scene);
        var before = Active;
        Active = scene;
        try
        {
            build();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
        finally
        {
            // A scene that was active before may have ended meanwhile.
            if (!active && OpenScenes.Contains(before)) Active = before;
        }
        scene.IsLoaded = true;
        _loaded.OnNext(name);
    }

    static void End(Scene scene)
    {
        foreach (var node in scene.Nodes.ToArray()) node.Destroy();
        DestroyQueue.Flush();
        OpenScenes.Remove(scene);
        scene.IsLoaded = false;
        if (scene.Name.Length > 0 && scene != KeptScene) _unloaded.OnNext(scene.Name);
    }
}
