using Ostra.Stores;

namespace Ostra.OutGame.Mission.View;

/// <summary>Where a mission can be done. What isn't open at the moment leads nowhere.</summary>
static class MissionRoutes
{
    const int BikeTuning = 1;

    public static void Follow(string scene)
    {
        if (IsOpen(scene)) SceneNavigator.OpenDeepLink(scene);
    }

    static bool IsOpen(string scene) => scene switch
    {
        SceneNames.MarathonEventMap => MarathonMasterAPI.GetOpenMarathonEntities().Count > 0,
        SceneNames.RaidEventTop => RaidMasterAPI.GetCurrentRaidBase() is not null,
        SceneNames.IdleEventTop => IdleEventAPI.GetOpenEvent() is not null,
        SceneNames.OutGameSkillDeck or SceneNames.OutGameSkillDeckGachaTop => SkillDeckPartMasterAPI.IsSkillDeckReleased(BikeTuning),
        SceneNames.OutGameMiniGameTop => MiniGameMapIconStore.IsIconPeriod && !MiniGameMapIconStore.Instance.AllInMaintenance,
        _ => true,
    };
}
