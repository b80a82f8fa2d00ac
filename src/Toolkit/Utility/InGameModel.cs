namespace Shared.Utility;

/// <summary>A singleton that ends with its scene: the models of battles and mini-games. Each has to call <see cref="BindToActiveScene"/>.</summary>
public abstract class InGameModel<T> : Singleton<T> where T : class, new()
{
    string _ownerSceneName = "";
    IDisposable? _unloaded;

    protected void BindToActiveScene() => BindToScene(Scenes.Active.Name);

    /// <summary>The model ends with this scene. Binding it again changes the scene.</summary>
    protected void BindToScene(string sceneName)
    {
        _ownerSceneName = sceneName;
        _unloaded ??= Scenes.Unloaded.Subscribe(this, static (unloaded, model) =>
        {
            if (unloaded == model._ownerSceneName) model.Destroy();
        });
    }

    public override void Destroy()
    {
        _unloaded?.Dispose();
        _unloaded = null;
        base.Destroy();
    }
}
