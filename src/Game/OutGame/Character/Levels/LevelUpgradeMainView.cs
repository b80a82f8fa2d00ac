/*
 * Runs the level-up flow between the store of TStore and the buttons. The recommend and confirm
 * requests go out on the EventBus, and the store answers with a state, a question or a result. A
 * yes to the question publishes ApplyExpAction, and the result that comes back starts PlayLevelUp
 * of the derived class.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>Raises levels with items that give experience.</summary>
public abstract class LevelUpgradeMainView<TStore> : UpgradeMainView where TStore : LevelUpgradeStore<TStore>, new()
{
    CommonTextButton _recommendButton = null!;
    Text _currentOstraCointText = null!, _needOstraCointText = null!;
    [States("Show", "Hide")]
    ClipPlayer _maxTextAnime = null!;
    MaterialSelectListView _materialSelectList = null!;

    protected static TStore Store => LevelUpgradeStore<TStore>.Instance;

    protected abstract void PlayLevelUp();

    protected override void Bind()
    {
        // The store's activation is tied to the life of this view.
        Store.Activate().AddTo(this);
        _recommendButton.OnClick.Where(_ => Store.CanRecommend)
            .Subscribe(_ => EventBus.Instance.Publish(new RequestRecommendLevelUpgradeAction())).AddTo(this);
        _materialSelectList.Setup(Store);
        CurrencyWalletStore.Instance.OstraCoin.Subscribe(coins => _currentOstraCointText.Value = $"{coins:N0}").AddTo(this);
        Store.NeedOstraCoin.Subscribe(coins => _needOstraCointText.Value = $"{coins:N0}").AddTo(this);
        // NothingItem fails the first flag and ShortageOstraCoin the second. The third is true for
        // None alone.
        Store.OnInvalidState.Subscribe(reason =>
            ShowState(reason != InvalidType.NothingItem, reason != InvalidType.ShortageOstraCoin, reason == InvalidType.None)).AddTo(this);
        Store.OnMaxLevelAlert.Subscribe(_ => _maxTextAnime.Play("Show")).AddTo(this);
        // A result of false is dropped, so the animation does not play without a new level.
        Store.OnConfirm.Where(isLevelUp => isLevelUp).Subscribe(_ => PlayLevelUp()).AddTo(this);
        Store.OnShowLevelUpgradeConfirmPopup.Subscribe(question => Ask(question.Upgrade, question.Items)).AddTo(this);
    }

    protected override void StartMaterialSelect()
    {
        // Clears a notice left from before, then shows it again if the level is already at its
        // maximum.
        _maxTextAnime.Play("Hide");
        EventBus.Instance.Publish(new RequestInvalidStateAction());
        if (Store.IsMaxLevel) _maxTextAnime.Play("Show");
    }

    protected override void RequestConfirm() => EventBus.Instance.Publish(new RequestLevelUpgradeConfirmPopupAction());

    void Ask(LevelUpgradeConfirmDto upgrade, IReadOnlyList<UseItemDto> items)
    {
        var popup = AppServices.PopupProvider.Provide<LevelUpgradeConfirmPopup>();
        popup.Setup(upgrade, items);
        // Bound to the popup, so an unanswered question leaves no subscription behind.
        popup.YesButtonInput.OnClickOnce.Subscribe(_ =>
        {
            AudioMixerOperator.PlaySe(SoundCatalogue.Se.Gauge);
            EventBus.Instance.Publish(new ApplyExpAction());
        }).AddTo(popup);
    }
}
