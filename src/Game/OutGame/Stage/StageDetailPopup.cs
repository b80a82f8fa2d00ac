using Ostra.InGame.Define.Parameter;
using Ostra.Stores;

namespace Ostra.OutGame.Stage;

/// <summary>The details of a stage on the map.</summary>
public sealed class StageDetailPopup : StageDetailPopupBase
{
    Text _stageNumberBossLabel = null!, _stageNumberNormalLabel = null!;
    Node _bossTitle = null!, _normalTitle = null!, _tapGuardForTutorial = null!;
    bool _isTutorial;

    /// <summary>Tutorial stages are free.</summary>
    protected override int StaminaCost => _isTutorial ? 0 : 1;

    protected override void AskAbout(IEnemyParameter enemy) => EventBus.Instance.Publish(new ShowMapSkillDetailAction(enemy));

    public void Setup(StageParameter stage, StageDetailHeaderDto header, string title, int stamina, IReadOnlyList<StageRewardDto> rewards,
        bool isTutorial)
    {
        _stageNumberBossLabel.Value = _stageNumberNormalLabel.Value = header.StageLabel;
        _bossTitle.Active = header.IsBoss;
        _normalTitle.Active = !header.IsBoss;
        _tapGuardForTutorial.Active = _isTutorial = isTutorial;
        Setup(new(StageType.Normal, header.StageId), stage, header, title, stamina, rewards, [], isTutorial);
    }
}
