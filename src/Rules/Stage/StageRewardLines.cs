using System.Globalization;

namespace Ostra;

/// <summary>The rewards of a stage as screens list them and clears give them.</summary>
public static class StageRewardLines
{
    /// <summary>How much more of an item the parts of the motorcycle bring.</summary>
    public static IReadOnlyDictionary<ItemType, float> BuildMultipliers(IEnumerable<SkillDeckSkill> skills) => skills
        .Where(skill => skill.IsWhenAndTarget(SkillWhenType.OnClear, SkillTargetType.ClearReward) && skill.IsWhy(SkillWhyType.AcquireItemAmount))
        .GroupBy(skill => (ItemType)skill.OptionValue).ToDictionary(item => item.Key, item => 1 + item.Sum(skill => skill.EffectValue * 0.01f));

    /// <param name="multiplier">Of the amount; rounds to the nearest, halves to the even one.</param>
    /// <param name="count">For several finds in one line; otherwise the row's own amount.</param>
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
    /// What a stage can give now. What it gives often is listed once for each kind of thing, unless each one is a different person, card or
    /// part.
    /// </summary>
    public static IReadOnlyList<StageRewardDto> Preview(IEnumerable<StageRewardKind> kinds,
        Func<StageRewardKind, IReadOnlyList<IStageRewardDetail>> rowsOf)
    {
        var kept = new List<StageRewardDto>();
        foreach (var kind in kinds)
            foreach (var row in rowsOf(kind))
            {
                var line = Build(row, kind);
                var isListed = kept.Exists(other => other.ItemDto.Type == line.ItemDto.Type
                    && (line.ItemDto.Type is not (ItemType.Character or ItemType.SupportCard or ItemType.Parts)
                        || other.ItemDto.OptionId == line.ItemDto.OptionId));
                if (kind is StageRewardKind.First or StageRewardKind.Rank || !isListed) kept.Add(line);
            }
        return Sort(kept);
    }

    /// <summary>The rarest occasion first, then the rarest thing.</summary>
    public static IReadOnlyList<StageRewardDto> Sort(IEnumerable<StageRewardDto> lines) =>
        [.. lines.OrderByDescending(line => line.RewardType.Priority()).ThenByDescending(line => line.Rarity)];

    /// <summary>First clear and rank only while they are still to be had.</summary>
    public static IEnumerable<StageRewardKind> KindsLeft(int clearCount, bool hasRankReward, bool withTerm)
    {
        if (clearCount < 1) yield return StageRewardKind.First;
        if (!hasRankReward) yield return StageRewardKind.Rank;
        yield return StageRewardKind.Common;
        if (withTerm) yield return StageRewardKind.Term;
    }
}
