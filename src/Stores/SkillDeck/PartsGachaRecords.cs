using Shared.Utility;

namespace Ostra.Stores;

public sealed record SkillDeckCheckPartsGachaAction(int GachaId, int GachaDetailId, int Count);
public sealed record SkillDeckPlayPartsGachaAction(int GachaId, int GachaDetailId, int Count) : IAsyncAction;

/// <summary>Opens boxes that the player has received, and draws the parts in them.</summary>
/// <param name="RewardRoute">How the player received the boxes.</param>
public sealed record SkillDeckPlayImmediatePartsGachaAction(int GachaId, int Count, RewardRouteKey RewardRoute);
public sealed record SkillDeckConfirmPartsGachaHistoryAction(int GachaId);

/// <param name="Count">The number of draws at once.</param>
/// <param name="CostItemVal">The price of a single draw.</param>
public sealed record SkillDeckPartsGachaButtonDto(int GachaId, int GachaDetailId, int Count, ItemType CostItemType, int CostItemVal,
    bool CanPlay)
{
    public int SpendItemVal => Count * CostItemVal;
}

public sealed record SkillDeckPartsGachaDto(int GachaId, string Name, string BgPath, string StartDate, string EndDate,
    IReadOnlyList<SkillDeckPartsGachaButtonDto> Buttons);

/// <param name="HasItems">The amounts that the player has of each currency.</param>
public sealed record SkillDeckPartsGachaPlayConfirmDto(IReadOnlyDictionary<ItemType, int> HasItems, SkillDeckPartsGachaButtonDto Button)
{
    public int GachaId => Button.GachaId;
    public int GachaDetailId => Button.GachaDetailId;
    public bool CanPlay => Button.CanPlay;
    public ItemType CostItemType => Button.CostItemType;
    public int SpendItemVal => Button.SpendItemVal;
}
