/*
 * Looks up the stage, then its raid and edition, to choose the folder of the level's image.
 */
namespace Ostra.InGame.View;

/// <summary>Shows the difficulty of a raid stage, in painted letters.</summary>
public static class RaidLevelText
{
    public static void Show(Image image, int raidStageId)
    {
        var stage = RaidStageMasterAPI.GetStageByRaidStageId(raidStageId);
        var edition = LimitedEditionAPI.GetCurrentEditionOf(StageType.Raid,
            RaidMasterAPI.GetRaidBase(stage?.RaidId ?? 0)?.LimitedEditionId ?? 0);
        // A path of one character, such as "0", counts as unset.
        var folder = edition?.RaidLevelTextPath is { Length: > 1 } own ? own : "Text";
        if (ResourceLoader.LoadRaidStageLevelText(raidStageId, folder) is { } level) image.Sprite = level;
    }
}
