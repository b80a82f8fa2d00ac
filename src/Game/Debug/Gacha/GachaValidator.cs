namespace Ostra.Debugging;

/// <param name="Rates">The measured rates, with the expected ones in brackets. Empty without draws.</param>
public sealed record SimulatedSlot(int GroupId, int Draws, IReadOnlyList<GachaRateRowDto> Rates);

public sealed record GachaSimulation(int GachaDetailId, int PlayCount, SimulatedSlot Normal, SimulatedSlot Fix);

/// <param name="Expected">The expected percentage, or null for a part that isn't in the published list of rates.</param>
public sealed record SimulatedPart(int PartId, string Name, int Rarity, int Count, float? Expected);

/// <param name="Total">The number of parts drawn.</param>
/// <param name="Parts">All parts that are in the list of rates or were drawn.</param>
public sealed record PartsStatistics(int Total, IReadOnlyList<SimulatedPart> Parts);

/// <summary>Simulates many draws without giving the player anything, to compare the results with the published rates.</summary>
public sealed class GachaValidator
{
    public static GachaSimulation Simulate(IGachaDetailEntity detail, int playCount) => new(detail.GachaDetailId, playCount,
        Draw(detail.NormalGroupId, playCount * detail.NormalCnt, GachaAPI.NormalTypes, GachaAPI.DrawNormalPatternTypes),
        Draw(detail.FixGroupId, playCount * detail.FixCnt, GachaAPI.FixTypes, GachaAPI.DrawFixPatternTypes));

    static SimulatedSlot Draw(int groupId, int draws, Func<int, List<WeightedId>> typesOf, Func<int, int, IEnumerable<int>> drawTypes)
    {
        if (draws == 0) return new(groupId, 0, []);
        var counts = drawTypes(groupId, draws).Select(GachaAPI.PickPattern).OfType<PatternEntity>()
            .CountBy(drawn => ((ItemType)drawn.ItemType, drawn.ItemId, drawn.ItemVal)).ToDictionary();
        var expected = GachaAPI.ComputeRates(typesOf(groupId)).GroupBy(rate => (rate.ItemType, rate.UniqId, rate.ItemVal));
        return new(groupId, draws, [.. expected.Select(Measure).OrderBy(rate => rate.Percent)]);

        GachaRateRowDto Measure(IGrouping<(ItemType, int, int), GachaRateRowDto> group)
        {
            var row = group.First();
            var percent = group.Sum(rate => rate.Percent);
            return row with
            {
                Percent = 100f * counts.GetValueOrDefault(group.Key) / draws,
                Text = $"{row.Text} ({OutGame.Gacha.GachaRatePanelView.Format(percent)})",
            };
        }
    }

    /// <summary>Simulates draws from the boxes of bike parts that come with packs.</summary>
    public static (PartsStatistics Normal, PartsStatistics Fix) SimulateBox(int partsGachaId, int playCount)
    {
        const ItemType cost = ItemType.ImmediatePartsGacha;
        if (PartsGachaMasterAPI.GetDetail(partsGachaId, cost) is not { } detail) return (new(0, []), new(0, []));
        var normalTypes = PartsGachaMasterAPI.DrawPatternTypes(partsGachaId, detail.PartsGachaGroupId, playCount * detail.Cnt);
        var normal = Count(normalTypes, PartsGachaMasterAPI.GetRates(partsGachaId, cost));
        var fixTypes = PartsGachaMasterAPI.DrawFixPatternTypes(detail.PartsGachaFixGroupId, playCount * detail.FixCnt);
        var fix = Count(fixTypes, PartsGachaMasterAPI.GetFixRates(partsGachaId, cost));
        return (normal, fix);
    }

    static PartsStatistics Count(IEnumerable<int> types, IReadOnlyList<GachaRateRowDto> rates)
    {
        var ratesById = rates.Where(rate => rate.ItemType == ItemType.Parts).GroupBy(rate => rate.UniqId);
        var expected = ratesById.ToDictionary(group => group.Key, group => group.Sum(rate => rate.Percent));
        var drawnParts = types.Select(PartsGachaMasterAPI.DrawPattern).Where(part => part is { ItemType: (int)ItemType.Parts });
        var drawn = drawnParts.CountBy(part => part!.ItemId).ToDictionary();
        return new(drawn.Values.Sum(), [.. expected.Keys.Union(drawn.Keys).Select(Describe)]);

        SimulatedPart Describe(int partId)
        {
            var part = SkillDeckPartMasterAPI.GetParts(partId);
            var name = part is null ? "(unknown)" : SkillDeckConverter.PartsTypeName((SkillDeckPartsType)part.PartsType);
            return new(partId, name, part?.Rarity ?? 0, drawn.GetValueOrDefault(partId),
                expected.TryGetValue(partId, out var percent) ? percent : null);
        }
    }
}
