using System.Globalization;

namespace Ostra;

/// <summary>One thing drawn from the gacha of parts.</summary>
public sealed class SkillDeckPartsGachaResult : GachaResultItem
{
    public SkillDeckPartsGachaResult(int gachaId, int gachaDetailId, int itemType, int itemId, int rewardVal, int optionalId, int rarity, long createdTime,
        SkillDeckPart? part, bool isNew, RewardRouteKey? rewardRoute)
    {
        (GachaId, GachaDetailId, ItemType, ItemId, RewardVal, Rarity) = (gachaId, gachaDetailId, itemType, itemId, rewardVal, rarity);
        (OptionalId, CreatedTime, Part, IsNew, RewardRoute, AddResult) = (optionalId, createdTime, part, isNew, rewardRoute, AddResult.Unlock);
        AcquiredItem = new((ItemType)itemType, rewardVal, itemId.ToString(CultureInfo.InvariantCulture));
    }

    public int GachaDetailId { get; }

    /// <summary>Of a part just drawn the player's own number of it.</summary>
    public int OptionalId { get; }

    public long CreatedTime { get; }

    /// <summary>Only for a part just drawn, not in the history.</summary>
    public SkillDeckPart? Part { get; }
}
