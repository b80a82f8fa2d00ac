using Ostra.OutGame.Trade;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>Everything that a trade offers. A tap shows the details of an item, where the player can trade for it.</summary>
public sealed class TradeItemSelectListPopup : ClosePopup
{
    TradeItemThumbView _itemThumb = null!;
    Text _titleText = null!, _thumbNameText = null!, _thumbDescriptionText = null!;
    TradeItemSelectListController _selectListController = null!;

    /// <summary>Whether the player can pay.</summary>
    public bool CanTrade { get; private set; }

    public void Setup(TradeConfirmDto trade)
    {
        CanTrade = trade.IsAvailable;
        _itemThumb.SetupTradeItem(trade.TradeItem);
        _titleText.Value = LocalizedText.Get(CanTrade
            ? "trade-item-list-popup-select-trade-chara-title" : "trade-item-list-popup-chara-detail-title");
        _thumbNameText.Value = trade.Title;
        _thumbDescriptionText.Value = trade.Message;
        _selectListController.Open(trade.ItemList);
        _selectListController.OnSelectDefendChattering.WithSe(SoundCatalogue.Se.Collect).Subscribe(cell =>
            EventBus.Instance.Publish(new ShowTradeItemDetailAction(trade.TradeId, cell.Data.ItemType, cell.Data.ItemId))).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }
}

public sealed class TradeItemSelectListController
    : SelectableScrollListView.AnimationController<TradeChoiceDto, TradeItemSelectListCellView>
{
    protected override float CellViewSize => 120;
}

public sealed class TradeItemSelectListCellView : SelectableScrollListView.AnimationCellView<TradeChoiceDto, TradeItemSelectListCellView>
{
    CharaThumbView _thumbView = null!;
    Text _nameText = null!, _tagText = null!;
    Node _tradeButton = null!, _tagObj = null!;

    public override void SetData(TradeChoiceDto? choice)
    {
        base.SetData(choice);
        if (choice is null) return;
        _thumbView.SetupNoneLevel(new()
        {
            ItemType = choice.ItemType, ItemId = choice.ItemId, BackgroundRarity = choice.Rarity,
            RarityInfo = new() { PieceColor = choice.PieceColor, Rarity = choice.Rarity },
        });
        _nameText.Value = choice.Name;
        _tradeButton.Active = choice.IsAvailable;
        _tagObj.Active = choice.IsOwned;
        _tagText.Value = LocalizedText.Get(choice.IsAtBest ? "trade-item-select-list-cell-view-at-best" : "label-trade-item-select-list-cell-view-tag-obj");
    }
}
