using Ostra.OutGame.Shop;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Exchange;

/// <summary>Lists what an event offers for the points or items earned in it.</summary>
public sealed class ExchangePopup : ClosePopup
{
    Text _name = null!, _term = null!, _pointName = null!, _playerPoint = null!, _costItemUnit = null!;
    Image _costItemImage = null!;
    Node _playerPointObject = null!;
    ExchangeItemController _itemController = null!;

    public void Setup(ExchangeShopDto exchange)
    {
        _name.Value = exchange.Title;
        _term.Node.Active = exchange.ClosingDate.Length > 0;
        if (_term.Node.Active)
            _term.Value = LocalizedText.Format("exchange-popup-term", TimeUtility.FormatDateTime(exchange.ClosingDate, withZone: true));
        _closeButton.Setup(SoundCatalogue.Se.Close);
        _itemController.OnSelectDefendChattering.WithSe(SoundCatalogue.Se.Collect)
            .Subscribe(cell => EventBus.Instance.Publish(new SelectExchangeItemAction(cell.Data))).AddTo(this);
        OnClose.Subscribe(_ => EventBus.Instance.Publish(new RefreshExchangeEventAction()));
        ShowBalance(exchange);
        _itemController.Open(exchange.Items);
        Setup(useDefaultButtonSE: true);
    }

    public void ReloadItemList(ExchangeShopDto exchange)
    {
        ShowBalance(exchange);
        _itemController.Open(exchange.Items, isNew: false);
    }

    void ShowBalance(ExchangeShopDto exchange)
    {
        var balance = ExchangeStore.BalanceOf(exchange);
        var id = exchange.CostItemOptionId;
        var type = balance.Type;
        _playerPointObject.Active = type != ItemType.None;
        if (type == ItemType.None) return;
        var (name, unit) = exchange.ExchangeType switch
        {
            ExchangeType.IdleEvent => (LocalizedText.Get("exchange-idle-event"), LocalizedText.Get("exchange-cost-item-event-point-unit")),
            ExchangeType.MarathonEvent =>
                (LocalizedText.Get("exchange-marathon-event"), LocalizedText.Get("exchange-cost-item-event-point-unit")),
            _ => (RewardLookup.GetName(type, id), RewardLookup.GetUnitWord(type, id)),
        };
        _pointName.Value = LocalizedText.Format("exchange-cost-item-possession", TextFormat.InSentence(name));
        _costItemUnit.Value = unit;
        _playerPoint.Value = $"{balance.Amount:N0}";
        _costItemImage.Sprite = ResourceLoader.LoadGenericItemSprite(type, id);
    }
}

public sealed class ExchangeItemController : SelectableScrollListView.AnimationController<ExchangeItemDto, ExchangeItemCellView>
{
    float _itemCellSize = 116;

    protected override float CellViewSize => _itemCellSize;
}

/// <summary>An offer of the exchange. A locked one is covered by a panel that shows the item and what the player still has to do.</summary>
public sealed class ExchangeItemCellView : OfferCellView<ExchangeItemDto, ExchangeItemCellView>
{
    Text _lockText = null!, _lockedName = null!;
    RewardItemThumbView _lockedThumb = null!;
    Node _lockObject = null!;

    public override void SetData(ExchangeItemDto? item)
    {
        base.SetData(item);
        if (item is null) return;
        _lockObject.Active = item.LockText.Length > 0;
        _lockText.Value = item.LockText;
        _lockedName.Value = item.Name;
        _lockedThumb.Setup(item.Thumbnail, item.Amount);
        if (_lockObject.Active) Show(item.Thumbnail, item.Amount, "", "");
        else Show(item.Thumbnail, item.Amount, item.Name,
            ShopTexts.Remaining(ShopTexts.Exchange, item.MaxBuyableCount, item.RemainingCount, item.ResetBuyableCountType));
        var isUnlimited = item.MaxBuyableCount == 0;
        ShowPrice(ShopTexts.Cost(ShopTexts.Exchange, item.CostItemType), item.CostItemType, item.CostItemOptionId, item.CostItemValue,
            ExchangeStore.HeldCost(item), isUnlimited || item.RemainingCount > 0, tellsLack: isUnlimited, isLocked: _lockObject.Active);
    }
}
