using Ostra.Stores;

namespace Ostra;

/// <summary>This part: the way back to the previous page, and finally to the map or the main scene of an event.</summary>
public static partial class SceneNavigator
{
    static readonly string[] HomeScenes = [SceneNames.MarathonEventMap, SceneNames.OutGameMap, SceneNames.RaidEventTop,
        SceneNames.IdleEventTop];
    static readonly string[] ReturnableScenes = [.. HomeScenes, SceneNames.OutGameLotteryTop, SceneNames.OutGameTrainingStage];

    /// <summary>Scenes that are skipped when going back, such as a battle or a gacha result.</summary>
    static readonly string[] TransientScenes =
    [
        SceneNames.OutGameTitle, SceneNames.OutGameOpeningStory, SceneNames.OutGameResourceDownload, SceneNames.InGame, SceneNames.RaidInGame,
        SceneNames.OutGameGacha, SceneNames.OutGameGachaResult, SceneNames.OutGameSkillDeckGachaResult,
        SceneNames.MarathonEventGachaResult, SceneNames.RaidEventGachaResult, SceneNames.MiniMergeInGame, SceneNames.MiniNutsInGame,
    ];

    /// <summary>
    /// The pages that the player has opened since the last home scene or tab, the current one at the end. Each has an action that reopens it.
    /// </summary>
    static readonly List<(string Name, Action Open)> Trail = [];

    /// <summary>The courier or keepsake that the player has chosen last on each page.</summary>
    static readonly Dictionary<string, int> Chosen = [];
    static readonly (string Name, SceneContextBase Context) Map = (SceneNames.OutGameMap, new MapSceneContext());
    static (string Name, SceneContextBase Context) _home = Map;

    /// <summary>The scene to which the player returns from a feature.</summary>
    public static (string Name, SceneContextBase Context) ReturnScene { get; private set; } = _home;

    /// <summary>Clears the history, so that every way back leads to the map.</summary>
    public static void ClearHistory()
    {
        Trail.Clear();
        Chosen.Clear();
        ReturnScene = _home = Map;
        _leftToPlay = null;
    }

    /// <summary>Sets the scene to return to. Has no effect for scenes to which players can't return.</summary>
    public static void SetReturnScene(string sceneName, SceneContextBase context)
    {
        if (ReturnableScenes.Contains(sceneName)) ReturnScene = (sceneName, context);
        if (HomeScenes.Contains(sceneName)) _home = ReturnScene;
    }

    /// <summary>Makes the map the scene to return to, in place of an event that is over.</summary>
    public static void CloseHome(string sceneName)
    {
        if (_home.Name == sceneName) _home = Map;
        if (ReturnScene.Name == sceneName) ReturnScene = Map;
    }

    /// <param name="redirect">Whether to go to the map or the event's main scene, even if ReturnScene is another one.</param>
    public static void GoToReturnScene(StageDeckArgumentDto? returnStage = null, bool redirect = false, bool isFooterTransition = false)
    {
        var (name, stored) = redirect ? _home : ReturnScene;
        if (redirect) Trail.Clear();
        switch (stored)
        {
            case MapSceneContext map: Go(map with { ReturnStageDetail = returnStage }); break;
            case MarathonEventMapSceneContext marathon: Go(marathon with { ReturnStageDetail = returnStage }); break;
            case RaidEventTopSceneContext raid: Go(raid with { ReturnStageDetail = returnStage }); break;
            case IdleEventTopSceneContext idle: Go(idle with { ReturnStageDetail = returnStage }); break;
            case LotteryTopSceneContext: Go(new LotteryTopSceneContext()); break;
            case TrainingStageSceneContext: Go(new TrainingStageSceneContext(false, returnStage)); break;
        }

        void Go<T>(T context) where T : SceneContextBase => ChangeScene(context, name, isFooterTransition: isFooterTransition);
    }

    /// <summary>The page from which the player came to this one. Empty if there is none, as after a tap on the footer.</summary>
    public static string PageBefore
    {
        get
        {
            var here = Trail.FindLastIndex(page => page.Name == Here);
            return here > 0 ? Trail[here - 1].Name : "";
        }
    }

    /// <summary>Remembers a courier or keepsake that was chosen on this page, for when the player comes back.</summary>
    public static void RememberChoice(int uniqId) => Chosen[Here] = uniqId;

    /// <summary>Opens the previous page, or the home scene if there is none.</summary>
    public static void GoBack() => GoBack("", () => GoToReturnScene(redirect: true));

    /// <inheritdoc cref="GoBack()"/>
    /// <param name="parent">The page to open if the player has come from there, or if there is no previous page.</param>
    public static void GoBack<T>(T parent) where T : SceneContextBase => GoBack(SceneAttribute.Of<T>(), () => ChangeScene(parent));

    static void GoBack(string parent, Action openParent)
    {
        var here = Trail.FindLastIndex(page => page.Name == Here);
        var before = here > 0 ? Trail[here - 1] : (Name: parent, Open: openParent);
        if (before.Name == parent) openParent();
        else if (HomeScenes.Contains(before.Name)) GoToReturnScene(redirect: true);
        else before.Open();
        // The previous page may have redirected the player to a third page. Remove the other
        // two from the history, so that going back doesn't lead to them again.
        var first = Math.Max(here - 1, 0);
        if (first < Trail.Count - 1) Trail.RemoveRange(first, Trail.Count - 1 - first);
    }

    /// <summary>Adds a scene to the history. If it is there already, everything after it is removed, so that going back never leads in circles.</summary>
    static void Follow<T>(string sceneName, T context) where T : SceneContextBase
    {
        if (IsFooterTransition || HomeScenes.Contains(sceneName)) Trail.Clear();
        else if (!TransientScenes.Contains(context.SourceSceneName))
        {
            var next = Trail.FindLastIndex(page => page.Name == context.SourceSceneName) + 1;
            Trail.RemoveRange(next, Trail.Count - next);
        }
        if (TransientScenes.Contains(sceneName)) return;
        if (Trail.FindIndex(page => page.Name == sceneName) is >= 0 and var known) Trail.RemoveRange(known, Trail.Count - known);
        Trail.Add((sceneName, () => ChangeScene((T)ContextForReturn(sceneName, context), sceneName)));
    }

    /// <summary>Returns the context with which to reopen a page: with the player's last choice, but without what should happen only once.</summary>
    static SceneContextBase ContextForReturn(string sceneName, SceneContextBase context)
    {
        var chosen = Chosen.GetValueOrDefault(sceneName);
        return context switch
        {
            DeckSceneContext deck => deck with { DeckNumber = Decks(sceneName).LastShownDeckId },
            ShopSceneContext shop => shop with { OpensPurchaseDirectly = false },
            TrainingStageSceneContext training => training with { ShowsBoost = false, ReturnStageDetail = null },
            CharacterLevelUpgradeSceneContext courier => courier with { SelectCharacterUniqId = chosen },
            CharacterLimitBreakUpgradeSceneContext courier => courier with { SelectCharacterUniqId = chosen },
            CharacterSkillUpgradeSceneContext courier => courier with { SelectCharacterUniqId = chosen },
            CharacterAwakeningTopSceneContext courier => courier with { CharacterUniqId = chosen },
            SupportCardLevelUpgradeSceneContext card => card with { SupportCardUniqId = chosen },
            SupportCardLimitBreakUpgradeSceneContext card => card with { SupportCardUniqId = chosen },
            _ => context,
        };
    }

    static IDeckEditStore Decks(string sceneName) =>
        sceneName == SceneNames.OutGameTeamDeck ? TeamDeckStore.Instance : DeckStore.Instance;
}
