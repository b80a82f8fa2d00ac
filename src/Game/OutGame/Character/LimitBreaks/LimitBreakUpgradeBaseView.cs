using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>Breaks limits, which lets levels go higher.</summary>
public abstract class LimitBreakUpgradeBaseView<TStore> : UpgradeMainView where TStore : LimitBreakStore<TStore>, new()
{
    LimitBreakUpgradeItemView _limitBreakUpgradeItemView = null!;

    protected static TStore Store => LimitBreakStore<TStore>.Instance;

    protected override void Bind()
    {
        Store.Activate().AddTo(this);
        var choice = _limitBreakUpgradeItemView;
        choice.Setup();
        choice.OnSetButtonEnable.Subscribe(state => ShowState(state.HasItems, state.HasCoins, state is (true, true, false))).AddTo(this);
        choice.OnSetAfterLevel.Subscribe(_ => RequestPreview()).AddTo(this);
        CurrencyWalletStore.Instance.OstraCoin.Subscribe(choice.SetOstraCoin).AddTo(this);
        Store.OnStartLimitBreak.Subscribe(choice.Show).AddTo(this);
        Store.RequiredItems.Skip(1).Subscribe(choice.SetRequiredItems).AddTo(this);
        Store.OnConfirm.Subscribe(choice.ShowConfirmPopup).AddTo(this);
    }

    protected abstract void RequestPreview();
    protected override void RequestConfirm() => EventBus.Instance.Publish(new ConfirmLimitBreakAction());
}
