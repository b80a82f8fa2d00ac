namespace Ostra;

/// <summary>Links from news, banners and messages: a scene's name and a text that says what to open there.</summary>
public static partial class SceneNavigator
{
    static readonly Dictionary<string, ShopCategory> ShopTabScenes = new()
    {
        ["OutGame_Shop_pack"] = ShopCategory.Pack,
        ["OutGame_Shop_set"] = ShopCategory.Set,
        ["OutGame_Shop_furniture"] = ShopCategory.Furniture,
        ["OutGame_Shop_others"] = ShopCategory.Other,
        ["OutGame_Shop_item"] = ShopCategory.Item,
    };

    /// <summary>A name that leads nowhere does nothing.</summary>
    public static void OpenDeepLink(string sceneName, string source, string parameter)
    {
        switch (sceneName)
        {
            case SceneNames.OutGameMap
                or SceneNames.OutGameTutorialMap: Change(new MapSceneContext(source, Number(parameter), false, false, null)); break;
            case SceneNames.OutGameCharacterTop: Change(new CharacterTopSceneContext(source)); break;
            case SceneNames.OutGameCharacterDetail: OpenSubScene(sceneName,
                new CharacterDetailSceneContext(source, Number(parameter))); break;
            case SceneNames.OutGameSupportCardDetail: OpenSubScene(sceneName,
                new SupportCardDetailSceneContext(source, Number(parameter))); break;
            case SceneNames.OutGameUserProfile: OpenSubScene(sceneName, new UserProfileSceneContext(source, parameter)); break;
            case SceneNames.OutGameTrainingStage: Change(new TrainingStageSceneContext(source, false)); break;
            case SceneNames.OutGameGachaTop: Change(new GachaTopSceneContext(source, Digits(parameter))); break;
            case SceneNames.OutGameFesGachaTop: Change(new FesGachaTopSceneContext(source)); break;
            case SceneNames.OutGameCollecting: Change(new CollectingSceneContext(source)); break;
            case SceneNames.OutGameSpecialPage: Change(new SpecialPageSceneContext(source)); break;
            case SceneNames.MiniInGameTop: Change(new MiniInGameTopSceneContext(source, Number(parameter))); break;
            case SceneNames.MarathonEventMap:
                var marathon = MarathonMasterAPI.GetOpenMarathonEntities().FirstOrDefault()?.MarathonId ?? 0;
                var areas = MarathonMasterAPI.GetMarathonDetailEntities(marathon, includeOutOfPeriod: false)
                    .Select(row => row.MarathonDetailId).ToList();
                Change(new MarathonEventMapSceneContext(source, marathon, areas, 0, false, false, null));
                break;
            case SceneNames.RaidEventTop:
                Change(new RaidEventTopSceneContext(source, RaidMasterAPI.GetCurrentRaidBase()?.RaidId ?? 0, 0, false, false, null));
                break;
            case SceneNames.IdleEventTop: Change(new IdleEventTopSceneContext(source, IdleEventAPI.GetOpenEvent()?.IdleId ?? 0, 0,
                null)); break;
            case var tab when ShopTabScenes.TryGetValue(tab, out var category):
                ChangeScene(new ShopSceneContext(source, category, Digits(parameter), false));
                break;
        }

        void Change<T>(T context) where T : SceneContextBase => ChangeScene(context, sceneName);
    }
}
