using Ostra.Stores;

namespace Ostra.OutGame.Character;

public sealed class CharacterLimitBreakUpgradeBaseView : LimitBreakUpgradeBaseView<CharacterLimitBreakStore>
{
    CommonButton _awakeningConditionButton = null!;
    CharacterLimitBreakUpgradeStatusView _statusView = null!;

    protected override ItemType Kind => ItemType.Character;
    protected override string UpgradeLabel => "character-limit-break-upgrade-base-view-button-limit-break";

    protected override void Bind()
    {
        base.Bind();
        BindAwakening(_awakeningConditionButton);
        Store.OnShowStatus.Subscribe(shown =>
        {
            _awakeningConditionButton.Node.Active = shown.Status.CanAwakenFurther;
            _statusView.Show(shown.UniqId, shown.Status);
        }).AddTo(this);
        Store.OnPreview.Subscribe(preview => _statusView.Preview(preview.Status)).AddTo(this);
        Store.OnLimitBreakCompleted.Subscribe(done =>
        {
            _statusView.FixParameter(done.Status);
            Complete();
        }).AddTo(this);
    }

    protected override void StartMaterialSelect() => EventBus.Instance.Publish(new StartCharacterLimitBreakAction(SelectedUniqId));
    protected override void RequestPreview() => EventBus.Instance.Publish(new PreviewCharacterLimitBreakAction(SelectedUniqId));
    protected override void OnReturnToList() => EventBus.Instance.Publish(new ShowCharacterLimitBreakStatusAction(SelectedUniqId));
}
