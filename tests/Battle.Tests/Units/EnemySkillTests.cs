/*
 * Plays enemy skills against a real board, party and pair of enemies, and checks what they change.
 * The constructor builds a stage and publishes the message that starts it; after that a test calls
 * Use, which makes a skill from a master data row, announces it and applies it at once. The
 * effects show in the shared BoardModel and in the enemy and courier models that the constructor
 * keeps. The base class gives each test its own database, since a battle may write to it.
 */
namespace Ostra.InGame;

/// <summary>Skills of the game's own master data, played against a team of six on a board of plain pieces.</summary>
public sealed class EnemySkillTests : StoredBattleTest
{
    /// <summary>
    /// The boss at index 0 uses the skills, and the normal enemy at index 1 shows what happens to
    /// the others.
    /// </summary>
    readonly EnemyModel _enemy, _other;
    readonly IReadOnlyList<PartyCharacterModel> _party;

    public EnemySkillTests()
    {
        // The tuple is thrown away: reading the instances is the point, so that they exist before
        // the start message is published below.
        _ = (StageSession.Instance, BoardModel.Instance, EnemyManager.Instance, PartyModel.Instance);
        // The colour index comes to the column modulo 5, because each row adds 8 + 2 = 10. Cells 0
        // and 8 both give 0, so a column has one colour, and the board is the same in each run.
        var cells = Enumerable.Range(0, 64)
            .Select(at => new PieceParameter { PieceData = InGameConst.NormalPieces[(at + at / 8 * 2) % 5], X = at % 8, Y = at / 8 });
        // The boss has 1000 hit points and the normal enemy wants 9 red pieces. Both wait 5 turns,
        // and the player has 20 moves; the tests below calculate from these numbers.
        var setup = StageSetupBuilder.Build(new()
        {
            FieldPieces = [.. cells], MoveCount = 20,
            PieceAppearanceWeights = [.. InGameConst.NormalPieces.Select(piece => new PieceAppearanceWeightParameter(0, piece, 1))],
            Enemies =
            [
                new BossEnemyParameter(951, 0, EnemyKind.BossMiddle, 1000, [], [], 5, 1),
                new NormalEnemyParameter(901, 0, [new(new(PieceColor.Red, PieceType.Normal), 9)], 5),
            ],
        }, new(StageType.None, 9999), "100000", "", [Team.Default()]);
        // Shuffling is off, so the board keeps the layout made above.
        Publish(new InGameInitializeMessage(setup, 1, ShuffleOnStart: false));
        _enemy = setup.Enemies[0];
        _other = setup.Enemies[1];
        _party = setup.Party!.ActiveDeck;
    }

    /// <summary>
    /// Values are strings, as in the master data, and their meaning depends on the kind. The start
    /// message comes before the effect, and no animation is waited for, so a test can check the
    /// result on the next line.
    /// </summary>
    void Use(EnemySkillKind kind, string value1, string value2 = "0", string value3 = "0", string value4 = "0")
    {
        var row = new SkillEnemyEntity { EnemySkillId = 1, TypeId = (int)kind, Value1 = value1, Value2 = value2, Value3 = value3, Value4 = value4 };
        var skill = new EnemySkill("", row);
        Publish(new EnemySkillStartMessage(skill, _enemy));
        EnemySkillEffects.Apply(skill, _enemy);
    }

    [Fact]
    public void Traps_and_chains_fall_on_as_many_plain_pieces_as_the_skill_says()
    {
        Use(EnemySkillKind.PutTrapPiece, "18", "2", "3", "4");
        var boxes = BoardModel.Instance.Pieces.OfType<WoodenBoxPieceModel>().ToList();
        // The second value is the number of boxes and the third is their strength.
        Assert.Equal([(3, PieceColor.Red), (3, PieceColor.Red)], boxes.Select(box => (box.CurrentStrength, box.TrapColor)));

        // A power of 2 doubles the number of pieces that are hit: the skill says 2, so 4 get a
        // chain.
        _enemy.AddBuff(new SkillPowerPassive(2, ""));
        Use(EnemySkillKind.SetPieceStatus, "1", "2", "1");
        Assert.Equal(4, BoardModel.Instance.Pieces.Count(piece => piece.HasStatuses));
    }

    [Fact]
    public void Enemy_skills_lower_scores_for_some_turns_and_drain_gauges()
    {
        Use(EnemySkillKind.ScorePowerDown, "2", "3", "20");
        var tired = _party.Where(character => character.Buffs.Count > 0).ToList();
        Assert.Equal(3, tired.Count);
        // Taking the courier's own rate away leaves the change alone: 1 - 0.2 = 0.8. The loss is
        // subtracted from the rate, not multiplied with it.
        Assert.All(tired, character => Assert.Equal(0.8f, character.ColorScoreRate(PieceColor.Red) - character.ColorRates[PieceColor.Red] + 1, 0.001f));
        // The skill lasts 2 turns, so two turn ends clear it for this courier alone.
        tired[0].EndTurn();
        tired[0].EndTurn();
        Assert.Empty(tired[0].Buffs);
        Assert.Single(tired[1].Buffs);          // each courier's turns are counted separately

        var red = _party.First(character => character.Color == PieceColor.Red);
        red.SetGauge(1);
        Use(EnemySkillKind.PlayerSkillGaugeDown, "4", "6", "25");
        Assert.Equal(0.75f, red.Gauge, 0.001f);
    }

    [Fact]
    public void Keepsakes_weaken_enemy_skills_and_the_text_shows_the_weaker_effect()
    {
        // Only the first courier gets the keepsakes, so the second one shows the full effect for
        // comparison.
        foreach (var card in new[] { CardEffectType.GuardEnemyScoreDownSkill, CardEffectType.GuardEnemySkillGaugeSkill })
            _party[0].ApplyCardEffect(new(new CardEffectEntity { TypeId = (int)card, Value1 = "50" }));
        // The skills reach six couriers, which is the whole party. Half of 25 is 12.5, and half of
        // 30 is 15.
        Use(EnemySkillKind.ScorePowerDown, "2", "6", "25");
        Use(EnemySkillKind.SkillGaugeSpeedDown, "2", "6", "30");
        Assert.Equal(["Score -12.5%", "Gauge speed -15%"], _party[0].Buffs.Select(buff => buff.Description));
        Assert.Equal(["Score -25%", "Gauge speed -30%"], _party[1].Buffs.Select(buff => buff.Description));

        Use(EnemySkillKind.StopCharaSkillGauge, "6", "3");
        // The keepsake shortens a stop as well: half of 3 turns is 1.5, which becomes 2. The
        // newest buff is the last in the list.
        Assert.Equal([2, 3], _party.Take(2).Select(who => who.Buffs[^1].RemainingTurns.CurrentValue));

        foreach (var courier in _party) courier.SetGauge(1);
        var told = new List<string>();
        using var _ = _party[0].GaugeEffectApplied.Subscribe(change => told.Add(change.Description));
        // The loss of 40% is halved to 20%, and the text that is sent out must name the reduced
        // number, not the one in the skill's row.
        Use(EnemySkillKind.PlayerSkillGaugeDown, $"{(int)_party[0].Color}", "6", "40");
        Assert.Equal((0.8f, "Gauge -20%"), (_party[0].Gauge, Assert.Single(told)));
    }

    [Fact]
    public void An_enemy_skill_removes_boosts_and_leaves_other_buffs()
    {
        _party[0].AddBuff(new SkillSpeedBuff(BuffType.SkillSpeedUp, 3, 1.5f, "", true));
        _party[0].AddBuff(new SkillStopBuff(3, "", true));
        foreach (var who in _party) who.AddBuff(new ComboScoreBuff(BuffType.ScoreUp, 1.1f, 3, "of the bike"));
        // The skill has one target, and only the first courier has a boost to lose. The stop is a
        // handicap and the bike's score bonus is exempt, so both stay, although the bonus has the
        // type ScoreUp.
        Use(EnemySkillKind.PlayerBuffReset, "1");
        Assert.Equal([BuffType.SkillSpeedStop, BuffType.ScoreUp], _party[0].Buffs.Select(buff => buff.Type));
    }

    [Fact]
    public void Enemy_skills_can_heal_the_boss_hurry_other_enemies_and_take_moves()
    {
        _enemy.TakeRatioDamage(500);
        // Healing is in hit points: 1000 - 500 + 30 = 530. The countdown skill passes over its
        // user, who stays at 5, and takes the other enemy from 5 to 3.
        Use(EnemySkillKind.RecoveryBossHp, "30");
        Use(EnemySkillKind.AttackTurnCountDown, "2");
        Use(EnemySkillKind.PlayerMoveCountDecrease, "1");
        Assert.Equal((530, 5), (_enemy.Hp.CurrentValue, _enemy.AttackTurn.CurrentValue));
        Assert.Equal((3, 19), (_other.AttackTurn.CurrentValue, BoardModel.Instance.RemainingMoves.Value));

        // Taking more moves than are left makes no debt: moves that are bought afterwards all count.
        Use(EnemySkillKind.PlayerMoveCountDecrease, "30");
        // Moves stop at zero: 19 - 30 leaves 0, and 5 more make 5. With a debt the result would be
        // -6.
        Publish(new AddMovesMessage(5));
        Assert.Equal(5, BoardModel.Instance.RemainingMoves.Value);
    }

    [Fact]
    public void An_enemy_skill_without_a_target_shows_that_it_has_no_effect()
    {
        var shown = Heard<ShowSkillDetailMessage>();
        // The couriers have no buffs yet, so there is nothing to reset and the skill must say so.
        Use(EnemySkillKind.PlayerBuffReset, "6");
        Assert.Equal("No effect!", Assert.Single(shown).Detail.DetailText);
    }

    [Fact]
    public void Every_skill_of_the_game_has_a_text_and_takes_effect()
    {
        // Clears earlier lines, so that the check at the end sees what this loop has logged. An
        // effect that logs an error without throwing fails the test too.
        Log.Reset();
        foreach (var row in DataContainers.Instance.Ingame.SkillEnemyList!)
        {
            var skill = new EnemySkill("", row);
            Assert.False(string.IsNullOrWhiteSpace(skill.Description), $"skill {row.EnemySkillId}");
            // A brace that is left over means that a placeholder in the text got no value.
            Assert.DoesNotContain('{', skill.Description);
            Publish(new EnemySkillStartMessage(skill, _enemy));
            EnemySkillEffects.Apply(skill, _enemy);
        }
        Assert.DoesNotContain(Log.Recent(), line => line.Kind == LogKind.Error);
    }

    [Fact]
    public void A_skill_that_delays_an_enemy_never_picks_a_beaten_one()
    {
        // The target wants 9 pieces, so taking off 9 leaves none and the enemy counts as beaten.
        _other.Targets[0].AddCount(-9);
        var skill = new SubSkill(SubSkillType.EnemySkillTurnUpOneEnemy, "", new SkillCharacterSubEntity { Value1 = "2" });
        // Repeated because one lucky pick would prove little. If both enemies were equally likely,
        // eight picks in a row would hit only the boss once in 256 runs.
        for (var use = 0; use < 8; use++) new SubSkillApplier().Apply(skill, _party[0].CharacterUniqId);
        Assert.Equal(5 + 8 * 2, _enemy.AttackTurn.CurrentValue);
    }
}
