using Ostra.Stores;

namespace Ostra.OutGame.Mission.View;

/// <summary>Opens the scene where a mission can be done, if it is available at the moment.</summary>
static class MissionRoutes
{
    const int SkillDeckId = 1;
    /// <summary>The value in master data for missions that don't belong to a scene.</summary>
    const string NoScene = "0";

    public static void Follow(string scene)
    {
        if (IsOpen(scene)) SceneNavigator.OpenDeepLink(scene);
    }

    public static bool IsOpen(string scene) => scene switch
    {
        NoScene => false,
        SceneNames.MarathonEventMap => MarathonMasterAPI.GetOpenMarathonEntities().Count > 0,
        SceneNames.RaidEventTop => RaidMasterAPI.GetCurrentRaidBase() is not null,
        SceneNames.IdleEventTop => IdleEventAPI.GetOpenEvent() is not null,
        SceneNames.OutGameSkillDeck or SceneNames.OutGameSkillDeckGachaTop => SkillDeckPartMasterAPI.IsSkillDeckReleased(SkillDeckId),
        SceneNames.OutGameMiniGameTop => MiniGameMapIconStore.IsIconPeriod && !MiniGameMapIconStore.Instance.AllInMaintenance,
        _ => true,
    };
}
