namespace Ostra;

/// <summary>A product that is bought with real money.</summary>
public sealed record ProductDto(int IapId, ProductKind Kind, ProductCategory Category, string ProductId, int Price, int PaidCoins,
    int FreeCoins, IReadOnlyList<ItemAmount> Items)
{
    public bool ContainsPartsGacha { get; } = Items.Any(item => item.Type == ItemType.ImmediatePartsGacha);
    public bool ContainsTrainingBoost { get; } = Items.Any(item => item.Type == ItemType.TrainingBoost);
}

/// <param name="MaxBuyableCount">The limit for each period; 0 for no limit.</param>
public sealed record ShopItemDto(int ShopItemId, ThumbnailDto Thumbnail, int Amount, int ValidateId, string Name, int RemainBuyCount,
    int MaxBuyableCount,
    ResetPeriod ResetType, ItemType CostItemType, int CostItemValue, bool HasLimitAt, string LimitAtText, bool IsForAdvert);

public sealed record ShopAppealItemDto(ItemType ItemType, int Amount, string OptionId);

/// <summary>One row of the list of coins.</summary>
/// <param name="LimitCount">Below 1 for any number.</param>
public sealed record ShopCoinRow(int ShopCoinId, int IapId, string Title, int Coin, int FreeCoin, string PriceLabel, string ImageName,
    int RemainingCount, int LimitCount, string SaleEndText, ItemAmount? FirstReward, bool HasPartsGacha);

// Exchanges

/// <param name="ClosingDate">When the currency of an event can no longer be exchanged; empty if this isn't shown.</param>
public sealed record ExchangeShopDto(int ExchangeId, ExchangeType ExchangeType, IReadOnlyList<ExchangeItemDto> Items, string Title,
    int CostItemOptionId, string ClosingDate);

public sealed record ExchangeItemDto(int ExchangeId, int ExchangeItemId, ThumbnailDto Thumbnail, int Amount, int ValidateId, string Name,
    int RemainingCount, int MaxBuyableCount,
    ResetPeriod ResetBuyableCountType, ItemType CostItemType, int CostItemValue, string LockText, int CostItemOptionId);

public sealed record ExchangeConfirmDto(ExchangeItemDto Item, int OwnedCount, int CostCountBefore);

public sealed record ExchangeResultDto(ExchangeItemDto Item, int BuyCount, int TotalCost, int OwnedCount, int OwnedCountAfter,
    int CostCountBefore, int CostCountAfter, int RemainingBefore, int RemainingBuyableCount);

public sealed record LimitedExchangeShopDto(int LimitedExchangeId, IReadOnlyList<LimitedExchangeItemDto> Items, string Title);

public sealed record LimitedExchangeItemDto(int LimitedExchangeId, int LimitedExchangeItemId, ThumbnailDto Thumbnail, int Amount,
    int ValidateId, string Name,
    string Description, string AppealText, int RemainingCount, int MaxBuyableCount, ResetPeriod ResetBuyableCountType,
    ItemType CostItemType, int CostItemValue, int CostItemOptionId);

public sealed record LimitedExchangeConfirmDto(LimitedExchangeItemDto Item, int OwnedCount, int CostCountBefore);

public sealed record LimitedExchangeResultDto(LimitedExchangeItemDto Item, int BuyCount, int TotalCost, int OwnedCount,
    int OwnedCountAfter, int CostCountBefore, int CostCountAfter, int RemainingBefore, int RemainingBuyableCount);

// Trades

/// <param name="MaxTradeableCount">0 for any number.</param>
/// <param name="Left">How many more times the trade can be made.</param>
/// <param name="IsAffordable">Whether the player has enough for the trade, and can still make it.</param>
public sealed record TradeCell(int TradeId, ItemType CostType, int CostId, ThumbnailDto CostItem, int MaxTradeableCount, int Left,
    string Name, int OwnedCost, int UseAmount, string RemainingText, bool IsAffordable, int TicketRarity);

/// <param name="SelectedTradeId">0 for none.</param>
public sealed record TradeListDto(IReadOnlyList<TradeCell> Items, int SelectedTradeId);

public sealed record TradeTargetDto(int UniqId, int Exp, int LimitBreakCount, int SkillLevel, Rarity Rarity, int TradeId,
    ItemType ItemType, SupportCardStatusDto? SupportCardStatus);

public sealed record TradeConfirmDto(int TradeId, ItemType CostItemType, int CostItemId, int TicketRarity, string Title, string Message,
    IReadOnlyList<TradeChoiceDto> ItemList, bool IsAvailable, TradeCell TradeItem);

/// <param name="IsAtBest">Whether the player's copy can't be improved any further, so another one would only be converted to Ostra coins.</param>
public sealed record TradeChoiceDto(ItemType ItemType, int ItemId, int ItemAmount, bool IsAvailable, bool IsOwned, bool IsAtBest, int Rarity,
    PieceColor PieceColor, string Name);

/// <param name="Ostra">The number of Ostra coins that replace the item if the player's copy can't be improved any further; otherwise 0.</param>
public sealed record TradeResultDto(int UniqId, int CharacterId, int Rarity, int SkinId, string Name, PieceColor PieceColor,
    GachaResultViewSetting? ViewSetting, bool IsNew, ItemType ItemType, int Ostra = 0);

/// <summary>A banner that leads to the game's own shop on the web.</summary>
public sealed record OapBannerDto(int OapConditionId, string BannerName, string BannerTransparentName, string BannerTextName, string Url)
{
    public Sprite? BannerSprite => ResourceLoader.LoadAppPaySprite(BannerName);
    public Sprite? BannerTransparentSprite => ResourceLoader.LoadAppPaySprite(BannerTransparentName);
    public Sprite? BannerTextSprite => ResourceLoader.LoadAppPaySprite(BannerTextName);
}
