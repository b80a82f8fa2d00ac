/*
 * Draws an item's row in the shop list and handles purchases by ad. SetData refills the row for
 * each item and takes from ShopPurchaseRules whether it can be selected. Items with a price are
 * chosen through the row itself, while ad items have their own button, which shows the ad and then
 * publishes the purchase. The furniture cell builds on the same SetData and adds a size label.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Shop;

/// <summary>An item in the shop with its price.</summary>
public class ShopItemCellView : SelectableScrollListView.AnimationCellView<ShopItemDto, ShopItemCellView>
{
    const float SoldAlpha = .55f;

    RewardItemThumbView _thumb = null!;
    Text _name = null!, _remainBuyCountText = null!, _costItemType = null!, _costItemValue = null!, _limitAtText = null!;
    Image _costItemImage = null!;
    Node _limitAtObj = null!, _buyButtonObj = null!, _costAreaObj = null!;
    CanvasGroup _content = null!;
    CommonButton _adButton = null!;
    Color _costColor, _costLackColor;

    protected override void OnCreate()
    {
        // Bound here and not in SetData, which can run many times for one row and would add a
        // handler each time.
        _adButton.WhenTapped(() => Node.Run(WatchAdvertAndBuy), SoundCatalogue.Se.Collect);
    }

    /// <summary>
    /// A null item only reaches the base class; the views below keep their previous content.
    /// </summary>
    public override void SetData(ShopItemDto? item)
    {
        base.SetData(item);
        if (item is null) return;
        _thumb.Setup(item.Thumbnail, item.Amount);
        _name.Value = TextFormat.ToNonBreakingSpaces(item.Name);
        var canSelect = ShopPurchaseRules.CanSelect(item);
        // If there is no room for an item that is paid with an ad, say so here. For most items with a price, their popup does.
        var hasNoRoom = item is { IsForAdvert: true, RemainBuyCount: > 0 } && !canSelect;
        // An ad item with 2 purchases left that cannot be selected shows the no-room text. With 0
        // left it shows the usual remaining text, so a sold-out item is not reported as a lack of
        // room.
        _remainBuyCountText.Value = hasNoRoom ? LocalizedText.Get("shop-item-cell-view-no-room")
            : ShopTexts.Remaining(ShopTexts.Item, item.MaxBuyableCount, item.RemainBuyCount, item.ResetType);
        SetCost(item);
        _buyButtonObj.Active = !item.IsForAdvert;
        _adButton.Node.Active = item.IsForAdvert;
        _adButton.SetInteractable(canSelect);
        _input.Interactable = canSelect;
        // Only sold-out items fade: a limit of 3 with 0 left gives .55. A limit of 0 means
        // unlimited and stays at 1, and so does an item that merely lacks room.
        _content.Alpha = item.MaxBuyableCount > 0 && item.RemainBuyCount < 1 ? SoldAlpha : 1;
        _limitAtObj.Active = item.HasLimitAt;
        _limitAtText.Value = LocalizedText.Format("shop-item-cell-view-limit-at", item.LimitAtText);
    }

    void SetCost(ShopItemDto item)
    {
        _costAreaObj.Active = item.CostItemType != ItemType.None;
        if (item.CostItemType == ItemType.None) return;
        _costItemType.Value = ShopTexts.Cost(ShopTexts.Item, item.CostItemType);
        _costItemImage.Sprite = ResourceLoader.LoadGenericItemSprite(item.CostItemType, 0);
        _costItemValue.Value = $"{item.CostItemValue:N0}";
        // Being too poor only changes the colour here; whether the row reacts to taps was decided
        // by CanSelect in SetData.
        _costItemValue.Color = ShopPurchaseRules.CanPay(item.CostItemType, item.CostItemValue) ? _costColor : _costLackColor;
    }

    /// <summary>
    /// The item is captured before the wait, so the purchase is for the one whose ad was started. A
    /// pass that skips ads short-circuits the call; without it, a false result from the ad buys
    /// nothing.
    /// </summary>
    async Task WatchAdvertAndBuy()
    {
        // The row may show another item when the ad is over.
        if (_data is { } item && (VipPassStore.Instance.CanSkipAds || await RewardedVideoAd.TryShowAsync(Node.Life)))
            EventBus.Instance.Publish(new BuyShopItemAction(item, 1));
    }
}

/// <summary>Something for the hideout: it says how much room it takes.</summary>
public sealed class ShopItemFurnitureCellView : ShopItemCellView
{
    Node _furnitureSizeObj = null!;
    Text _furnitureSizeText = null!;

    public override void SetData(ShopItemDto? item)
    {
        base.SetData(item);
        if (item is null) return;
        // Hideout backgrounds use this cell too, but only furniture is looked up; for anything
        // else the size is hidden.
        var furniture = item.Thumbnail.ItemType == ItemType.Furniture ? HideoutAPI.GetFurniture(item.Thumbnail.ItemId) : null;
        _furnitureSizeObj.Active = furniture is not null;
        // The switch binds tighter than the plus, so it matches FurnitureSize alone: "Small" gives
        // a key that ends in "size-small", and an unknown size one that ends in "size-none".
        if (furniture is not null) _furnitureSizeText.Value = LocalizedText.Get("shop-item-furniture-cell-view-size-" + furniture.FurnitureSize switch
        {
            nameof(FurnitureSize.Small) => "small",
            nameof(FurnitureSize.Medium) => "medium",
            nameof(FurnitureSize.Large) => "large",
            _ => "none",
        });
    }
}
