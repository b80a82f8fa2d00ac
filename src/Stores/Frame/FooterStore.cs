using Shared.Utility;

namespace Ostra.Stores;

/// <param name="AnimationKey">"Show", "Wait" or "Hide".</param>
public sealed record PlayFooterAnimationAction(string AnimationKey);
public sealed record SetFooterVisibleAction(bool Visible);
public sealed record SetFooterCameraDepthAction(float Depth);
public sealed record SaveFooterCameraDepthAction;
public sealed record RestoreFooterCameraDepthAction;
/// <summary>Marks the tab of a scene.</summary>
public sealed record SelectFooterSceneAction(string SceneName);
/// <summary>Tells the tutorial which button to point at.</summary>
public sealed record FooterTutorialTargetAction(Node? Button, string SceneName);

/// <summary>The state of the footer, the bar with tabs at the bottom. Screens change it through actions.</summary>
public sealed class FooterStore : LazySingleton<FooterStore>, IReadyState, IStore
{
    readonly ReactiveProperty<float> _cameraDepth = new();
    readonly ReactiveProperty<bool> _isInitialized = new(), _isVisible = new();
    float _savedCameraDepth;

    public ReadOnlyReactiveProperty<float> CameraDepth => _cameraDepth;
    public ReadOnlyReactiveProperty<bool> IsInitialized => _isInitialized;
    ReadOnlyReactiveProperty<bool> IReadyState.IsReady => _isInitialized;
    public ReadOnlyReactiveProperty<bool> IsVisible => _isVisible;
    public Signal<string> AnimationRequested { get; } = new();
    public Signal<string> SceneChanged { get; } = new();
    public Node? TutorialTargetButton { get; private set; }
    public string TutorialTargetScene { get; private set; } = "";

    public void SetCurrentScene(string sceneName)
    {
        SceneChanged.Publish(sceneName);
        _isVisible.Value = true;
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<PlayFooterAnimationAction>(action => AnimationRequested.Publish(action.AnimationKey));
        bus.Register<SetFooterCameraDepthAction>(action => _cameraDepth.Value = action.Depth);
        bus.Register<SaveFooterCameraDepthAction>(_ => _savedCameraDepth = _cameraDepth.Value);
        bus.Register<RestoreFooterCameraDepthAction>(_ => _cameraDepth.Value = _savedCameraDepth);
        bus.Register<SelectFooterSceneAction>(action => SceneChanged.Publish(action.SceneName));
        _isInitialized.Value = true;
        bus.Register<FooterTutorialTargetAction>(action => (TutorialTargetButton, TutorialTargetScene) = (action.Button, action.SceneName));
        // No screen publishes this action at present.
        bus.Register<SetFooterVisibleAction>(action => _isVisible.Value = action.Visible);
    }
}
