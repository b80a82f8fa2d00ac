using Ostra.Stores;

namespace Ostra.OutGame.Mission.View;

/// <summary>Where a mission can be done. What isn't open at the moment leads nowhere.</summary>
static class MissionRoutes
{
    const int BikeTuning = 1;
    /// <summary>Master data says so for missions that are done everywhere.</summary>
    const string Nowhere = "0";

    public static void Follow(string scene)
    {
        if (IsOpen(scene)) SceneNavigator.OpenDeepLink(scene);
    }

    public static bool IsOpen(string scene) => scene switch
    {
        Nowhere => false,
        SceneNames.MarathonEventMap => MarathonMasterAPI.GetOpenMarathonEntities().Count > 0,
        SceneNames.RaidEventTop => RaidMasterAPI.GetCurrentRaidBase() is not null,
        SceneNames.IdleEventTop => IdleEventAPI.GetOpenEvent() is not null,
        SceneNames.OutGameSkillDeck or SceneNames.OutGameSkillDeckGachaTop => SkillDeckPartMasterAPI.IsSkillDeckReleased(BikeTuning),
        SceneNames.OutGameMiniGameTop => MiniGameMapIconStore.IsIconPeriod && !MiniGameMapIconStore.Instance.AllInMaintenance,
        _ => true,
    };
}
