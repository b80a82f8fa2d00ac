using System.Globalization;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Trade;

/// <summary>The open trades. A trade leads to a list of what it offers, and from there to the details of an item, where the player can trade for it.</summary>
public sealed class TradeMainView : SimpleViewBase
{
    Text _emptyItemText = null!;
    TradeItemController _itemController = null!;
    CommonButton _backButton = null!;
    TradeItemSelectListPopup? _choice;

    /// <summary>The trade for which the player has come; 0 for none.</summary>
    public int WantedTrade { get; set; }

    public override void Setup()
    {
        var store = TradeStore.Instance;
        store.ItemSelectRequested.Subscribe(OpenChoice).AddTo(this);
        store.TradeItemDetailRequested.Subscribe(ShowTradeItemDetail).AddTo(this);
        store.TradeRewardPresented.Subscribe(ShowTradeEffect).AddTo(this);
        store.TradeFailed.Subscribe(_ => ErrorPopupUtility.ShowClosePopup(ErrorPopupTexts.DefaultErrorTitle,
            ExceptionTexts.DefaultExceptionMessage)).AddTo(this);
        store.TradeListPublished.Subscribe(OnTradeList).AddTo(this);
        EventBus.Instance.Publish(new ListTradesAction(WantedTrade));
        _backButton.Setup(SoundCatalogue.Se.Close);
        _backButton.OnClickOnce.Subscribe(_ => SceneNavigator.GoBack(new ShopSceneContext(ShopCategory.Pack, 0, false))).AddTo(this);
    }

    void OnTradeList(TradeListDto trades)
    {
        _itemController.SetUp(trades.Items, trades.SelectedTradeId);
        _emptyItemText.Node.Active = trades.Items.Count == 0;
    }

    void OpenChoice(TradeConfirmDto trade)
    {
        _choice = AppServices.PopupProvider.Provide<TradeItemSelectListPopup>();
        _choice.Setup(trade);
    }

    void ShowTradeItemDetail(TradeTargetDto target)
    {
        // Players who can't pay can still look at the details.
        Action? trade = _choice is { CanTrade: true } ? Trade : null;
        if (target.ItemType == ItemType.Character)
            AppServices.PopupProvider.Provide<CharacterDetailPopup>().OfferTrade(trade)
                .Setup(target.UniqId, target.Exp, target.LimitBreakCount, target.SkillLevel, target.Rarity, showIllustration: true);
        else if (target.ItemType == ItemType.SupportCard)
            AppServices.PopupProvider.Provide<SupportCardDetailPopup>().OfferTrade(trade).Setup(target.UniqId, target.SupportCardStatus);

        void Trade() => Offer(new(target.TradeId, target.ItemType, target.UniqId));
    }

    /// <summary>Trades for an item. If it would be of no use to the player, asks first.</summary>
    void Offer(TradeItemRef item)
    {
        if (TradeStore.Preview(item) is not { Ostra: > 0 } useless) Trade();
        else Notices.Ask(PopupTexts.Confirm, LocalizedText.Format("trade-item-useless-question", useless.Name, $"{useless.Ostra:N0}"), Trade,
            LocalizedText.Get("const-button-yes"), LocalizedText.Get("const-button-no"));

        void Trade() => Node.Run(() => RequestTrade(item));
    }

    async Task RequestTrade(TradeItemRef item)
    {
        if (!TradeStore.Instance.Select(item)) return;
        var isDone = false;
        using (TradeStore.Instance.TradeCompleted.Subscribe(_ => isDone = true))
            await LoadingScreen.Instance.CoverAsync(() => EventBus.Instance.PublishAsync(new ExecuteTradeAction(item), Node.Life));
        if (_choice.IsAlive()) _choice!.Hide();
        EventBus.Instance.Publish(new ListTradesAction(item.TradeId));
        if (isDone) EventBus.Instance.Publish(new ShowTradeRewardAction(item.ItemId, item.ItemType));
    }

    void ShowTradeEffect(TradeResultDto reward)
    {
        var popup = AppServices.PopupProvider.Provide<TradeItemEffectPopup>();
        var message = LocalizedText.Get(reward switch
        {
            { Ostra: > 0 } => "trade-item-useless-content",
            { ItemType: ItemType.Character } => "trade-item-character-content",
            _ => "trade-item-support-card-content",
        });
        popup.OnClose.Subscribe(_ => Notices.TellWithClose(LocalizedText.Get("trade-item-common-title"),
            string.Format(CultureInfo.CurrentCulture, message, reward.Name, $"{reward.Ostra:N0}"))).AddTo(this);
        popup.Setup(reward);
    }
}
