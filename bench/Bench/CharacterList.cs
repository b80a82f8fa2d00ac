/*
 * Fills the master tables and the player's inventory in memory with 300 generated couriers, then
 * times the lookups that a list of them needs. One number serves as courier, skill and inventory
 * id, which is what joins the rows across the tables. The tables are replaced before the timing
 * starts, so their creation is not part of the result.
 */
using Ostra;

namespace Bench;

/// <summary>The list of 300 owned couriers with their names, skills and power.</summary>
public sealed class CharacterList : ICase
{
    const int Count = 300;

    public string Name => "list of 300 couriers";
    public double Budget => 10;

    public Task<double> MeasureAsync()
    {
        var rows = DataContainers.Instance.Outgame;
        rows.CharacterList =
        [
            .. Enumerable.Range(1, Count).Select(id => new CharacterEntity
                { UniqId = id, CharacterId = id, SkinId = id, Rarity = 3, SkinName = $"courier {id}" }),
        ];
        // PieceColor runs from 1 to 5: courier 4 gets 5, courier 5 gets 1 again.
        rows.PlayableCharacterList =
        [
            .. Enumerable.Range(1, Count).Select(id => new PlayableCharacterEntity
            {
                UniqId = id, Rarity = 3, PieceColor = 1 + id % 5, InitialPower = 5000 + id, MainSkillId = id,
                BluePowerRatio = 20, GreenPowerRatio = 20, PurplePowerRatio = 20, RedPowerRatio = 20, YellowPowerRatio = 20,
            }),
        ];
        // The row with the real keyword comes after 40 others, so a search from the front has to
        // pass them. The parameters below do the same with 150.
        rows.StatusParameterConfigList =
        [
            .. Enumerable.Range(1, 40).Select(id => new StatusParameterConfigEntity { Keyword = $"other_{id}" }),
            new() { Keyword = "chara_under_base_level_coefficient", Value = 0.98f },
        ];
        rows.ParameterList =
        [
            .. Enumerable.Range(1, 150).Select(id => new ParameterEntity { Keyword = $"constant_{id}" }),
            new() { Keyword = "limit_break_level_up_max_count", Number = 4 },
        ];
        DataContainers.Instance.Ingame.SkillCharacterList =
        [
            .. Enumerable.Range(1, Count).Select(id => new SkillCharacterEntity
                { MainSkillId = id, Description = "", Value1 = "", Value2 = "", Value3 = "", TypeId = 1 }),
        ];
        // Levels run from 1 to 70 and limit breaks from 0 to 5, so the power is worked out for
        // many combinations. Courier 75, for example, has level 6 and 3 limit breaks.
        DataContainers.Instance.PlayerData.PlayerCharacterInventoryList =
        [
            .. Enumerable.Range(1, Count).Select(id => new PlayerCharacterInventoryRecord
                { Id = id, UniqId = id, Level = 1 + id % 70, SkillLevel = 1, LimitBreakCount = id % 6 }),
        ];
        return Median.OfAsync(100, () =>
        {
            // The sum is returned, so the computed powers are used and the work can't be dropped
            // as dead code.
            var power = 0;
            foreach (var owned in DataContainers.Instance.PlayerData.PlayerCharacterInventoryList)
            {
                var character = CharacterMasterAPI.GetCharacterEntity(owned.UniqId);
                var battler = CharacterMasterAPI.GetCharacterBattleEntity(owned.UniqId)!;
                var skill = CharacterMasterAPI.GetSkillSet(character, battler, owned.AwakeningStatus);
                if (SkillMasterAPI.GetMainSkill(skill.MainSkillId, skill.SkillName, skill.SkillGaugeMaxPieceCount) is not null)
                    power += CharacterMasterAPI.GetPower(battler, owned.Level, owned.LimitBreakCount, owned.AwakeningStatus)!.TotalPower;
            }
            return Task.FromResult(power);
        });
    }
}
