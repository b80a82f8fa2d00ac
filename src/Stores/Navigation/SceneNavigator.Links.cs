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

    /// <summary>Opens the scene of a link. Does nothing if the name is unknown.</summary>
    public static void OpenDeepLink(string sceneName, string parameter = "")
    {
        switch (sceneName)
        {
            case SceneNames.OutGameMap
                or SceneNames.OutGameTutorialMap:
                Change(new MapSceneContext(NumberText.OrZero(parameter)));
                break;
            case SceneNames.OutGameCharacterTop: Change(new CharacterTopSceneContext()); break;
            case SceneNames.OutGameCharacterDetail: OpenSubScene(new CharacterDetailSceneContext(NumberText.OrZero(parameter))); break;
            case SceneNames.OutGameSupportCardDetail: OpenSubScene(new SupportCardDetailSceneContext(NumberText.OrZero(parameter))); break;
            case SceneNames.OutGameUserProfile: OpenSubScene(new UserProfileSceneContext(parameter)); break;
            case SceneNames.OutGameTrainingStage: Change(new TrainingStageSceneContext(false)); break;
            case SceneNames.OutGameGachaTop: Change(new GachaTopSceneContext(Digits(parameter))); break;
            case SceneNames.OutGameFesGachaTop: Change(new FesGachaTopSceneContext()); break;
            case SceneNames.OutGameCollecting: Change(new CollectingSceneContext()); break;
            case SceneNames.OutGameSpecialPage: Change(new SpecialPageSceneContext()); break;
            case SceneNames.Hideout: Change(new HideoutSceneContext()); break;
            case SceneNames.OutGameFriend: Change(new FriendMenuSceneContext()); break;
            case SceneNames.OutGameSkillDeck: Change(new SkillDeckSceneContext()); break;
            case SceneNames.OutGameSkillDeckGachaTop: Change(new SkillDeckPartsGachaSceneContext(NumberText.OrZero(parameter))); break;
            case SceneNames.OutGameMiniGameTop: Change(new MiniGameTopSceneContext()); break;
            case SceneNames.MiniInGameTop: Change(new MiniInGameTopSceneContext(NumberText.OrZero(parameter))); break;
            case SceneNames.MarathonEventMap:
                var marathon = MarathonMasterAPI.GetOpenMarathonEntities().FirstOrDefault()?.MarathonId ?? 0;
                var areas = MarathonMasterAPI.GetMarathonDetailEntities(marathon, includeOutOfPeriod: false)
                    .Select(row => row.MarathonDetailId).ToList();
                Change(new MarathonEventMapSceneContext(marathon, areas));
                break;
            case SceneNames.RaidEventTop:
                Change(new RaidEventTopSceneContext(RaidMasterAPI.GetCurrentRaidBase()?.RaidId ?? 0));
                break;
            case SceneNames.IdleEventTop: Change(new IdleEventTopSceneContext(IdleEventAPI.GetOpenEvent()?.IdleId ?? 0)); break;
            case var tab when ShopTabScenes.TryGetValue(tab, out var category):
                ChangeScene(new ShopSceneContext(category, Digits(parameter), false));
                break;
        }

        void Change<T>(T context) where T : SceneContextBase => ChangeScene(context, sceneName);
    }
}
