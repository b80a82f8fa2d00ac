namespace Ostra.OutGame.TrainingStage;

/// <summary>What a story has brought.</summary>
public sealed class StoryRewardPopup : BasePopup
{
    Node _rewardRoot = null!;
    Template _rewardThumb = null!;
    CommonButton _closeButton = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(IReadOnlyList<StageRewardDto> rewards)
    {
        foreach (var reward in rewards) _rewardThumb.Create<Stage.StageRewardItemThumbView>(_rewardRoot).Setup(reward);
        Setup(useDefaultButtonSE: true);
    }
}
