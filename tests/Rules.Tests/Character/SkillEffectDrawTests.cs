/*
 * Checks how SkillMasterAPI.DrawSkillEffects fills the slots of a part, with and without pickup
 * skills. The shares are measured over 20,000 draws from the shared Dice, which the constructor
 * seeds so that the counts repeat from run to run.
 */
namespace Ostra;

public sealed class SkillEffectDrawTests : RulesTest
{
    static readonly SkillDeckPartsRarityEntity Rarity = new() { Rarity = 3, SkillSlots = 3 };

    public SkillEffectDrawTests()
    {
        Dice.Shared.Seed(11);
        // Each skill has its own type, and two effects with different weights.
        Master.Ingame.SkillDeckSkillEffectList =
        [
            .. Enumerable.Range(1, 4).SelectMany(type => new[] { 1, 3 }.Select(weight => new SkillDeckSkillEffectEntity
                { SkillEffectId = type * 10 + weight, Rarity = 3, SkillId = type, SkillType = type, Weight = weight })),
            new() { SkillEffectId = 99, Rarity = 2, SkillId = 9, SkillType = 9, Weight = 1000 },
        ];
    }

    [Fact]
    public void The_effects_of_a_part_differ_in_type_and_are_drawn_by_weight()
    {
        var draws = Enumerable.Range(0, 20_000).Select(_ => SkillMasterAPI.DrawSkillEffects(Rarity)).ToList();
        Assert.All(draws, draw => Assert.Equal(3, draw.Select(effect => effect.SkillType).Distinct().Count()));
        // Within a type the weights are 1 and 3, so 3/4 of the first effects, about 15,000, have
        // weight 3. The effect of rarity 2 with weight 1000 would ruin this share if it took part.
        Assert.InRange(draws.Count(draw => draw[0].Weight == 3), 14_700, 15_300);
    }

    [Theory]
    [InlineData(SkillPickMode.All, 20_000)]
    [InlineData(SkillPickMode.OnlyFirstSlot, 6_667)]     // the other three types are left to chance
    public void Pickup_skills_fill_all_slots_or_only_the_first(SkillPickMode mode, int secondFromPickups)
    {
        // Skill 77 has no effect in the master list, so its weight of 50 must not win the first
        // slot.
        SkillDeckPartsGachaSkillDetailEntity[] pickups =
            [new() { SkillId = 2, Weight = 1 }, new() { SkillId = 4, Weight = 1 }, new() { SkillId = 77, Weight = 50 }];
        var draws = Enumerable.Range(0, 20_000).Select(_ => SkillMasterAPI.DrawSkillEffects(Rarity, pickups, mode)).ToList();
        Assert.All(draws, draw => Assert.Contains(draw[0].SkillId, new[] { 2, 4 }));
        // When chance decides the second slot, one of the three types left is a pickup: 20,000 / 3
        // = 6,667.
        Assert.InRange(draws.Count(draw => draw[1].SkillId is 2 or 4), secondFromPickups - 300, secondFromPickups + 300);
    }

    [Fact]
    public void A_part_gets_fewer_effects_when_there_are_not_enough_types()
    {
        // SkillId is 0 in both rows, so the type alone tells them apart. The third slot stays
        // unfilled rather than repeating a type.
        Master.Ingame.SkillDeckSkillEffectList = [new() { Rarity = 3, SkillType = 1, Weight = 1 }, new() { Rarity = 3, SkillType = 2, Weight = 1 }];
        Assert.Equal(2, SkillMasterAPI.DrawSkillEffects(Rarity).Count);
    }
}
