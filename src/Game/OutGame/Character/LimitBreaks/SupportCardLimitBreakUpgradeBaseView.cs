using Ostra.Stores;

namespace Ostra.OutGame.Character;

public sealed class SupportCardLimitBreakUpgradeBaseView : LimitBreakUpgradeBaseView<SupportCardLimitBreakStore>
{
    SupportCardLimitBreakUpgradeStatusView _statusView = null!;

    protected override ItemType Kind => ItemType.SupportCard;
    protected override string UpgradeLabel => "support-card-limit-break-upgrade-base-view-button-limit-break";

    protected override void Bind()
    {
        base.Bind();
        Store.OnShowStatus.Subscribe(shown => _statusView.Show(shown.Card, shown.Status)).AddTo(this);
        Store.OnPreview.Subscribe(preview => _statusView.Preview(preview.Status)).AddTo(this);
        Store.OnLimitBreakCompleted.Subscribe(done =>
        {
            _statusView.FixParameter(done.Status);
            Complete();
        }).AddTo(this);
    }

    protected override void StartMaterialSelect() => EventBus.Instance.Publish(new StartSupportCardLimitBreakAction(SelectedUniqId));
    protected override void RequestPreview() => EventBus.Instance.Publish(new PreviewSupportCardLimitBreakAction(SelectedUniqId));
    protected override void OnReturnToList() => EventBus.Instance.Publish(new ShowSupportCardLimitBreakStatusAction(SelectedUniqId));
}
