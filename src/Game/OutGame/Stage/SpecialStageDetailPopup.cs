using Ostra.InGame.Define.Parameter;
using Ostra.Stores;

namespace Ostra.OutGame.Stage;

/// <summary>A stage of a series that is only available for some time.</summary>
public sealed class SpecialStageDetailPopup : StageDetailPopupBase
{
    Text _stageNumberBossLabel = null!, _stageNumberNormalLabel = null!;
    Node _bossTitle = null!, _normalTitle = null!;

    protected override void AskAbout(IEnemyParameter enemy) => EventBus.Instance.Publish(new ShowSpecialEnemyAction(enemy));

    public void Setup(SpecialStageDetail detail, StageDetailHeaderDto header)
    {
        _stageNumberBossLabel.Value = _stageNumberNormalLabel.Value = header.StageLabel;
        _bossTitle.Active = header.IsBoss;
        _normalTitle.Active = !header.IsBoss;
        SpecialStageStore.Instance.PlayBlocked.Subscribe(YesButton.SetInteractable).AddTo(this);
        Setup(new(StageType.Special, header.StageId), detail.Parameter, header, detail.Stage.Title, detail.Stamina, detail.Stage.Rewards,
            detail.Stage.Conditions);
    }
}
