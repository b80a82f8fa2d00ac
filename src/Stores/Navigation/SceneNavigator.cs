using System.Globalization;
using Shared.Utility;
using ZQ.Lumenfold;

namespace Ostra;

/// <summary>
/// Changes scenes for views and stores. Remembers the way back, opens details above the current scene, and redirects
/// event scenes according to the event's state. Nothing here is awaited: the scene changes in one of the next frames.
/// </summary>
public static partial class SceneNavigator
{
    /// <summary>The scene that the player is leaving for a battle or a mini-game, for which they may have paid. Null if there is none.</summary>
    static Engine.Scene? _leftToPlay;
    public static bool IsLeavingToPlay => _leftToPlay is not null;

    /// <summary>Whether the last change of scene came from the footer.</summary>
    public static bool IsFooterTransition { get; private set; }

    /// <summary>The current main scene. Pages above it don't count, as they close with it.</summary>
    static string Here => Engine.Scenes.Active.Name;

    /// <summary>Opens the scene to which the context belongs, and closes all others.</summary>
    /// <param name="sceneName">Only needed if several scenes use this type of context.</param>
    public static void ChangeScene<T>(T context, string? sceneName = null, bool isFooterTransition = false)
        where T : SceneContextBase =>
        ChangeScene(sceneName ?? SceneAttribute.Of<T>(), SceneConnectMode.Single, context, isFooterTransition);

    public static void ChangeScene<T>(string sceneName, SceneConnectMode mode, T context, bool isFooterTransition) where T : SceneContextBase
    {
        IsFooterTransition = isFooterTransition;
        switch (sceneName)
        {
            case SceneNames.MarathonEventMap:
                GoToMarathonEvent((MarathonEventMapSceneContext)(object)context);
                break;
            case SceneNames.RaidEventTop:
                GoToRaidEvent((RaidEventTopSceneContext)(object)context);
                break;
            case SceneNames.IdleEventTop:
                GoToIdleEvent((IdleEventTopSceneContext)(object)context);
                break;
            // A festival has a page of its own.
            case SceneNames.OutGameGachaTop when context is GachaTopSceneContext { GachaId: > 0 and var gacha }
                && FesGachaMasterAPI.GetOpenFesGachaEntity()?.GachaId == gacha:
                Connect(SceneNames.OutGameFesGachaTop, mode, new FesGachaTopSceneContext());
                break;
            default:
                Connect(sceneName, mode, context);
                break;
        }
    }

    /// <summary>Opens the scene to which the context belongs above the current one, unless it is open already.</summary>
    public static void OpenSubScene<T>(T context) where T : SceneContextBase => OpenSubScene(SceneAttribute.Of<T>(), context);

    /// <inheritdoc cref="OpenSubScene{T}(T)"/>
    public static void OpenSubScene<T>(string sceneName, T context) where T : SceneContextBase
    {
        if (!IsSceneLoaded(sceneName)) Connect(sceneName, SceneConnectMode.Additive, context);
    }

    public static bool IsSceneLoaded(string sceneName) => Engine.Scenes.IsLoaded(sceneName);

    public static void RemoveSceneIfLoaded(string sceneName)
    {
        if (IsSceneLoaded(sceneName)) Engine.Scenes.Unload(sceneName);
    }

    static void GoHome() => ChangeScene(new MapSceneContext());

    static async void Connect<T>(string sceneName, SceneConnectMode mode, T context) where T : SceneContextBase
    {
        var scene = Engine.Scenes.Active;
        var isToPlay = context is PlaySceneContext;
        // Ignore taps once the player is leaving to play: another scene would waste what they have paid.
        if (mode == SceneConnectMode.Single && scene == _leftToPlay && sceneName != SceneNames.OutGameTitle) return;
        context = (T)((SceneContextBase)context with { SourceSceneName = Here });
        if (mode == SceneConnectMode.Single) Follow(sceneName, context);
        try
        {
            if (isToPlay) _leftToPlay = scene;
            var scenes = Locator.Instance.Resolve<ISceneConnectProvider>() ?? SceneConnectProvider.Instance;
            await scenes.ProvideSceneConnect(sceneName, mode, context, Task.CompletedTask).ConnectAsync();
        }
        catch (OperationCanceledException) { }
        catch (Exception error)
        {
            Log.Exception(error);
        }
        finally
        {
            if (isToPlay) _leftToPlay = null;
        }
    }

    static int Digits(string text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;
}
