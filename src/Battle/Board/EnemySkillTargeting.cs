/*
 * Chooses the targets of an enemy's skill once, when the skill starts; BoardModel keeps the list
 * for as long as views need to aim. What a number in the list means depends on the kind of skill:
 * piece ids for traps and statuses, enemy indexes for the turn countdown, character indexes for
 * the others. Counts and colours are read from text columns of the skill's record.
 */
using Shared.Extension;
using static Ostra.NumberText;

namespace Ostra.InGame;

/// <summary>Whom or what an enemy's skill hits. <see cref="EnemySkillEffects"/> applies the skill to these targets.</summary>
static class EnemySkillTargeting
{
    /// <summary>Returns ids of pieces, or indexes of characters or enemies, depending on the skill.</summary>
    public static IReadOnlyList<int> ChooseEnemySkillTargets(EnemySkill skill, int performerIndex, BoardModel board)
    {
        if (skill.Record is not { } row) return [];
        var party = PartyModel.Instance;
        var enemies = board.Setup.Enemies;
        // Which column holds the count and which the colour differs by kind. For pieces, a Value2
        // of 2 and a multiplier of 3 ask for 6, and fewer are returned if the board has fewer
        // plain ones. Kinds not listed get no targets.
        return skill.Kind switch
        {
            EnemySkillKind.PutTrapPiece or EnemySkillKind.SetPieceStatus =>
                [.. board.PickPlainPieces(Int(row.Value2) * PowerOf(performerIndex, enemies)).Select(piece => piece.Id)],
            EnemySkillKind.StopCharaSkillGauge => Indexes(party.PickRandomCharacters(Int(row.Value1))),
            EnemySkillKind.StopCharaSkillGaugeLimitedColor => Indexes(party.PickCharactersOfColors(-1, [Color(row.Value1)])),
            EnemySkillKind.ScorePowerDown or EnemySkillKind.ScorePowerDownLimitedColor or EnemySkillKind.ScorePowerUp
                or EnemySkillKind.ScorePowerUpLimitedColor or EnemySkillKind.SkillGaugeSpeedDown => Indexes(party.PickRandomCharacters(Int(row.Value2))),
            EnemySkillKind.SkillGaugeSpeedDownLimitedColor => Indexes(party.PickCharactersOfColors(-1, [Color(row.Value2)])),
            EnemySkillKind.PlayerBuffReset =>
                Indexes(party.Party.Where(HasRemovableBuff).ToList().Shuffle().Take(Int(row.Value1))),
            EnemySkillKind.AttackTurnCountDown => [.. enemies.Select(enemy => enemy.Index).Where(index => index != performerIndex)],
            EnemySkillKind.PlayerSkillGaugeDown => Indexes(party.PickCharactersOfColors(Int(row.Value2), [Color(row.Value1)])),
            _ => [],
        };
    }

    /// <summary>
    /// A character with only permanent buffs is left out, so it can't use up one of the picks.
    /// </summary>
    static bool HasRemovableBuff(PartyCharacterModel character) => character.Buffs.Any(buff => !buff.IsPermanent);

    /// <summary>
    /// Matches the enemy's own index, not its place in the list; an unknown index leaves the count
    /// unscaled.
    /// </summary>
    static int PowerOf(int enemyIndex, IReadOnlyList<EnemyModel> enemies) =>
        enemies.FirstOrDefault(enemy => enemy.Index == enemyIndex)?.SkillPowerMultiplier ?? 1;

    /// <summary>
    /// Records store the colour as its enum number, so renumbering PieceColor would change whom
    /// these skills hit.
    /// </summary>
    static PieceColor Color(string value) => (PieceColor)Int(value);
    static IReadOnlyList<int> Indexes(IEnumerable<PartyCharacterModel> characters) => [.. characters.Select(character => character.Index)];
}
