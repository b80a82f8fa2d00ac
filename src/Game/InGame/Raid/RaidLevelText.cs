using Ostra.UI;

namespace Ostra.InGame.View;

/// <summary>How hard a level of the Big Job is, in painted letters.</summary>
public static class RaidLevelText
{
    public static void Show(Image image, int raidStageId)
    {
        var folder = BoardModel.IsInit && BoardModel.Instance.CurrentEventMaster?.RaidLevelTextPath is { Length: > 1 } own ? own : "Text";
        PaintedName.Show(image, ResourceLoader.LoadRaidStageLevelText(raidStageId, folder),
            LocalizedText.Get($"label-boss-appear-raid-level-{RaidStageMasterAPI.GetStageByRaidStageId(raidStageId)?.StageLevel}"));
    }
}
