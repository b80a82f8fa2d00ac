/*
 * Compares the chances that the gacha screens show with the results of many seeded draws. The
 * constructor builds one set of weighted tables, in which a type is picked by its weight first and
 * then a pattern within that type. SameOdds does the comparison for both character gachas and bike
 * parts. The remaining tests cover step-up rates, items that cannot be given and the weighted pick
 * itself.
 */
namespace Ostra;

/// <summary>Players pay for draws, so the chances that they are shown have to be the real ones.</summary>
public sealed class GachaOddsTests : RulesTest
{
    /// <summary>
    /// The gacha test makes these as 10,000 draws of ten, which gives 90,000 normal results and
    /// 10,000 from the fix group.
    /// </summary>
    const int Draws = 100_000;

    public GachaOddsTests()
    {
        // A set seed makes each run draw the same results, so the tolerance in SameOdds cannot
        // fail by chance from one run to the next.
        Dice.Shared.Seed(3);
        // Couriers 1 and 2 have rarity 3, 3 to 5 have rarity 2 and 6 to 9 have rarity 1. Courier 9
        // is in no pattern, so no rate may name it.
        int[] rarities = [3, 3, 2, 2, 2, 1, 1, 1, 1];
        Master.Outgame.CharacterList =
            [.. rarities.Select((rarity, at) => new CharacterEntity { UniqId = at + 1, Rarity = rarity, SkinName = $"courier {at + 1}" })];
        Master.Outgame.PlayableCharacterList = [.. Enumerable.Range(1, 9).Select(id => new PlayableCharacterEntity { UniqId = id })];
        // Type 1 is rare and prefers one of its couriers, type 4 is empty.
        Master.Gacha.PatternList =
        [
            Pattern(1, 1, 3), Pattern(2, 1, 1), Pattern(3, 2, 1), Pattern(4, 2, 1), Pattern(5, 2, 1), Pattern(6, 3, 10), Pattern(7, 3, 10), Pattern(8, 3, 0),
        ];
        // Type 4 weighs 50 but has no pattern, so it has to drop out of the total. That leaves 3 +
        // 17 + 80 = 100, and the weights can be read as percents.
        Master.Gacha.NormalTableList = [Normal(1, 3), Normal(2, 17), Normal(3, 80), Normal(4, 50), new() { NormalGroupId = 99, PtnTypeId = 1, Weight = 1 }];
        Master.Gacha.FixTableList =
        [
            new() { FixGroupId = 7, PtnTypeId = 1, Weight = 1 }, new() { FixGroupId = 7, PtnTypeId = 2, Weight = 3 },
            new() { FixGroupId = 8, PtnTypeId = 1, Weight = 1 },
        ];
        // The shown fix rates must come from the second button. Group 8 of the first holds type 1
        // alone, so couriers 3 to 5 would be drawn without being shown.
        Master.Gacha.GachaDetailList =
        [
            Detail(1, ItemType.ImmediateGachaDefinite3, fixGroup: 8), Detail(2, ItemType.AllCoin, fixGroup: 7),
        ];
    }

    static PatternEntity Pattern(int character, int type, int weight) =>
        new() { PtnId = character, PtnTypeId = type, ItemType = (int)ItemType.Character, ItemId = character, ItemVal = 1, Weight = weight };
    static NormalTableEntity Normal(int type, int weight) => new() { NormalGroupId = 5, PtnTypeId = type, Weight = weight };
    static GachaDetailEntity Detail(int id, ItemType cost, int fixGroup) => new()
    {
        GachaId = 11, GachaDetailId = id, CostItemType = (int)cost, LimitPlayType = "None",
        NormalGroupId = 5, NormalCnt = 9, FixCnt = 1, FixGroupId = fixGroup,
    };

    static void SameOdds(IReadOnlyList<GachaRateRowDto> shown, IReadOnlyList<int> drawn)
    {
        Assert.Equal(100, shown.Sum(rate => rate.Percent), 0.001);
        var counts = drawn.CountBy(id => id).ToDictionary();
        // Whatever was drawn must also be listed. The check below goes through the shown rows only
        // and would miss an extra id.
        Assert.Empty(counts.Keys.Except(shown.Select(rate => rate.UniqId)));
        Assert.All(shown, rate =>
        {
            var expected = rate.Percent / 100 * drawn.Count;
            // The margin is about four standard deviations plus one. Courier 1 has 2.25% of 90,000
            // draws, so 2025 are expected and about 1844 to 2206 pass. A rate of 0 allows one hit
            // at most.
            Assert.InRange(counts.GetValueOrDefault(rate.UniqId), expected - 4 * Math.Sqrt(expected) - 1, expected + 4 * Math.Sqrt(expected) + 1);
        });
    }

    [Fact]
    public void The_chances_shown_are_the_chances_drawn()
    {
        var draws = Enumerable.Range(0, Draws / 10).Select(_ => GachaAPI.DrawPatterns(9, 5, 1, 7)).ToList();
        Assert.All(draws, draw => Assert.Equal(10, draw.Count));
        // The first nine results come from the normal group and the tenth from the fix group, so
        // each part is held against its own rates.
        SameOdds(GachaAPI.GetNormalRates(11), [.. draws.SelectMany(draw => draw.Take(9)).Select(pattern => pattern.ItemId)]);
        SameOdds(GachaAPI.GetFixRates(11, GachaType.Normal, 0), [.. draws.Select(draw => draw[9].ItemId)]);
        // Eight rows, highest rarity first: courier 8 is listed although its weight of 0 gives it
        // no chance.
        Assert.Equal([3, 3, 2, 2, 2, 1, 1, 1], GachaAPI.GetNormalRates(11).Select(rate => rate.Rarity));
        // Type 1 has 3% and courier 1 has 3 of its 4 weights: 3 * 3 / 4 = 2.25.
        Assert.Equal(2.25f, GachaAPI.GetNormalRates(11)[0].Percent, 0.001f);
    }

    [Fact]
    public void Each_step_shows_its_own_chances()
    {
        static GachaStepupDetailEntity Step(int step, int group) =>
            new() { GachaId = 12, GachaStepupCount = step, NormalGroupId = group, CostItemType = (int)ItemType.AllCoin };
        // The steps are listed out of order to show that they are found by their number. Step 2
        // uses group 99, which holds type 1 alone and so couriers 1 and 2. Step 3 has no row and
        // gives an empty list.
        Master.Gacha.GachaStepupDetailList = [Step(2, 99), Step(1, 5)];
        Assert.Equal(8, GachaAPI.GetStepupNormalRates(12, 1).Count);
        Assert.Equal([1, 2], GachaAPI.GetStepupNormalRates(12, 2).Select(rate => rate.UniqId));
        Assert.Empty(GachaAPI.GetStepupNormalRates(12, 3));
    }

    [Fact]
    public void Bike_parts_are_drawn_with_the_chances_shown()
    {
        Master.SkillDeck.SkillDeckPartsGachaDetailList = [new() { PartsGachaId = 1, CostItemType = (int)ItemType.Bolt, PartsGachaGroupId = 4 }];
        // Type 3 has the largest weight but no parts, so it must not count: 30 and 70 remain as
        // percents.
        Master.SkillDeck.SkillDeckPartsGachaTableList = [.. new[] { (1, 30), (2, 70), (3, 900) }.Select(type => new SkillDeckPartsGachaTableEntity
            { PartsGachaId = 1, PartsGachaGroupId = 4, PartsPtnTypeId = type.Item1, Weight = type.Item2 })];
        Master.SkillDeck.SkillDeckPartsGachaPatternList = [.. new[] { (1, 1), (1, 1), (2, 2), (2, 3), (2, 5) }.Select((row, place) =>
            new SkillDeckPartsGachaPatternEntity
            {
                PtnId = place, PartsPtnTypeId = row.Item1, Weight = row.Item2, ItemType = (int)ItemType.PartsExpUp, ItemId = place,
            })];
        var rates = PartsGachaMasterAPI.GetRates(1, ItemType.Bolt);
        // Type 1 splits 30 evenly into 15 and 15. Type 2 splits 70 by 2, 3 and 5 into 14, 21 and
        // 35.
        Assert.Equal([15, 15, 14, 21, 35], rates.Select(rate => Math.Round(rate.Percent, 3)));
        SameOdds(rates, [.. PartsGachaMasterAPI.DrawPatternTypes(1, 4, Draws).Select(type => PartsGachaMasterAPI.DrawPattern(type)!.ItemId)]);
    }

    [Theory]
    [InlineData(ItemType.Coin, 1)]
    [InlineData(ItemType.Character, 404)]
    public void A_draw_with_an_item_that_cannot_be_given_is_empty(ItemType type, int id)
    {
        Master.Gacha.PatternList = [new() { PtnId = 1, PtnTypeId = 1, ItemType = (int)type, ItemId = id, Weight = 1 }];
        // Group 99 leads to type 1, whose one pattern is unusable, so the three draws yield an
        // empty list and not three nulls.
        Assert.Empty(GachaAPI.DrawPatterns(3, 99, 0, 0));
    }

    [Fact]
    public void Draws_follow_the_weights()
    {
        Dice.Shared.Seed(1);
        var draws = WeightedPick.PickMany([new(1, 3), new(2, 0), new(3, 1)], 40_000).CountBy(pick => pick!.Id).ToDictionary();
        // Weights 3 and 1 make 30,000 of 40,000 draws the expected count for id 1.
        Assert.InRange(draws[1], 29_500, 30_500);
        Assert.False(draws.ContainsKey(2));
        // Without candidates each pick is null, so the result keeps its length. A single candidate
        // is still picked when its weight is 0.
        Assert.Equal([null, null], WeightedPick.PickMany([], 2));
        Assert.Equal(4, WeightedPick.PickOne([new(4, 0)])!.Id);
    }
}
