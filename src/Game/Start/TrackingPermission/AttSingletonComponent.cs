using Shared.Utility.Resource.Provider;

namespace ATT;

/// <summary>A component with a single instance. That is taken from a scene, or else created from its template and kept across scenes.</summary>
public abstract class AttSingletonComponent<T> : Component where T : AttSingletonComponent<T>
{
    static T? _instance;

    public static T I => _instance.IsAlive() ? _instance! : _instance = SceneSearch.First<T>() ?? Create();

    static T Create()
    {
        var path = typeof(T) == typeof(AttManager) ? "Prefabs/AttManager" : "Prefabs/AttPopupCanvas";
        var template = Locator.Instance.Resolve<IResourceProvider>()?.Load<Template>(path)
            ?? throw new InvalidOperationException($"no template \"{path}\"");
        var node = template.Create();
        node.KeepAcrossScenes();
        return node.Get<T>() ?? throw new InvalidOperationException($"\"{path}\" has no {typeof(T).Name}");
    }
}
