namespace Ostra.OutGame.TrainingStage;

/// <summary>What a story has brought.</summary>
public sealed class StoryRewardPopup : ClosePopup
{
    Node _rewardRoot = null!;
    Template _rewardThumb = null!;

    public void Setup(IReadOnlyList<StageRewardDto> rewards)
    {
        foreach (var reward in rewards) _rewardThumb.Create<Stage.StageRewardItemThumbView>(_rewardRoot).Setup(reward);
        Setup(useDefaultButtonSE: true);
    }
}
