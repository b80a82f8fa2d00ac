using System.Globalization;

namespace Ostra;

/// <summary>One thing drawn from the gacha of parts.</summary>
public sealed class SkillDeckPartsGachaResult : GachaResultItem
{
    public SkillDeckPartsGachaResult(int gachaId, int gachaDetailId, int itemType, int itemId, int rewardVal, int optionalId, int rarity,
        long createdTime, SkillDeckPart? part, bool isNew, RewardRouteKey? rewardRoute)
    {
        GachaId = gachaId;
        GachaDetailId = gachaDetailId;
        ItemType = itemType;
        ItemId = itemId;
        RewardVal = rewardVal;
        Rarity = rarity;
        OptionalId = optionalId;
        CreatedTime = createdTime;
        Part = part;
        IsNew = isNew;
        RewardRoute = rewardRoute;
        AddResult = AddResult.Unlock;
        AcquiredItem = new((ItemType)itemType, rewardVal, itemId.ToString(CultureInfo.InvariantCulture));
    }

    public int GachaDetailId { get; }

    /// <summary>The id of the new part, if a part was drawn.</summary>
    public int OptionalId { get; }

    public long CreatedTime { get; }

    /// <summary>Only for a part just drawn, not in the history.</summary>
    public SkillDeckPart? Part { get; }
}
