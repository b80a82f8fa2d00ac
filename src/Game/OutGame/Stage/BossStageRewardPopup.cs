using Ostra.Stores;

namespace Ostra.OutGame.Stage;

/// <summary>Shows the rewards of an event's boss at each level. Collectibles are left out if today's limit for them is reached.</summary>
public sealed class BossStageRewardPopup : ClosePopup
{
    Node _listContent = null!;
    Template _cell = null!;

    public void Setup(StageKey stage)
    {
        foreach (var level in StageKind.Of(stage.Type).ListLevels(stage))
            _cell.Create<BossStageRewardCellView>(_listContent).Setup(stage with { Level = level });
        Setup(useDefaultButtonSE: true);
    }
}

public sealed class BossStageRewardCellView : Component
{
    Text _level = null!;
    Node _rewards = null!;
    Template _thumb = null!;

    public void Setup(StageKey stage)
    {
        _level.Value = stage.Type == StageType.Idle ? IdleEventTexts.GetText($"stage_level_label_{stage.Level}") : TextFormat.Level(stage.Level);
        foreach (var reward in StageKind.Of(stage.Type).PreviewRewards(stage).Where(CollectingStore.Instance.IsGiven))
            _thumb.Create<StageRewardItemThumbView>(_rewards).Setup(reward);
    }
}
