using Ostra.OutGame.Shop;
using Ostra.OutGame.Trade;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Exchange;

/// <summary>A shop in which all offers cost the same kind of item. It is reached from the market and from festivals.</summary>
public sealed class LimitedExchangeSceneStarter : TownSceneStarter<LimitedExchangeSceneContext>
{
    LimitedExchangeRootView _rootView = null!;

    protected override HeaderDisplayMode Header => HeaderDisplayMode.SeparateCoinOnly;
    protected override string Music => MarketMusic;
    protected override LimitedExchangeSceneContext CreateDefaultContext() => new();

    protected override void SetUp()
    {
        _rootView.Setup();
        LimitedExchangeStore.Instance.Initialize();
    }
}

public sealed class LimitedExchangeRootView : SimpleRootView;

public sealed class LimitedExchangeMainView : SimpleViewBase
{
    const string Texts = "limited-exchange-main-view-";

    Image _headerImage = null!, _costItemImage = null!;
    Text _titleText = null!, _emptyItemText = null!, _playerPointText = null!;
    Node _playerPointObject = null!;
    LimitedExchangeItemController _itemController = null!;
    CommonButton _backButton = null!, _getMoreButton = null!;

    public override void Setup()
    {
        var store = LimitedExchangeStore.Instance;
        store.LineupLoaded.Subscribe(Open).AddTo(this);
        store.LineupUpdated.Subscribe(exchange => ShowItems(exchange, isNew: false)).AddTo(this);
        store.CostItemAmount.Subscribe(amount => _playerPointText.Value = $"{amount:N0}").AddTo(this);
        store.ItemDetailPublished.Subscribe(offer =>
        {
            var popup = AppServices.PopupProvider.Provide<LimitedExchangeConfirmPopup>();
            popup.Setup(offer);
            popup.YesButtonInput.OnClickOnce.Subscribe(_ => Node.Run(() => BuyAsync(offer.Item, popup.BuyCount))).AddTo(popup);
        }).AddTo(this);
        store.BuyFailed.Subscribe(_ => Notices.Tell(LocalizedText.Get(Texts + "buy-fail-popup-title"),
            LocalizedText.Get(Texts + "buy-fail-popup-content"))).AddTo(this);
        store.BuyCompleted.Subscribe(result =>
        {
            var isTicket = TradeTicketButton.IsTicket(result.Item.Thumbnail);
            var popup = TellDone("-with-count", isTicket ? LocalizedText.Get("label-trade-ticket-button") : "", result.Item.Name,
                result.BuyCount);
            popup.OnClose.Subscribe(_ => EventBus.Instance.Publish(new PreviewLimitedExchangeItemAction(result.Item))).AddTo(this);
            popup.YesButtonInput.OnClickOnce.Subscribe(_ => TradeTicketButton.Go(result.Item.Thumbnail)).AddTo(popup);
        }).AddTo(this);
        store.EffectRequested.Subscribe(entrance =>
        {
            var popup = AppServices.PopupProvider.Provide<TradeItemEffectPopup>();
            popup.OnClose.Subscribe(_ => TellDone("", "", entrance.Name)).AddTo(this);
            popup.Setup(entrance);
        }).AddTo(this);
        _emptyItemText.Node.Active = true;
        _playerPointObject.Active = false;
        _getMoreButton.Node.Active = false;
        _getMoreButton.WhenTapped(() => SceneNavigator.ChangeScene(new FesGachaTopSceneContext()));
        _backButton.Setup(SoundCatalogue.Se.Close);
        _backButton.OnClickOnce.Subscribe(_ => SceneNavigator.GoBack()).AddTo(this);
    }

    static Task BuyAsync(LimitedExchangeItemDto item, int count) =>
        DelayedLoadingScreen.CoverAsync(EventBus.Instance.PublishAsync(new BuyLimitedExchangeItemAction(item, count)));

    static CommonPopup TellDone(string kind, string yes, params object[] values)
    {
        var popup = AppServices.PopupProvider.Provide<CommonPopup>();
        popup.Setup(LocalizedText.Get(Texts + "complete-popup-title"),
            LocalizedText.Format(Texts + "complete-popup-content" + kind, values), yes, PopupTexts.Close);
        return popup;
    }

    void Open(LimitedExchangeShopDto exchange)
    {
        _titleText.Value = exchange.Title;
        if (ResourceLoader.LoadFesExchangeBanner(exchange.LimitedExchangeId) is { } banner) _headerImage.Sprite = banner;
        if (exchange.Items is [var first, ..])
        {
            _playerPointObject.Active = true;
            _costItemImage.Sprite = ResourceLoader.LoadGenericItemSprite(first.CostItemType, first.CostItemOptionId);
            _getMoreButton.Node.Active = first.CostItemType == ItemType.FesGachaCoin
                && FesGachaMasterAPI.GetOpenFesGachaEntity() is not null;
        }
        ShowItems(exchange, isNew: true);
    }

    void ShowItems(LimitedExchangeShopDto exchange, bool isNew)
    {
        _itemController.Open(exchange.Items, isNew);
        _emptyItemText.Node.Active = exchange.Items.Count == 0;
    }
}

public sealed class LimitedExchangeItemController
    : SelectableScrollListView.AnimationController<LimitedExchangeItemDto, LimitedExchangeItemCellView>
{
    protected override float CellViewSize => 112;

    protected override void OnCreate() =>
        OnSelectDefendChattering.WithSe(SoundCatalogue.Se.Collect)
            .Subscribe(cell => EventBus.Instance.Publish(new ShowLimitedExchangeItemAction(cell.Data))).AddTo(this);
}

/// <summary>An offer, which can have an advertising text.</summary>
public sealed class LimitedExchangeItemCellView : OfferCellView<LimitedExchangeItemDto, LimitedExchangeItemCellView>
{
    const string Texts = "limited-exchange-item-cell-view-";

    Node _appealTextObject = null!, _appealGround = null!;
    Text _appealText = null!;

    public override void SetData(LimitedExchangeItemDto? item)
    {
        base.SetData(item);
        if (item is null) return;
        var hasAppeal = item.AppealText is not ("" or AppConstants.UnsetText);
        _appealTextObject.Active = hasAppeal;
        _appealGround.Active = hasAppeal;
        _appealText.Value = item.AppealText;
        // The description of the offer tells more than the usual details, for example what a ticket can bring.
        var hasUsualDetails = item.Thumbnail.ItemType is ItemType.Character or ItemType.SupportCard or ItemType.Emblem;
        _thumb.Detail = hasUsualDetails ? null : ShowDescription;
        Show(item.Thumbnail, item.Amount, item.Name,
            ShopTexts.Remaining(Texts, item.MaxBuyableCount, item.RemainingCount, item.ResetBuyableCountType, "-zero",
                Texts + "reset-unit-"));
        ShowPrice(ShopTexts.CurrencyName(item.CostItemType, item.CostItemOptionId), item.CostItemType, item.CostItemOptionId, item.CostItemValue,
            LimitedExchangeStore.Instance.CostItemAmount.CurrentValue,
            item.MaxBuyableCount == 0 || item.RemainingCount > 0);

        void ShowDescription() =>
            AppServices.PopupProvider.Provide<LimitedExchangeItemDetailPopup>().Setup(item.Thumbnail, item.Amount, item.Description);
    }
}

public sealed class LimitedExchangeConfirmPopup : ExchangeCountPopup
{
    public void Setup(LimitedExchangeConfirmDto offer)
    {
        var item = offer.Item;
        Ask(LocalizedText.Format("limited-exchange-confirm-popup-description",
                TextFormat.InSentence(ShopTexts.CurrencyName(item.CostItemType, item.CostItemOptionId))),
            new(item.Name, item.Thumbnail, item.Amount, item.CostItemValue, offer.OwnedCount, offer.CostCountBefore),
            (item.CostItemType, item.CostItemOptionId), item.MaxBuyableCount > 0 ? item.RemainingCount : null);
    }
}

public sealed class LimitedExchangeItemDetailPopup : ClosePopup
{
    Text _name = null!, _amount = null!, _description = null!;
    Thumb _thumb = null!;

    public void Setup(ThumbnailDto item, int amount, string description)
    {
        _name.Value = RewardLookup.GetName(item.ItemType, item.ItemId);
        _amount.Value = $"{amount:N0}";
        _description.Value = description;
        _thumb.Setup(item.ItemType, item.ItemId, ThumbFrames.Of(item.ItemType, item.BackgroundRarity));
        Setup(useDefaultButtonSE: true);
    }
}
