/*
 * Follows parts from the player's database to the bike. Master rows are linked by id, parts are
 * added and one is put into a slot, and SkillDeckLoader then joins both sides into parts and a
 * deck. The deck must exist before a part can be saved into it.
 */
namespace Ostra;

public sealed class SkillDeckLoaderTests : RulesTest
{
    [Fact]
    public void Parts_on_the_bike_bring_their_powers_and_skills()
    {
        OpenStore();
        Master.SkillDeck.SkillDeckPartsRarityList = [new() { Rarity = 1, LevelLimit = 10, ExtTableId = 5 }];
        Master.SkillDeck.SkillDeckPartsExtTableList = [new() { ExtTableId = 5, Level = 2 }];
        Master.SkillDeck.SkillDeckPartsPowerList = [new() { PartsPowerId = 7 }];
        // A part's skill slot holds the effect id 31, which leads to skill 3. The loaded skill
        // takes its value 12 from the effect and its option 4 from the skill.
        Master.Ingame.SkillDeckSkillEffectList = [new() { SkillEffectId = 31, SkillId = 3, EffectValue = 12 }];
        Master.Ingame.SkillDeckSkillList = [new() { SkillId = 3, Description = "{0}", OptionValue = 4 }];
        SkillDeckAPI.InitializeDeck(1);
        PlayerSkillDeckPartRecord Part(SkillDeckPartsType type, int power) =>
            new() { PartsType = (int)type, Rarity = 1, Level = 2, PartsPowerId = power, SkillSlot2 = 31, CreatedAt = "" };
        var added = SkillDeckPartAPI.AddParts(
            [Part(SkillDeckPartsType.Tire, 7), Part(SkillDeckPartsType.Tire, 7), Part(SkillDeckPartsType.Meter, 8)], new(RewardRoute.Trade));
        // AddParts returns the rows with their new ids. The second of two equal tires is used, so
        // a match by type alone would be noticed.
        SkillDeckAPI.SaveDeck([new PlayerSkillDeckRecord { SkillDeckId = 1, PartsType = (int)SkillDeckPartsType.Tire, PartSlot = added[1].Id }]);

        // The third part is left out, as its power is missing in the master data.
        Assert.Equal([false, true], SkillDeckLoader.LoadParts().Select(part => part.IsEquipped));
        // The deck has six slots, filled or not.
        var bike = SkillDeckLoader.LoadDeck();
        Assert.Equal((6, added[1].Id), (bike.Parts.Count, bike.Parts[SkillDeckPartsType.Tire]!.PrimaryIndex));
        // The pattern matches only a single skill; with none or several, the default tuple of
        // zeros makes the assertion fail.
        Assert.Equal((3, 12, 4), bike.AllSkills() is [var skill] ? (skill.SkillId, skill.EffectValue, skill.OptionValue) : default);
    }
}
