using Ostra.Stores;

namespace Ostra.OutGame.Trade;

public sealed class TradeItemController : ScrollableListView.AnimationController<TradeCell, TradeItemCellView>
{
    float _itemCellSize = 136;

    protected override float CellViewSize => _itemCellSize;

    /// <param name="tradeId">The trade to scroll to; 0 for none.</param>
    public void SetUp(IReadOnlyList<TradeCell> trades, int tradeId)
    {
        Open(trades, isNew: _data.Count == 0);
        var index = _data.FindIndex(trade => trade.TradeId == tradeId);
        if (index > 0) _scroller.JumpTo(index);
    }
}

/// <summary>A trade: what it costs, how much of that the player has, and the button that shows what there is to choose from.</summary>
public sealed class TradeItemCellView : ScrollableListView.AnimationCellView<TradeCell>
{
    TradeItemThumbView _itemThumb = null!;
    Text _name = null!, _leftText = null!, _playerCostItemValue = null!, _costItemType = null!, _costItemValue = null!;
    Text _limitAtText = null!;
    Image _costItemImage = null!;
    Node _limitAtObj = null!;
    CommonButton _tradeButton = null!, _detailButton = null!;
    TradeCell? _trade;

    protected override void OnCreate()
    {
        foreach (var button in (CommonButton[])[_tradeButton, _detailButton])
        {
            button.WhenTapped(() => EventBus.Instance.Publish(new OpenTradeItemSelectAction(_trade!.TradeId, _trade.IsAffordable, _trade)));
        }
    }

    public override void SetData(TradeCell? trade)
    {
        _trade = trade;
        base.SetData(trade);
        if (trade is null) return;
        _itemThumb.SetupTradeItem(trade);
        _name.Value = trade.Name;
        _playerCostItemValue.Value = $"{trade.OwnedCost:N0}";
        _costItemType.Value = LocalizedText.Get(trade.CostType switch
        {
            ItemType.Coin => "trade-item-cell-view-cost-item-type-coin",
            ItemType.FreeCoin => "trade-item-cell-view-cost-item-type-free-coin",
            _ => "trade-item-cell-view-cost-item-type-default",
        });
        _costItemValue.Value = trade.IsAffordable ? $"{trade.UseAmount:N0}" : $"<color=#e8352e>{trade.UseAmount:N0}</color>";
        _costItemImage.Sprite = ResourceLoader.LoadItemThumbSprite(trade.CostType,
            TradeStore.IsTradeTicket(trade.CostType) ? trade.CostId : 0);
        _tradeButton.Node.Active = trade.IsAffordable;
        _detailButton.Node.Active = !trade.IsAffordable;
        _leftText.Value = trade.MaxTradeableCount == 0 ? "" : LocalizedText.Format("exchange-item-cell-view-remain-buy-count", trade.Left);
        _limitAtObj.Active = trade.RemainingText.Length > 0;
        _limitAtText.Value = LocalizedText.Format("trade-item-cell-view-limit-at", trade.RemainingText);
    }
}

/// <summary>What a trade costs. A ticket shows a silhouette, with the number of stars that it is good for.</summary>
public sealed class TradeItemThumbView : ItemThumbView
{
    public void SetupTradeItem(TradeCell trade)
    {
        var item = trade.CostItem;
        if (TradeStore.IsTradeTicket(item.ItemType)) _thumb.SetupSilhouette(trade.TicketRarity, item.ItemType);
        else Setup(item.ItemType, item.ItemId, ThumbFrames.Of(item.ItemType, item.BackgroundRarity));
    }
}
