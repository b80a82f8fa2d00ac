using Ostra.Stores;

namespace Ostra;

/// <summary>The ways back: to the page that led here, and at last to the map or the event's home where the player was before.</summary>
public static partial class SceneNavigator
{
    static readonly string[] HomeScenes = [SceneNames.MarathonEventMap, SceneNames.OutGameMap, SceneNames.RaidEventTop,
        SceneNames.IdleEventTop];
    static readonly string[] ReturnableScenes = [.. HomeScenes, SceneNames.OutGameLotteryTop, SceneNames.OutGameTrainingStage];

    /// <summary>They lead from one page to the next, and nobody goes back to them.</summary>
    static readonly string[] Passages =
    [
        SceneNames.OutGameTitle, SceneNames.OutGameOpeningStory, SceneNames.OutGameResourceDownload, SceneNames.InGame, SceneNames.RaidInGame,
        SceneNames.OutGameGacha, SceneNames.OutGameGachaResult, SceneNames.OutGameSkillDeckGachaResult,
        SceneNames.MarathonEventGachaResult, SceneNames.RaidEventGachaResult, SceneNames.MiniMergeInGame, SceneNames.MiniNutsInGame,
    ];

    /// <summary>From a home or a tab the pages that led here one after another, this one at the end, each with what opens it again.</summary>
    static readonly List<(string Name, Action Open)> Trail = [];

    /// <summary>Whom the player has chosen last on each page.</summary>
    static readonly Dictionary<string, int> Chosen = [];
    static readonly (string Name, SceneContextBase Context) Map = (SceneNames.OutGameMap, new MapSceneContext());
    static (string Name, SceneContextBase Context) _home = Map;

    /// <summary>Where the way back from a feature leads.</summary>
    public static (string Name, SceneContextBase Context) ReturnScene { get; private set; } = _home;

    /// <summary>A game that begins anew knows no way back but home.</summary>
    public static void ForgetWays()
    {
        Trail.Clear();
        Chosen.Clear();
        ReturnScene = _home = Map;
        _leftToPlay = null;
    }

    /// <summary>Only a few scenes can be returned to; others change nothing.</summary>
    public static void SetReturnScene(string sceneName, SceneContextBase context)
    {
        if (ReturnableScenes.Contains(sceneName)) ReturnScene = (sceneName, context);
        if (HomeScenes.Contains(sceneName)) _home = ReturnScene;
    }

    /// <summary>The event is over: its home is none any more.</summary>
    public static void CloseHome(string sceneName)
    {
        if (_home.Name == sceneName) _home = Map;
        if (ReturnScene.Name == sceneName) ReturnScene = Map;
    }

    /// <param name="redirect">To the map or the event's home, even if another page could be returned to.</param>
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

    /// <summary>The page from which the player came to this one; empty if that was a tab.</summary>
    public static string PageBefore => Trail.FindLastIndex(page => page.Name == Here) is > 0 and var here ? Trail[here - 1].Name : "";

    /// <summary>Whoever comes back to this page goes on with that one.</summary>
    public static void RememberChoice(int uniqId) => Chosen[Here] = uniqId;

    /// <summary>To where the player was before this page, else home.</summary>
    public static void GoBack() => GoBack("", () => GoToReturnScene(redirect: true));

    /// <inheritdoc cref="GoBack()"/>
    /// <param name="parent">Where the page belongs: opens as it is given here for whoever comes from it, or from nowhere.</param>
    public static void GoBack<T>(T parent) where T : SceneContextBase => GoBack(SceneAttribute.Of<T>(), () => ChangeScene(parent));

    static void GoBack(string parent, Action openParent)
    {
        var here = Trail.FindLastIndex(page => page.Name == Here);
        var before = here > 0 ? Trail[here - 1] : (Name: parent, Open: openParent);
        if (before.Name == parent) openParent();
        else if (HomeScenes.Contains(before.Name)) GoToReturnScene(redirect: true);
        else before.Open();
        // Wherever that has led, it doesn't lead back here.
        if (Math.Max(here - 1, 0) is var first && first < Trail.Count - 1) Trail.RemoveRange(first, Trail.Count - 1 - first);
    }

    /// <summary>Never in a circle: whoever comes to a scene again is as far as the first time.</summary>
    static void Follow<T>(string sceneName, T context) where T : SceneContextBase
    {
        if (IsFooterTransition || HomeScenes.Contains(sceneName)) Trail.Clear();
        else if (!Passages.Contains(context.SourceSceneName))
        {
            var next = Trail.FindLastIndex(page => page.Name == context.SourceSceneName) + 1;
            Trail.RemoveRange(next, Trail.Count - next);
        }
        if (Passages.Contains(sceneName)) return;
        if (Trail.FindIndex(page => page.Name == sceneName) is >= 0 and var known) Trail.RemoveRange(known, Trail.Count - known);
        Trail.Add((sceneName, () => ChangeScene((T)Again(sceneName, context), sceneName)));
    }

    /// <summary>As the player left it, and without what it should do only once.</summary>
    static SceneContextBase Again(string sceneName, SceneContextBase context)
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
