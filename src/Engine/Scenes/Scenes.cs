namespace Engine;

/// <summary>
/// Loads and ends scenes. A load is a request: the calling scene lives to the end of the frame, and the next frame
/// begins with the new one.
/// </summary>
public static class Scenes
{
    static readonly List<Scene> Live = [];
    static readonly Queue<Request> Requests = new();
    static readonly Dictionary<string, Action> Built = [];
    static Subject<string> _loaded = new(), _unloaded = new();

    readonly record struct Request(string Name, Kind Kind);
    enum Kind { Replace, Add, Unload }

    internal static readonly Scene NoScene = new("");

    /// <summary>Nodes that stay when scenes change.</summary>
    internal static Scene Kept { get; private set; } = new("kept") { IsLoaded = true };

    /// <summary>The scene that nodes without a parent are added to. Code can change this temporarily.</summary>
    public static Scene Active { get; set; } = Start();

    /// <summary>All scenes, the oldest first.</summary>
    public static IReadOnlyList<Scene> All => Live;

    public static IReadOnlyList<string> Names => [.. Live.Where(s => s != Kept && s.Name.Length > 0).Select(s => s.Name)];
    public static Observable<string> Loaded => _loaded;
    public static Observable<string> Unloaded => _unloaded;

    public static void Load(string name, bool additive = false) => Requests.Enqueue(new(name, additive ? Kind.Add : Kind.Replace));
    public static void Unload(string name) => Requests.Enqueue(new(name, Kind.Unload));
    public static bool IsLoaded(string name) => Live.Exists(s => s.Name == name && s.IsLoaded);

    /// <summary>Registers a scene that is built by code. It takes precedence over a template of the same name.</summary>
    public static void Add(string name, Action build) => Built[name] = build;

    public static bool Exists(string name) => Find(name) is not null;

    /// <summary>Reads what the scene is built from, so that loading it later only builds.</summary>
    public static void Prepare(string name) => Find(name);

    /// <summary>An empty scene beside the others; the active one stays.</summary>
    public static Scene Create(string name)
    {
        var scene = new Scene(name) { IsLoaded = true };
        Live.Add(scene);
        return scene;
    }

    internal static void Change()
    {
        // Only handle requests from before this frame: a scene that loads the next one at once still gets a frame.
        for (var left = Requests.Count; left > 0 && Requests.TryDequeue(out var request); left--)
        {
            if (request.Kind == Kind.Unload)
            {
                EndNewest(request.Name);
                continue;
            }
            if (Find(request.Name) is not { } build)
            {
                Log.Error($"no scene \"{request.Name}\"");
                continue;
            }
            if (request.Kind == Kind.Replace)
                foreach (var old in Live.ToArray())
                    if (old != Kept) End(old);
            Build(request.Name, build, request.Kind == Kind.Replace);
        }
    }

    /// <summary>Returns the action that builds this scene inside the active one, or null if there is no such scene.</summary>
    static Action? Find(string name)
    {
        if (Built.GetValueOrDefault(name) is { } build) return build;
        var path = "Scene/" + name;
        if (!Assets.Has(path) || Assets.Load<Template>(path) is not { } template) return null;
        return template.CreateScene;
    }

    // Not inside the loop above, where the closure of this search would be allocated in every frame.
    static void EndNewest(string name)
    {
        if (Live.FindLast(s => s.Name == name && s != Kept) is { } scene) End(scene);
    }

    internal static void Reset()
    {
        Requests.Clear();
        Built.Clear();
        foreach (var scene in Live.ToArray()) End(scene);
        _loaded = new();
        _unloaded = new();
        Active = Start();
    }

    static Scene Start()
    {
        Live.Clear();
        Kept = new("kept") { IsLoaded = true };
        Live.Add(Kept);
        return Create("");
    }

    static void Build(string name, Action build, bool active)
    {
        var scene = new Scene(name);
        Live.Add(scene);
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
            if (!active && Live.Contains(before)) Active = before;
        }
        scene.IsLoaded = true;
        _loaded.OnNext(name);
    }

    static void End(Scene scene)
    {
        foreach (var node in scene.Nodes.ToArray()) node.Destroy();
        DestroyQueue.Flush();
        Live.Remove(scene);
        scene.IsLoaded = false;
        if (scene.Name.Length > 0 && scene != Kept) _unloaded.OnNext(scene.Name);
    }
}
