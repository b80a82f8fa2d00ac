/*
 * Checks how an authored stage, a team and an optional skill deck become the setup that a battle
 * starts from. The tests hand a StageParameter, read from master data or written by hand, to
 * StageSetupBuilder through Build and look at the pieces, enemies, move count and bonuses that
 * come out. The courier test goes through PartyLoader instead and works on the shared player data,
 * so it has to fill the inventory before it loads a party.
 */
using Ostra.Common.API;

namespace Ostra.InGame;

public sealed class StageSetupTests : BattleTest
{
    /// <summary>
    /// Only condition, target, reason, option and value vary, because the tests depend on nothing
    /// else. The value is a percentage for scores and experience, but a plain number for moves.
    /// </summary>
    static SkillDeckSkill Skill(SkillWhenType when, SkillTargetType target, SkillWhyType why, int option, float value) =>
        new(1, 1, "{0}", 1, when, target, why, option, value, 0, SkillAppealType.None);

    static SkillDeckEffects Deck(params SkillDeckSkill[] skills) => new(new Dictionary<PieceColor, int>(), skills);

    /// <summary>
    /// Without a deck the stage is built with no skill bonuses. The party is one default team,
    /// which the map test expects to give six active couriers.
    /// </summary>
    static StageSetup Build(StageParameter stage, SkillDeckEffects? deck = null) =>
        StageSetupBuilder.Build(stage, new(StageType.Normal, 9999), "100000", "", [Team.Default()], deck);

    [Fact]
    public void Every_stage_of_the_map_sets_up_with_a_full_board_and_enemies_that_can_be_beaten()
    {
        var rows = DataContainers.Instance.Ingame.GetStageList(1)!;
        Assert.NotEmpty(rows);
        foreach (var row in rows)
        {
            var stage = StageMasterAPI.BuildMapStageParameter(row.StageId, withEnemies: true);
            var setup = Build(stage);
            // Counts distinct cells, not pieces, so a board with a gap fails even if two pieces
            // share a cell: 8 x 8 = 64.
            Assert.Equal(64, setup.Pieces.Select(piece => piece.Cell).Distinct().Count());
            Assert.Equal(6, setup.Party!.ActiveDeck.Count);
            Assert.All(setup.Party.ActiveDeck, character => Assert.True(character.AveragePower > 0 && character.Info.SkillChargeCount > 0));
            Assert.NotEmpty(setup.Enemies);
            // Holds in both directions: a boss stage must have a boss, and a stage of another type
            // must not.
            Assert.Equal(setup.Enemies.Any(enemy => enemy.IsBoss), stage.Type == StageBattleKind.Boss);
            // A boss is beaten through hit points, so he needs more than zero. Another enemy is
            // beaten through targets, so at least one target must carry its number, or the stage
            // could not be won.
            Assert.All(setup.Enemies, enemy => Assert.True(
                enemy.IsBoss ? enemy.MaxHp > 0 : setup.Targets.Any(target => target.EnemyNumber == enemy.Index), $"stage {row.StageId}"));
            Assert.True(setup.MoveCount > 0 && setup.RankScores[ScoreRank.S] > setup.RankScores[ScoreRank.D]);
        }
    }

    [Fact]
    public void Couriers_of_the_same_colour_are_stronger_in_battle_by_their_group_level()
    {
        var first = CharacterMasterAPI.GetCharacterBattleEntity(1)!;
        // The inventory needs real couriers of a matching and of a different colour, so they are
        // looked up by colour instead of by fixed ids.
        var couriers = CharacterMasterAPI.GetCharacterEntities()
            .Select(courier => CharacterMasterAPI.GetCharacterBattleEntity(courier.UniqId)!);
        var alone = Power();
        var withOther = Power(couriers.First(who => who.PieceColor != first.PieceColor));
        var withFriend = Power(couriers.First(who => who.PieceColor == first.PieceColor && who.UniqId != first.UniqId));
        // The group level follows from the summed levels of couriers of one colour: level 1 plus
        // the friend's level 60 gives 61.
        var more = GroupLevelAPI.GetGroupLevelUpScoreEntity(first.PieceColor, GroupLevelAPI.GetCurrentGroupLevel(61))!;
        Assert.Equal(alone, withOther);
        // Power sums the values of the separate colours, so the group's bonus for each of the five
        // colours is added once. The friend's own power is not in the sum.
        Assert.Equal(alone + more.ScoreUpBlue + more.ScoreUpGreen + more.ScoreUpPurple + more.ScoreUpRed + more.ScoreUpYellow, withFriend);

        // Replaces the whole inventory on each call, so the three measurements don't affect each
        // other. The friend is only owned, which is enough to raise the group level.
        static int Power(PlayableCharacterEntity? friend = null)
        {
            DataContainers.Instance.PlayerData.PlayerCharacterInventoryList = [new() { Id = 1, UniqId = 1, Level = 1, SkillLevel = 1 }];
            if (friend is not null)
                DataContainers.Instance.PlayerData.PlayerCharacterInventoryList.Add(new() { Id = 2, UniqId = friend.UniqId, Level = 60, SkillLevel = 1 });
            return PartyLoader.Load(1, [], gainedExp: 0)!.Power.Values.Sum();
        }
    }

    [Fact]
    public void Authored_cells_become_pieces_by_their_kind()
    {
        // Y is left at zero, so X alone tells the authored pieces apart. Punches carry a chain, to
        // show that statuses are carried over.
        PieceParameter At(int x, PieceType type, PieceColor color = PieceColor.None, bool isEmpty = false, IPieceUniqueParameter? unique = null) =>
            new()
            {
                PieceData = new(color, type), X = x, IsEmpty = isEmpty, PieceUniqueParameter = unique,
                PieceStatusParameters = type == PieceType.Punch ? [new ChainStatusParameter(2)] : [],
            };
        // The large drum is authored as one piece at X = 6 but fills two columns and two rows,
        // which is why X = 6 and 7 are expected twice. The two plates share a place, and the warp
        // and the rail have type None, so a single gimmick remains.
        var setup = Build(new()
        {
            FieldPieces =
            [
                At(0, PieceType.Normal), At(1, PieceType.Normal, isEmpty: true), At(2, PieceType.Fire, PieceColor.Red), At(3, PieceType.Punch, PieceColor.Blue),
                At(4, PieceType.TrapDrum, PieceColor.Red, unique: new TrapDrumParameter(3)),
                At(6, PieceType.TrapLargeDrum, unique: new TrapLargeDrumParameter(1)),
            ],
            GimmickModels =
            [
                new PlateGimmickModel(3, 1, 1), new PlateGimmickModel(1, 1, 1),
                new WarpGimmickModel(0, 0, WarpType.None, 1), new RailGimmickModel(0, 0, RailType.None, true, false),
            ],
        });

        // A plain piece without a colour is left out, a hole is kept, and a spark loses its colour.
        Assert.Equal(
            [
                (1, PieceType.Normal), (2, PieceType.Fire), (3, PieceType.Punch), (4, PieceType.TrapDrum),
                (6, PieceType.TrapLargeDrumCell), (7, PieceType.TrapLargeDrumCell),
                (6, PieceType.TrapLargeDrumCell), (7, PieceType.TrapLargeDrumCell),
            ],
            setup.Pieces.Select(piece => (piece.Cell.X, piece.Type)));
        // The colourless piece at X = 0 is gone, so up to the drum an index is one less than X:
        // index 1 is the spark at X = 2.
        Assert.Equal(PieceColor.None, setup.Pieces[1].Color);
        Assert.Equal(PieceStatusType.Chain, Assert.Single(setup.Pieces[2].Statuses).Type);
        Assert.Equal(PieceColor.Red, Assert.IsType<DrumPieceModel>(setup.Pieces[3]).TrapColor);
        Assert.Single(setup.LargePieces);
        Assert.Equal(1, Assert.IsType<PlateGimmickModel>(Assert.Single(setup.Gimmicks)).CurrentStrength);
    }

    [Fact]
    public void The_skill_deck_gives_moves_experience_and_score()
    {
        var stage = new StageParameter { MoveCount = 20, GainExp = 250 };
        // The two move skills add up before rounding: 20 + 1.5 + 1 = 22.5 gives 22, while rounding
        // 1.5 first would lead to 23. Experience is 250 x 1.15.
        var deck = Deck(
            Skill(SkillWhenType.OnInitialize, SkillTargetType.Move, SkillWhyType.Unconditional, 0, 1.5f),
            Skill(SkillWhenType.OnInitialize, SkillTargetType.Move, SkillWhyType.Unconditional, 0, 1),
            Skill(SkillWhenType.OnClear, SkillTargetType.ClearReward, SkillWhyType.CharacterExp, 0, 15),
            Skill(SkillWhenType.OnInitialize, SkillTargetType.SumScore, SkillWhyType.WeakPiece, 0, 25),
            Skill(SkillWhenType.OnInitialize, SkillTargetType.SumScore, SkillWhyType.PieceType, (int)PieceType.Fire, 50),
            Skill(SkillWhenType.OnInitialize, SkillTargetType.SumScore, SkillWhyType.PieceType, (int)PieceType.FireCharaSkill, 50));
        var setup = Build(stage, deck);

        Assert.Equal(22, setup.MoveCount);                                      // 2.5 is rounded to even
        Assert.Equal(288, StageSetupBuilder.GainedExp(stage, deck));            // 287.5
        Assert.Equal(0.25f, setup.WeakPieceScoreBonus);
        // A bonus reaches combined kinds through their parts: the one for Fire counts for
        // FirePunch, and the one for FireCharaSkill counts for CharaSkill. FireCharaSkill gets 1 +
        // 0.5 + 0.5, a sum and not 1.5 x 1.5.
        Assert.Equal(1.5f, setup.PieceTypeScoreBonus[PieceType.FirePunch]);
        Assert.Equal(2f, setup.PieceTypeScoreBonus[PieceType.FireCharaSkill]);  // both bonuses apply
        Assert.Equal(1.5f, setup.PieceTypeScoreBonus[PieceType.CharaSkill]);
    }
}
