using Ostra.OutGame.Map;
using Ostra.Stores;
using Ostra.UI;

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
            case SceneNames.OutGameMap: Doors.Enter(new MapSceneContext(Here, 0, false, false, null)); break;
            case SceneNames.OutGameTrainingStage: Doors.Enter(new TrainingStageSceneContext(Here, false)); break;
            case SceneNames.OutGameGachaTop: Doors.Enter(new GachaTopSceneContext(Here, 0)); break;
            case SceneNames.OutGameCharacterTop: Doors.Enter(new CharacterTopSceneContext(Here)); break;
            case SceneNames.Hideout: Doors.Enter(new HideoutSceneContext(Here)); break;
            case SceneNames.OutGameFriend: Doors.Enter(new FriendMenuSceneContext(Here)); break;
            case SceneNames.MarathonEventMap when MarathonMasterAPI.GetOpenMarathonEntities() is [{ MarathonId: > 0 and var marathon }, ..]:
                var areas = MarathonMasterAPI.GetMarathonDetailEntities(marathon, includeOutOfPeriod: false).Select(area => area.MarathonDetailId).ToList();
                Doors.Enter(new MarathonEventMapSceneContext(Here, marathon, areas, 0, false, false, null));
                break;
            case SceneNames.RaidEventTop when RaidMasterAPI.GetCurrentRaidBase() is { RaidId: > 0 and var raid }:
                Doors.Enter(new RaidEventTopSceneContext(SceneNames.OutGameMap, raid, 0, false, false, null));
                break;
            case SceneNames.IdleEventTop when IdleEventAPI.GetOpenEvent() is { IdleId: > 0 and var idle }:
                Doors.Enter(new IdleEventTopSceneContext(SceneNames.OutGameMap, idle, 0, null));
                break;
            case SceneNames.OutGameSkillDeck when SkillDeckPartMasterAPI.IsSkillDeckReleased(BikeTuning): Doors.Enter(new SkillDeckSceneContext(Here)); break;
            case SceneNames.OutGameSkillDeckGachaTop when SkillDeckPartMasterAPI.IsSkillDeckReleased(BikeTuning): Doors.Enter(new SkillDeckPartsGachaSceneContext(Here, 0)); break;
            case SceneNames.OutGameMiniGameTop when AreMiniGamesOpen(): Doors.Enter(new MiniGameTopSceneContext(Here)); break;
        }
    }

    static bool AreMiniGamesOpen()
    {
        MiniGameMapIconStore.Instance.Initialize();
        return MiniGameMapIconStore.IsIconPeriod && !MiniGameMapIconStore.Instance.AllInMaintenance;
    }
}
