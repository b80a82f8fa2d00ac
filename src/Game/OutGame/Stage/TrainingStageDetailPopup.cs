using Ostra.InGame.Define.Parameter;
using Ostra.Stores;

namespace Ostra.OutGame.Stage;

/// <summary>A training stage. A boost or the platinum pass make it give more and cost nothing.</summary>
public sealed class TrainingStageDetailPopup : StageDetailPopupBase
{
    Text _stageLevelLabel = null!, _trainingBoostText = null!;
    Node _trainingBoost = null!;

    protected override int StaminaCost => IsBoosted ? 0 : 1;

    static bool IsBoosted => Boost != TrainingBoostKind.None;
    static TrainingBoostKind Boost => TrainingStageStore.Instance.DropState.CurrentValue.Kind;
    static int ChallengesLeft => TrainingStageStore.Instance.Categories.CurrentValue
        .GetValueOrDefault(TrainingStageStore.Instance.SelectedType)?.RemainingChallenges.CurrentValue ?? 0;

    protected override void AskAbout(IEnemyParameter enemy) => EventBus.Instance.Publish(new ShowTrainingSkillDetailAction(enemy));

    public void Setup(TrainingStageDetail detail, StageDetailHeaderDto header)
    {
        _stageLevelLabel.Value = detail.LevelText;
        _trainingBoost.Active = IsBoosted;
        _trainingBoostText.Value = Boost switch
        {
            TrainingBoostKind.TrainingBoost => CommonTexts.GetText("invoke_training_boost_training_stage_detail_popup_desc"),
            TrainingBoostKind.PlatinumVipPass => CommonTexts.GetText("invoke_platinum_training_stage_detail_popup_desc"),
            TrainingBoostKind.TrainingBoostAndPlatinumVipPass =>
                CommonTexts.GetText("invoke_training_boost_platinum_training_stage_detail_popup_desc"),
            _ => "",
        };
        TrainingStageStore.Instance.IsInteractive.Subscribe(YesButton.SetInteractable).AddTo(this);
        Setup(new(StageType.Training, header.StageId), detail.Parameter, header, detail.SubTitle, detail.Stamina, detail.Rewards,
            detail.Stage.Conditions);
    }

    protected override void AskForSkip()
    {
        TrainingStageStore.Instance.CheckDay();
        base.AskForSkip();
    }

    protected override SkipClockConfirmDto Completed(SkipClockConfirmDto question) =>
        question with { TrainingCount = ChallengesLeft, IsBoostActive = IsBoosted };

    protected override void OnSkipped()
    {
        if (ChallengesLeft < 1) Hide();
    }
}
