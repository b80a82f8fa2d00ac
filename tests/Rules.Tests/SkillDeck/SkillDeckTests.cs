/*
 * Checks the rules for bike parts without using the database. One half covers SkillDeckConverter,
 * which computes power and turns stored text and rows into values and back. The other half covers
 * the deck and its parts as objects that change: equipping, breaking and levelling up. The Skill
 * and Part helpers supply fixed values, and the expected totals are built on them.
 */
using static Ostra.PieceColor;

namespace Ostra.Parts;

public sealed class SkillDeckTests : RulesTest
{
    static SkillDeckSkill Skill(int id, float value = 0, int power = 0, SkillWhyType why = SkillWhyType.Event) =>
        new(1, id, "+{0}%", 1, SkillWhenType.OnClear, SkillTargetType.ClearReward, why, 0, value, power, SkillAppealType.None);

    /// <summary>
    /// Without skills such a part has power 15, from 10 blue and 5 red. A level costs 100 coins and
    /// 2 parts, and level 3 is the last.
    /// </summary>
    static SkillDeckPart Part(SkillDeckPartsType type = SkillDeckPartsType.Handle, int level = 1, bool favourite = false, params SkillDeckSkill[] skills) =>
        new(PrimaryIndex: 7, Name: "Handle", PartsType: type, Rarity: SkillDeckPartsRarity.Star3, Level: level, LevelLimit: 3, PartsPowerId: 5, Skills: skills,
            ColorPowers: new Dictionary<PieceColor, int> { [Blue] = 10, [Red] = 5 },
            NeedOstraCoin: 100, NeedPartsExpUp: 2, Bolts: new(ItemType.Bolt, 30), IsNew: true,
            IsFavorite: favourite, IsBroken: false, IsEquipped: false, CreatedAt: "2026-1-2 3:04:05");

    /// <summary>
    /// Each level below the limit multiplies the power by 0.9: two levels below, 500 becomes 450
    /// and then 405. A level above the limit adds nothing.
    /// </summary>
    [Theory]
    [InlineData(10, 500, 500)]
    [InlineData(8, 500, 405)]
    [InlineData(11, 500, 500)]
    [InlineData(9, 450, 405)]
    public void A_part_has_its_whole_power_at_the_highest_level(int level, int initial, int power) =>
        Assert.Equal(power, SkillDeckConverter.PowerAtLevel(level, 10, initial, 0.9f));

    [Fact]
    public void The_colours_share_the_whole_power()
    {
        // The level equals the limit, so the whole initial power is shared out and no coefficient
        // gets in the way.
        Dictionary<PieceColor, int> Shares(int initial, float ratio) => SkillDeckConverter.CalcColorPowers(5,
            new SkillDeckPartsRarityEntity { LevelLimit = 5 }, new SkillDeckPartsPowerEntity
            {
                InitialPower = initial, BluePowerRatio = ratio, GreenPowerRatio = ratio, PurplePowerRatio = ratio, BaseLevelCoefficient = 1,
            });
        // Three equal ratios give 33 each, and the 1 left over goes to blue. Colours without a
        // ratio are still listed, with 0.
        Assert.Equal(new() { [Blue] = 34, [Green] = 33, [Purple] = 33, [Red] = 0, [Yellow] = 0 }, Shares(100, 1));
        // When no colour has a ratio, blue takes everything, so the power is not lost.
        Assert.Equal(100, Shares(100, 0)[Blue]);
    }

    /// <summary>
    /// Type, rarity, level and power id are required, and spaces around them do not matter. Skill
    /// slots may follow; those not given are 0.
    /// </summary>
    [Theory]
    [InlineData("3,2,5,1001", 0)]
    [InlineData(" 3 , 2 ,5, 1001 , 7 ", 7)]
    public void A_reward_can_name_a_part(string text, int skill)
    {
        var row = SkillDeckConverter.ParseRow(text)!;
        Assert.Equal((3, 2, 5, 1001, skill, 0), (row.PartsType, row.Rarity, row.Level, row.PartsPowerId, row.SkillSlot1, row.SkillSlot2));
    }

    /// <summary>
    /// A type of 0, an unknown rarity, a missing number and a word in place of a number are each
    /// refused with null, not with an exception.
    /// </summary>
    [Theory]
    [InlineData(null)]
    [InlineData("0,2,5,1001")]
    [InlineData("3,9,5,1001")]
    [InlineData("3,2,5")]
    [InlineData("3,2,x,1001")]
    public void A_text_that_names_no_valid_part_gives_null(string? text) => Assert.Null(SkillDeckConverter.ParseRow(text));

    [Fact]
    public void Filters_survive_being_stored()
    {
        // The repeated 3 counts once, and the empty entry and the 7 add nothing to Engine.
        var settings = SkillDeckConverter.ToConditional(
            new PlayerSkillDeckPartsConditionalRecord { RarityFilterOn = "1,3,3", PartsTypeFilterOn = "Engine,,7" });
        Assert.Equal([SkillDeckPartsRarity.Star1, SkillDeckPartsRarity.Star3], settings.RarityFilterOn);
        Assert.Equal([SkillDeckPartsType.Engine], settings.PartsTypeFilterOn);
        // None is left out of the stored text.
        Assert.Equal("2,5", SkillDeckConverter.RarityFilterText([SkillDeckPartsRarity.Star2, SkillDeckPartsRarity.None, SkillDeckPartsRarity.Star5]));
    }

    [Fact]
    public void A_part_is_stored_with_its_date_and_at_most_four_skills()
    {
        // The row has four skill slots, so the fifth skill is not stored.
        var row = SkillDeckConverter.ToRow(Part(skills: [Skill(1), Skill(2), Skill(3), Skill(4), Skill(5)]));
        Assert.Equal((7, "2026-1-2 3:04:05", 1, 4), (row.Id, row.CreatedAt, row.SkillSlot1, row.SkillSlot4));
    }

    [Fact]
    public void Event_rewards_only_grow_by_skills_for_events()
    {
        // 10 and 5 percent add up to 0.15, and the 50 for raid events is left out. The comparison
        // uses four decimals because the rate is a float.
        Assert.Equal(0.15f, SkillDeckConverter.EventClearRewardRate([Skill(1, 10), Skill(2, 5), Skill(3, 50, why: SkillWhyType.RaidEvent)]), 4);
        // A negative sum is raised to 0, so skills cannot reduce the reward.
        Assert.Equal(0, SkillDeckConverter.EventClearRewardRate([Skill(1, -20)]));
    }

    [Fact]
    public void A_slot_holds_one_part()
    {
        // A slot is a key whose value is null while it is empty. Even then the totals by colour
        // list all five colours.
        var deck = new Ostra.SkillDeck(1, new() { [SkillDeckPartsType.Handle] = null, [SkillDeckPartsType.Tire] = null });
        Assert.Equal((0, 5), (deck.TotalPower(), deck.TotalColorPowers().Count));

        var first = Part(skills: [Skill(1, power: 3), Skill(2, power: 4)]);
        Assert.Null(deck.Equip(first));
        // 22 is the colour power of 15 plus 3 and 4 from the skills. Blue stays at 10, as the
        // power of skills belongs to no colour.
        Assert.Equal((22, 10), (deck.TotalPower(), deck.TotalColorPowers()[Blue]));
        // A part on the bike cannot be broken; null means that there are no bolts.
        Assert.Null(first.Break());

        // Equip hands back the part it pushes out and clears its IsEquipped, which is why that
        // part can be broken next.
        Assert.Same(first, deck.Equip(Part()));
        Assert.False(first.IsEquipped);
        Assert.Equal(30, first.Break()!.Amount);
        // The bolts are paid only once for a part.
        Assert.Null(first.Break());
        Assert.NotNull(deck.Unequip(SkillDeckPartsType.Handle));
        Assert.Empty(deck.AllSkills());
    }

    [Fact]
    public void A_part_grows_to_its_limit()
    {
        var part = Part(level: 2, favourite: true);
        // Coins and parts must both suffice, each exactly at its cost. Being a favourite does not
        // stop a part from growing.
        Assert.Equal((true, false, false), (part.CanLevelUp(100, 2), part.CanLevelUp(99, 2), part.CanLevelUp(100, 1)));
        // The caller supplies the colour powers and costs of the new level; here the part reaches
        // its limit.
        Assert.True(part.LevelUp(new Dictionary<PieceColor, int> { [Blue] = 99 }, 0, 0));
        // At the limit the call still returns true but changes nothing: the power stays 99 and the
        // cost 0, not 5.
        Assert.True(part.LevelUp(new Dictionary<PieceColor, int>(), 5, 5));
        Assert.Equal((3, 99, 0), (part.Level, part.Power, part.NeedOstraCoin));
    }
}
