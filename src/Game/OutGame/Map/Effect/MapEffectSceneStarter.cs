using Ostra.Stores;

namespace Ostra.OutGame.Map.Effect;

public sealed class MapEffectRootView : SimpleRootView;

/// <summary>Plays one celebration over the map. The scene is unloaded afterwards.</summary>
public sealed class MapEffectSceneStarter : OstraSceneStarter<MapEffectSceneContext>
{
    MapEffectRootView _rootView = null!;
    AdditiveSceneBlurView _blurView = null!;

    protected override bool WatchesBackground => false;
    protected override MapEffectSceneContext CreateDefaultContext() => new(MapEventKind.Clear, 1, 1, false, 101, null);

    protected override void OnLaunch()
    {
        _rootView.Setup();
        if (Context.BackgroundTexture is { } background) _blurView.Show(background);
        MapEventStore.Instance.Fire(Context.Kind, Context.MapId, Context.StageValue, Context.EffectFlag, Context.AreaValue);
    }
}
