using System.Globalization;
using Shared.Utility;
using ZQ.Lumenfold;

namespace Ostra;

/// <summary>
/// The way from scene to scene for views and stores. It remembers where the player should come back to, opens details over
/// the scene that is there, and sends event scenes where the event's state says. Nothing here is awaited: the change
/// follows in one of the next frames.
/// </summary>
public static partial class SceneNavigator
{
    static readonly string[] ReturnableScenes =
    [
        SceneNames.MarathonEventMap, SceneNames.OutGameMap, SceneNames.RaidEventTop, SceneNames.IdleEventTop,
        SceneNames.OutGameLotteryTop, SceneNames.OutGameTrainingStage,
    ];

    static readonly string[] MapInsteadScenes = [SceneNames.OutGameLotteryTop, SceneNames.OutGameTrainingStage];

    static readonly string[] TrainingLeavingScenes =
    [
        SceneNames.Hideout, SceneNames.OutGameCharacterTop, SceneNames.OutGameCharacterLevelUpgrade, SceneNames.OutGameShop, SceneNames.OutGameGachaTop,
    ];

    static readonly Subject<string> Removed = new();

    /// <summary>Where the way back from a feature leads.</summary>
    public static (string Name, SceneContextBase Context) ReturnScene { get; private set; } = Home(SceneNames.OutGameTitle);

    /// <summary>Each detail scene that has been taken away.</summary>
    public static Observable<string> SceneRemoved => Removed;
    public static string? PreviousSceneName { get; private set; }

    /// <summary>The last change came from the footer.</summary>
    public static bool IsFooterTransition { get; private set; }

    /// <summary>Opens the scene that the context is for, in place of all others.</summary>
    /// <param name="sceneName">Only for a context that several scenes understand: which of them.</param>
    public static void ChangeScene<T>(T context, string? sceneName = null, Task? waitTask = null, bool isFooterTransition = false) where T : SceneContextBase =>
        ChangeScene(sceneName ?? SceneAttribute.Of<T>(), SceneConnectMode.Single, context, waitTask, isFooterTransition);

    public static void ChangeScene<T>(string sceneName, SceneConnectMode mode, T context, Task? waitTask, bool isFooterTransition) where T : SceneContextBase
    {
        (PreviousSceneName, IsFooterTransition) = (context.SourceSceneName, isFooterTransition);
        switch (sceneName)
        {
            case SceneNames.MarathonEventMap:
                GoToMarathonEvent((MarathonEventMapSceneContext)(object)context, waitTask);
                break;
            case SceneNames.RaidEventTop:
                GoToRaidEvent((RaidEventTopSceneContext)(object)context, waitTask);
                break;
            case SceneNames.IdleEventTop:
                GoToIdleEvent((IdleEventTopSceneContext)(object)context, waitTask);
                break;
            default:
                Connect(sceneName, mode, context, waitTask);
                break;
        }
    }

    /// <summary>Opens the scene that the context is for over the present one, unless it is there already.</summary>
    public static void OpenSubScene<T>(T context) where T : SceneContextBase => OpenSubScene(SceneAttribute.Of<T>(), context);

    /// <inheritdoc cref="OpenSubScene{T}(T)"/>
    public static void OpenSubScene<T>(string sceneName, T context) where T : SceneContextBase
    {
        if (!IsSceneLoaded(sceneName)) Connect(sceneName, SceneConnectMode.Additive, context, null);
    }

    public static bool IsSceneLoaded(string sceneName) => Engine.Scenes.IsLoaded(sceneName);
    public static bool IsReturnableScene(string sceneName) => ReturnableScenes.Contains(sceneName);

    /// <summary>Only a few scenes can be returned to; others change nothing.</summary>
    public static void SetReturnScene(string sceneName, SceneContextBase context)
    {
        if (IsReturnableScene(sceneName)) ReturnScene = (sceneName, context);
    }

    public static void RemoveSceneIfLoaded(string sceneName)
    {
        PreviousSceneName = sceneName;
        if (!IsSceneLoaded(sceneName)) return;
        Engine.Scenes.Unloaded.Where(name => name == sceneName).Take(1).Subscribe(Removed.OnNext);
        Engine.Scenes.Unload(sceneName);
    }

    /// <param name="redirect">Not back to where the player just came from: the map stands in for some scenes.</param>
    public static void GoToReturnScene(string sourceSceneName, StageDeckArgumentDto? returnStage, Task? waitTask, bool redirect, bool isFooterTransition)
    {
        var (name, stored) = ReturnScene;
        if (redirect && (MapInsteadScenes.Contains(name) || name == SceneNames.OutGameTrainingStage && TrainingLeavingScenes.Contains(sourceSceneName)))
        {
            GoHome(sourceSceneName, waitTask, isFooterTransition);
            return;
        }
        switch (stored)
        {
            case MapSceneContext map: Go(map with { SourceSceneName = sourceSceneName, ReturnStageDetail = returnStage }); break;
            case MarathonEventMapSceneContext marathon: Go(marathon with { SourceSceneName = sourceSceneName, ReturnStageDetail = returnStage }); break;
            case RaidEventTopSceneContext raid: Go(raid with { SourceSceneName = sourceSceneName, ReturnStageDetail = returnStage }); break;
            case IdleEventTopSceneContext idle: Go(idle with { SourceSceneName = sourceSceneName, ReturnStageDetail = returnStage }); break;
            case LotteryTopSceneContext: Go(new LotteryTopSceneContext(sourceSceneName)); break;
            case TrainingStageSceneContext: Go(new TrainingStageSceneContext(sourceSceneName, false)); break;
        }

        void Go<T>(T context) where T : SceneContextBase => ChangeScene(context, name, waitTask, isFooterTransition);
    }

    /// <summary>The back button: to a page that leads to many others if the player came from there, else the scene's own way.</summary>
    public static void GoBack<T>(string ownSceneName, bool redirect, T? context, Action? fallback) where T : SceneContextBase
    {
        var active = Engine.Scenes.Active.Name;
        if (!IsFooterTransition)
        {
            switch (PreviousSceneName)
            {
                case SceneNames.OutGameSpecialPage: ChangeScene(new SpecialPageSceneContext(active)); return;
                case SceneNames.OutGameCollecting: ChangeScene(new CollectingSceneContext(active)); return;
                case SceneNames.OutGameShop: ChangeScene(new ShopSceneContext(active, ShopCategory.Pack, 0, false)); return;
                case SceneNames.OutGameFesGachaTop: ChangeScene(new FesGachaTopSceneContext(active)); return;
            }
        }
        if (redirect) GoToReturnScene(ownSceneName, null, null, redirect: true, isFooterTransition: false);
        else if (fallback is not null) fallback();
        else if (context is not null) ChangeScene(context, ownSceneName);
        else ChangeScene(new SceneContextBase(active), ownSceneName);
    }

    static void GoHome(string source, Task? waitTask, bool isFooterTransition = false) =>
        ChangeScene(HomeContext(source), waitTask: waitTask, isFooterTransition: isFooterTransition);

    static (string, SceneContextBase) Home(string source) => (SceneNames.OutGameMap, HomeContext(source));
    static MapSceneContext HomeContext(string source) => new(source, 0, false, false, null);

    static async void Connect<T>(string sceneName, SceneConnectMode mode, T context, Task? waitTask) where T : SceneContextBase
    {
        try
        {
            var scenes = Locator.Instance.Resolve<ISceneConnectProvider>() ?? SceneConnectProvider.Instance;
            await scenes.ProvideSceneConnect(sceneName, mode, context, waitTask ?? Task.CompletedTask).ConnectAsync();
        }
        catch (OperationCanceledException) { }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    static int Number(string text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0;
    static int Digits(string text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;
}
