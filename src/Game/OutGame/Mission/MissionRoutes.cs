using Ostra.OutGame.Map;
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
            case SceneNames.OutGameMap: MapUIView.Go(scene, new MapSceneContext(Here, 0, false, false, null)); break;
            case SceneNames.OutGameTrainingStage: MapUIView.Go(scene, new TrainingStageSceneContext(Here, false)); break;
            case SceneNames.OutGameGachaTop: MapUIView.Go(scene, new GachaTopSceneContext(Here, 0)); break;
            case SceneNames.OutGameCharacterTop: MapUIView.Go(scene, new CharacterTopSceneContext(Here)); break;
            case SceneNames.Hideout: MapUIView.Go(scene, new HideoutSceneContext(Here)); break;
            case SceneNames.OutGameFriend: MapUIView.Go(scene, new FriendMenuSceneContext(Here)); break;
            case SceneNames.MarathonEventMap when MarathonMasterAPI.GetOpenMarathonEntities() is [{ MarathonId: > 0 and var marathon }, ..]:
                var areas = MarathonMasterAPI.GetMarathonDetailEntities(marathon, includeOutOfPeriod: false).Select(area => area.MarathonDetailId).ToList();
                MapUIView.Go(scene, new MarathonEventMapSceneContext(Here, marathon, areas, 0, false, false, null));
                break;
            case SceneNames.RaidEventTop when RaidMasterAPI.GetCurrentRaidBase() is { RaidId: > 0 and var raid }:
                MapUIView.Go(scene, new RaidEventTopSceneContext(SceneNames.OutGameMap, raid, 0, false, false, null));
                break;
            case SceneNames.IdleEventTop when IdleEventAPI.GetOpenEvent() is { IdleId: > 0 and var idle }:
                MapUIView.Go(scene, new IdleEventTopSceneContext(SceneNames.OutGameMap, idle, 0, null));
                break;
            case SceneNames.OutGameSkillDeck or SceneNames.OutGameSkillDeckGachaTop when SkillDeckPartMasterAPI.IsSkillDeckReleased(BikeTuning): MapUIView.Go(scene, new CharacterTopSceneContext(Here)); break;
            case SceneNames.OutGameMiniGameTop when AreMiniGamesOpen(): MapUIView.Go(scene, new MiniGameTopSceneContext(Here)); break;
        }
    }

    static bool AreMiniGamesOpen()
    {
        MiniGameMapIconStore.Instance.Initialize();
        return MiniGameMapIconStore.IsIconPeriod && !MiniGameMapIconStore.Instance.AllInMaintenance;
    }
}
