using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>Raises skills with road manuals.</summary>
public sealed class CharacterSkillUpgradeBaseView : UpgradeMainView
{
    CommonButton _awakeningConditionButton = null!;
    CharacterSkillUpgradeStatusView _statusView = null!;
    SkillUpgradeItemView _skillUpgradeItemView = null!;

    static SkillUpgradeStore Store => SkillUpgradeStore.Instance;

    protected override ItemType Kind => ItemType.Character;
    protected override string UpgradeLabel => "character-skill-upgrade-base-view-button-upgrade";

    /// <summary>The selected courier if it can still be awakened, otherwise the one that the player came for.</summary>
    protected override int CharacterToAwaken => CharacterAPI.GetDetail(SelectedUniqId) is { CanAwakenFurther: true } ? SelectedUniqId : base.CharacterToAwaken;

    protected override void Bind()
    {
        _statusView.Setup();
        BindAwakening(_awakeningConditionButton);
        BindChoice();
        Store.OnStatus.Subscribe(shown =>
        {
            _awakeningConditionButton.Node.Active = shown.CanAwaken;
            _statusView.Show(shown.UniqId, shown.PieceColor, shown.Name, shown.Skill);
        }).AddTo(this);
        Store.OnPreviewLevel.Subscribe(_statusView.Preview).AddTo(this);
        Store.OnFixSkillLevel.Subscribe(level =>
        {
            _statusView.FixSkillLevel(level);
            Complete();
        }).AddTo(this);
    }

    void BindChoice()
    {
        var choice = _skillUpgradeItemView;
        choice.Setup();
        choice.OnSetButtonEnable.Subscribe(state => ShowState(state.HasItems, state.HasCoins, state is (true, true, false))).AddTo(this);
        choice.OnSetAfterLevel.Subscribe(_ => EventBus.Instance.Publish(new PreviewSkillLevelAction())).AddTo(this);
        CurrencyWalletStore.Instance.OstraCoin.Subscribe(choice.SetOstraCoin).AddTo(this);
        Store.OnShowUpgrade.Subscribe(choice.Show).AddTo(this);
        Store.RequiredItems.Skip(1).Subscribe(choice.SetRequiredItems).AddTo(this);
        Store.OnConfirm.Subscribe(choice.ShowConfirmPopup).AddTo(this);
    }

    protected override void OnSelected(CharacterInventoryItemDto item) =>
        EventBus.Instance.Publish(new SelectSkillUpgradeCharacterAction(item.Thumbnail.ItemId));
    protected override void StartMaterialSelect() => EventBus.Instance.Publish(new ShowSkillUpgradeAction(SelectedUniqId));
    protected override void RequestConfirm() => EventBus.Instance.Publish(new RequestSkillUpgradeConfirmAction());
    protected override void OnReturnToList() => EventBus.Instance.Publish(new ResetSkillUpgradeAction(SelectedUniqId));
}
