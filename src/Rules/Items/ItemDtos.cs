namespace Ostra;

public sealed record AcquisitionHistoryEntry(ItemAmount Item, RewardRouteKey RewardRoute, DateTime AcquiredAt);

/// <summary>One item of a price, such as that of an upgrade. The amount in ItemDto is what the player has.</summary>
public sealed class RequiredItemDTO(ItemAmount itemDto, int requiredCount, bool isEnough)
{
    public ItemAmount ItemDto { get; set; } = itemDto;
    public int RequiredCount { get; set; } = requiredCount;
    public bool IsEnough { get; set; } = isEnough;
}

/// <summary>An item that an upgrade is going to use up.</summary>
public sealed class UseItemDto(ItemAmount itemDto, int useCount)
{
    public ItemAmount ItemDto { get; set; } = itemDto;
    public int UseCount { get; set; } = useCount;
}

/// <summary>One row of a list of received rewards.</summary>
/// <param name="Count">A second number that the list shows, such as limit breaks.</param>
public sealed record RewardItemDto(ThumbnailDto Thumbnail, int Amount, string Name, int Count = 0);

/// <summary>An owned item with the date until which it can be used; empty if it doesn't expire.</summary>
public sealed record ItemAmountLabel(ItemAmount ItemDto, string EndDate = "");

/// <summary>A gift on its way to the gift box, or to the player at once.</summary>
/// <param name="Description">What the gift box says of it.</param>
/// <param name="Presentation">Identifies the occasion to the backend. Null for items that the game grants without the backend.</param>
public sealed record GiftItemDto(ItemAmount Item, RewardRouteKey RewardRoute, string Description, int ServerValidateId = 0,
    RewardKey? Presentation = null)
{
    public RewardKey? Presentation { get; } = RewardEntryFactory.IsServerCurrency(Item.Type) ? Presentation : null;
}

/// <summary>One reward of a stage.</summary>
public sealed record StageRewardDto(ItemAmount ItemDto, ThumbnailDto Thumbnail, int ValidateId, StageRewardKind RewardType, string Name,
    string Description, int StageRewardId, int StageRewardDetailId, int Rarity);

// Entries of weighted draws

public record WeightedItemEntry(ItemAmount Item, int TargetId, int Weight) : IWeightedTarget;
public record ValidatedWeightedItemEntry(ItemAmount Item, int TargetId, int Weight, int ServerValidateId)
    : WeightedItemEntry(Item, TargetId, Weight);
public sealed record GradedRewardDto(ItemAmount Item, int TargetId, int Weight, int ServerValidateId, RewardGrade Grade)
    : ValidatedWeightedItemEntry(Item, TargetId, Weight, ServerValidateId);
public sealed record WeightedIntervalEntry(int TargetId, int Weight, TimeSpan Interval) : IWeightedTarget;
public sealed record WeightedEmoteEntry(int EmoteId, string SeName, int TargetId, int Weight) : IWeightedTarget;

public static class ItemAmountConverter
{
    public static ItemAmount FromRewardRow(IItemReward row) => new((ItemType)row.ItemId, row.Amount, row.OptionId);
}
