namespace Ostra;

/// <summary>The ways back: to the page that led here, and at last to the map or the event's home where the player was before.</summary>
public static partial class SceneNavigator
{
    static readonly string[] HomeScenes = [SceneNames.MarathonEventMap, SceneNames.OutGameMap, SceneNames.RaidEventTop,
        SceneNames.IdleEventTop];
    static readonly string[] ReturnableScenes = [.. HomeScenes, SceneNames.OutGameLotteryTop, SceneNames.OutGameTrainingStage];

    /// <summary>Pages that lead to many others, and get the player back from them.</summary>
    static readonly string[] Junctions =
    [
        SceneNames.OutGameSpecialPage, SceneNames.OutGameCollecting, SceneNames.OutGameShop, SceneNames.OutGameGachaTop,
        SceneNames.OutGameFesGachaTop, SceneNames.OutGameLotteryTop, SceneNames.OutGameScratchLotteryTop, SceneNames.OutGameTrainingStage,
    ];

    /// <summary>The scenes that led here one after another, and this one at the end, each with what opens it again from another.</summary>
    static readonly List<(string Name, Action<string> Open)> Trail = [];
    static (string Name, SceneContextBase Context) _home = Home(SceneNames.OutGameTitle);

    /// <summary>Where the way back from a feature leads.</summary>
    public static (string Name, SceneContextBase Context) ReturnScene { get; private set; } = _home;

    /// <summary>A game that begins anew knows no way back but home.</summary>
    public static void ForgetWays()
    {
        Trail.Clear();
        ReturnScene = _home = Home(SceneNames.OutGameTitle);
    }

    /// <summary>Only a few scenes can be returned to; others change nothing.</summary>
    public static void SetReturnScene(string sceneName, SceneContextBase context)
    {
        if (ReturnableScenes.Contains(sceneName)) ReturnScene = (sceneName, context);
        if (HomeScenes.Contains(sceneName)) _home = ReturnScene;
    }

    /// <param name="redirect">To the map or the event's home, even if another page could be returned to.</param>
    public static void GoToReturnScene(string sourceSceneName, StageDeckArgumentDto? returnStage, Task? waitTask, bool redirect,
        bool isFooterTransition)
    {
        var (name, stored) = redirect ? _home : ReturnScene;
        switch (stored)
        {
            case MapSceneContext map: Go(map with { SourceSceneName = sourceSceneName, ReturnStageDetail = returnStage }); break;
            case MarathonEventMapSceneContext marathon: Go(marathon with { SourceSceneName = sourceSceneName,
                ReturnStageDetail = returnStage }); break;
            case RaidEventTopSceneContext raid: Go(raid with { SourceSceneName = sourceSceneName, ReturnStageDetail = returnStage }); break;
            case IdleEventTopSceneContext idle: Go(idle with { SourceSceneName = sourceSceneName, ReturnStageDetail = returnStage }); break;
            case LotteryTopSceneContext: Go(new LotteryTopSceneContext(sourceSceneName)); break;
            case TrainingStageSceneContext: Go(new TrainingStageSceneContext(sourceSceneName, false, returnStage)); break;
        }

        void Go<T>(T context) where T : SceneContextBase => ChangeScene(context, name, waitTask, isFooterTransition);
    }

    /// <summary>The back button: to the page that led here, else the scene's own way, else home.</summary>
    public static void GoBack(string ownSceneName, Action? ownWay = null)
    {
        if (Trail is [.., var before, var own] && own.Name == ownSceneName && Junctions.Contains(before.Name)) before.Open(ownSceneName);
        else if (ownWay is not null) ownWay();
        else GoToReturnScene(ownSceneName, null, null, redirect: true, isFooterTransition: false);
    }

    /// <summary>From a page that opens over any other to the one where the player was, which has what it was opened with.</summary>
    public static void ReturnTo(string sceneName, string ownSceneName)
    {
        if (HomeScenes.Contains(sceneName)) GoToReturnScene(ownSceneName, null, null, redirect: true, isFooterTransition: false);
        else if (Trail is [.., var before, var own] && own.Name == ownSceneName) before.Open(ownSceneName);
        else OpenDeepLink(sceneName, ownSceneName, "");
    }

    /// <summary>Never in a circle: whoever comes to a scene again is as far as the first time.</summary>
    static void Follow<T>(string sceneName, T context) where T : SceneContextBase
    {
        if (IsFooterTransition || Trail is [.., var last] && last.Name != context.SourceSceneName) Trail.Clear();
        if (Trail.FindIndex(scene => scene.Name == sceneName) is >= 0 and var known) Trail.RemoveRange(known, Trail.Count - known);
        Trail.Add((sceneName, source => ChangeScene((T)(Again(context) with { SourceSceneName = source }), sceneName)));
    }

    /// <summary>Without what it should do only once.</summary>
    static SceneContextBase Again(SceneContextBase context) => context switch
    {
        ShopSceneContext shop => shop with { OpensPurchaseDirectly = false },
        TrainingStageSceneContext training => training with { ShowsBoost = false, ReturnStageDetail = null },
        _ => context,
    };
}
