using System.Globalization;

namespace Ostra;

/// <summary>Builds the lists of a stage's rewards that screens show and the player receives.</summary>
public static class StageRewardLines
{
    /// <summary>Returns the factors by which the motorcycle's parts increase the amounts of items.</summary>
    public static IReadOnlyDictionary<ItemType, float> BuildMultipliers(IEnumerable<SkillDeckSkill> skills)
    {
        var bonuses = skills.Where(skill =>
            skill.IsWhenAndTarget(SkillWhenType.OnClear, SkillTargetType.ClearReward) && skill.IsWhy(SkillWhyType.AcquireItemAmount));
        return bonuses.GroupBy(skill => (ItemType)skill.OptionValue)
            .ToDictionary(item => item.Key, item => 1 + item.Sum(skill => skill.EffectValue * 0.01f));
    }

    /// <param name="multiplier">Factor for the amount. The result is rounded to the nearest integer, halves to the even one.</param>
    /// <param name="count">The total amount if several rewards are combined; null for the row's own amount.</param>
    public static StageRewardDto Build(IStageRewardDetail row, StageRewardKind kind, float multiplier = 1, int? count = null)
    {
        var type = (ItemType)row.Type;
        var thumbnail = RewardLookup.BuildDisplayRecord(type, row.ItemId);
        var amount = new ItemAmount(type, (int)MathF.Round((count ?? row.Amount) * multiplier),
            row.ItemId.ToString(CultureInfo.InvariantCulture));
        return new(amount, thumbnail, row.ValidateId, kind, RewardLookup.GetName(type, row.ItemId),
            RewardLookup.GetDescription(type, row.ItemId), row.StageRewardId, row.StageRewardDetailId, thumbnail.BackgroundRarity);
    }

    /// <summary>
    /// Returns what a stage can give now. Rewards for a first clear or a rank are all listed. The others are left out
    /// if the list already has an item of the same type. Different couriers, cards and parts count as different types.
    /// </summary>
    public static IReadOnlyList<StageRewardDto> Preview(IEnumerable<StageRewardKind> kinds,
        Func<StageRewardKind, IReadOnlyList<IStageRewardDetail>> rowsOf)
    {
        var kept = new List<StageRewardDto>();
        foreach (var kind in kinds)
            foreach (var row in rowsOf(kind))
            {
                var line = Build(row, kind);
                var isListed = kept.Exists(other => IsSameType(other.ItemDto, line.ItemDto));
                if (kind is StageRewardKind.First or StageRewardKind.Rank || !isListed) kept.Add(line);
            }
        return Sort(kept);

        static bool IsSameType(ItemAmount a, ItemAmount b)
        {
            if (a.Type != b.Type) return false;
            return a.Type is not (ItemType.Character or ItemType.SupportCard or ItemType.Parts) || a.OptionId == b.OptionId;
        }
    }

    /// <summary>Sorts by the priority of the reward's kind, then by rarity.</summary>
    public static IReadOnlyList<StageRewardDto> Sort(IEnumerable<StageRewardDto> lines) =>
        [.. lines.OrderByDescending(line => line.RewardType.Priority()).ThenByDescending(line => line.Rarity)];

    /// <summary>Returns the kinds of rewards that the player can still get. Those for the first clear and for rank S are given only once.</summary>
    public static IEnumerable<StageRewardKind> KindsLeft(int clearCount, bool hasRankReward, bool withTerm)
    {
        if (clearCount < 1) yield return StageRewardKind.First;
        if (!hasRankReward) yield return StageRewardKind.Rank;
        yield return StageRewardKind.Common;
        if (withTerm) yield return StageRewardKind.Term;
    }
}
