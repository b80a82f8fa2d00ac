namespace Ostra.Stores;

/// <summary>A pack as the shop shows it.</summary>
/// <param name="MaxBuyableCount">How often the pack can be bought in each period; 0 for any number.</param>
/// <param name="TimeLeftText">Empty if the remaining time isn't shown.</param>
/// <param name="IsIapPack">Whether the pack is sold for real money.</param>
/// <param name="IsAvailable">False if the player lacks the courier for whom the pack is.</param>
/// <param name="PickupLineups">The chances of its parts boxes, for ordinary and for guaranteed parts.</param>
public sealed record ShopPackCell(int ShopPackId, int PackRarity, IReadOnlyList<(ThumbnailDto Thumbnail, int Amount)> Contents,
    string Name, int RemainingBuyCount, int MaxBuyableCount,
    string PriceLabel, ResetPeriod ResetType, ItemType CostKind, int CostValue, int Price, bool HasTimeLimit, string TimeLeftText,
    bool IsAdReward, bool CanWatchAd, bool IsIapPack,
    bool IsAvailable, string Desc, (IReadOnlyList<GachaRateRowDto> Rates, IReadOnlyList<GachaRateRowDto> FixRates) PickupLineups)
{
    public bool HasPartsGacha => Contents.Any(content => content.Thumbnail.ItemType == ItemType.ImmediatePartsGacha);
    public bool HasTrainingBoost => Contents.Any(content => content.Thumbnail.ItemType == ItemType.TrainingBoost);
}

public sealed record ShopItemBuyConfirm(ShopItemDto Item, int OwnedItemAmount, int OwnedCostAmount);

public sealed record ShopItemBuyResult(ShopItemDto Item, int BuyCount, int SpentCost, int ItemAmountBefore, int ItemAmountAfter,
    int CostAmountBefore, int CostAmountAfter, int RemainingBuyCountBefore, int RemainingBuyCountAfter);

public sealed record ShopPackHistoryEntry(ThumbnailDto Thumbnail, int Amount, string ItemName, string PackName, string CreatedText);
