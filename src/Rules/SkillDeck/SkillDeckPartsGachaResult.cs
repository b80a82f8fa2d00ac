using System.Globalization;

namespace Ostra;

/// <summary>One thing drawn from the gacha of parts.</summary>
/// <param name="OptionalId">Of a part just drawn the player's own number of it.</param>
/// <param name="Part">Only for a part just drawn, not in the history.</param>
public sealed record SkillDeckPartsGachaResult(int GachaId, int GachaDetailId, int ItemType, int ItemId, int RewardVal, int OptionalId, int Rarity,
    long CreatedTime, SkillDeckPart? Part, bool IsNew, RewardRouteKey? RewardRoute) : GachaResultItem
{
    public int GachaId { get; set; } = GachaId;
    public int ItemType { get; set; } = ItemType;
    public AddResult AddResult { get; set; } = AddResult.Unlock;
    public int ItemId { get; set; } = ItemId;
    public int RewardVal { get; set; } = RewardVal;
    public int Rarity { get; set; } = Rarity;
    public ICharacterEntity? Character { get; set; }
    public IPlayableCharacterEntity? PlayableCharacter { get; set; }
    public ICardEntity? Card { get; set; }
    public bool IsNew { get; set; } = IsNew;
    public bool IsRarityUp { get; set; }
    public int LimitBreakCount { get; set; }
    public int BeforeConvertItemType { get; set; }
    public RewardRouteKey? RewardRoute { get; set; } = RewardRoute;
    public ItemAmount AcquiredItem { get; set; } = new((ItemType)ItemType, RewardVal, ItemId.ToString(CultureInfo.InvariantCulture));
}
