namespace Ostra.OutGame.TrainingStage;

/// <summary>Shows the rewards of a story.</summary>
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
