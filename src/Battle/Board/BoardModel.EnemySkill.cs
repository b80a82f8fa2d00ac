/*
 * Keeps track of the enemy skill in progress and of what it aims at. The start message stores the
 * skill and draws its targets once, so later readers see the same choice even where it was random.
 * The end message clears only the skill; the targets stay until the next start overwrites them.
 */
using Shared.Extension;
using static Ostra.NumberText;

namespace Ostra.InGame;

/// <summary>This part: the targets of an enemy's skill. They are chosen when the skill starts, so that the view can aim at them.</summary>
public sealed partial class BoardModel
{
    /// <summary>Ids of pieces, or indexes of characters or enemies, depending on the skill.</summary>
    public IReadOnlyList<int> EnemySkillTargets { get; private set; } = [];

    /// <summary>The skill that an enemy is using; null otherwise.</summary>
    public EnemySkill? RunningEnemySkill { get; private set; }
    public bool IsEnemySkillRunning => RunningEnemySkill is not null;

    void RegisterEnemySkill()
    {
        var bus = EventBus.Instance;
        bus.Register<EnemySkillStartMessage>(m =>
        {
            RunningEnemySkill = m.Skill;
            EnemySkillTargets = ChooseEnemySkillTargets(m.Skill, m.Unit.Index);
        });
        bus.Register<EnemySkillEndMessage>(_ => RunningEnemySkill = null);
    }

    /// <summary>
    /// Empty if the skill has no record or its kind isn't listed here. Which column holds a count
    /// and which a colour differs by kind, so check the row before reusing a case. For trap pieces,
    /// a Value2 of 3 and a multiplier of 2 ask for 6 plain pieces. For AttackTurnCountDown,
    /// performer 1 among enemies 0, 1 and 2 gives 0 and 2.
    /// </summary>
    IReadOnlyList<int> ChooseEnemySkillTargets(EnemySkill skill, int performerIndex)
    {
        if (skill.Record is not { } row) return [];
        var party = PartyModel.Instance;
        return skill.Kind switch
        {
            EnemySkillKind.PutTrapPiece or EnemySkillKind.SetPieceStatus =>
                [.. PickPieces(Int(row.Value2) * PowerOf(performerIndex), InGameConst.PieceColors, [PieceType.Normal], true).Select(piece => piece.Id)],
            EnemySkillKind.StopCharaSkillGauge => Indexes(party.PickRandomCharacters(Int(row.Value1))),
            EnemySkillKind.StopCharaSkillGaugeLimitedColor => Indexes(party.PickCharactersOfColors(-1, [Color(row.Value1)])),
            EnemySkillKind.ScorePowerDown or EnemySkillKind.ScorePowerDownLimitedColor or EnemySkillKind.ScorePowerUp
                or EnemySkillKind.ScorePowerUpLimitedColor or EnemySkillKind.SkillGaugeSpeedDown => Indexes(party.PickRandomCharacters(Int(row.Value2))),
            EnemySkillKind.SkillGaugeSpeedDownLimitedColor => Indexes(party.PickCharactersOfColors(-1, [Color(row.Value2)])),
            EnemySkillKind.PlayerBuffReset =>
                Indexes(party.Party.Where(HasRemovableBuff).ToList().Shuffle().Take(Int(row.Value1))),
            EnemySkillKind.AttackTurnCountDown => [.. Setup.Enemies.Select(enemy => enemy.Index).Where(index => index != performerIndex)],
            EnemySkillKind.PlayerSkillGaugeDown => Indexes(party.PickCharactersOfColors(Int(row.Value2), [Color(row.Value1)])),
            _ => [],
        };
    }

    /// <summary>
    /// Characters with only permanent buffs are left out before the draw, so none of its picks is
    /// spent on them.
    /// </summary>
    static bool HasRemovableBuff(PartyCharacterModel character) => character.Buffs.Any(buff => !buff.IsPermanent);

    /// <summary>
    /// An index without an enemy in the setup counts as 1, which leaves the number of pieces
    /// unchanged.
    /// </summary>
    int PowerOf(int enemyIndex) => Setup.Enemies.FirstOrDefault(enemy => enemy.Index == enemyIndex)?.SkillPowerMultiplier ?? 1;

    /// <summary>
    /// The text holds the enum's number, so renumbering PieceColor would change whom the skills
    /// hit.
    /// </summary>
    static PieceColor Color(string value) => (PieceColor)Int(value);
    static IReadOnlyList<int> Indexes(IEnumerable<PartyCharacterModel> characters) => [.. characters.Select(character => character.Index)];
}
