using Ostra.Stores;

namespace Ostra.OutGame.Mission.View;

/// <summary>Where a mission can be done. What isn't open at the moment leads nowhere.</summary>
static class MissionRoutes
{
    const string Here = SceneNames.OutGameMission;
    const int BikeTuning = 1;

    public static void Follow(string scene)
    {
        switch (scene)
        {
            case SceneNames.OutGameMap: SceneNavigator.ChangeScene(new MapSceneContext(Here, 0, false, false, null)); break;
            case SceneNames.OutGameTrainingStage: SceneNavigator.ChangeScene(new TrainingStageSceneContext(Here, false)); break;
            case SceneNames.OutGameGachaTop: SceneNavigator.ChangeScene(new GachaTopSceneContext(Here, 0)); break;
            case SceneNames.OutGameCharacterTop: SceneNavigator.ChangeScene(new CharacterTopSceneContext(Here)); break;
            case SceneNames.Hideout: SceneNavigator.ChangeScene(new HideoutSceneContext(Here)); break;
            case SceneNames.OutGameFriend: SceneNavigator.ChangeScene(new FriendMenuSceneContext(Here)); break;
            case SceneNames.MarathonEventMap when MarathonMasterAPI.GetOpenMarathonEntities() is [{ MarathonId: > 0 and var marathon }, ..]:
                var areas = MarathonMasterAPI.GetMarathonDetailEntities(marathon, includeOutOfPeriod: false).Select(area => area.MarathonDetailId).ToList();
                SceneNavigator.ChangeScene(new MarathonEventMapSceneContext(Here, marathon, areas, 0, false, false, null));
                break;
            case SceneNames.RaidEventTop when RaidMasterAPI.GetCurrentRaidBase() is { RaidId: > 0 and var raid }:
                SceneNavigator.ChangeScene(new RaidEventTopSceneContext(SceneNames.OutGameMap, raid, 0, false, false, null));
                break;
            case SceneNames.IdleEventTop when IdleEventAPI.GetOpenEvent() is { IdleId: > 0 and var idle }:
                SceneNavigator.ChangeScene(new IdleEventTopSceneContext(SceneNames.OutGameMap, idle, 0, null));
                break;
            case SceneNames.OutGameSkillDeck when SkillDeckPartMasterAPI.IsSkillDeckReleased(BikeTuning): SceneNavigator.ChangeScene(new SkillDeckSceneContext(Here)); break;
            case SceneNames.OutGameSkillDeckGachaTop when SkillDeckPartMasterAPI.IsSkillDeckReleased(BikeTuning): SceneNavigator.ChangeScene(new SkillDeckPartsGachaSceneContext(Here, 0)); break;
            case SceneNames.OutGameMiniGameTop when AreMiniGamesOpen(): SceneNavigator.ChangeScene(new MiniGameTopSceneContext(Here)); break;
        }
    }

    static bool AreMiniGamesOpen() => MiniGameMapIconStore.IsIconPeriod && !MiniGameMapIconStore.Instance.AllInMaintenance;
}
