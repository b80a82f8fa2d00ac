/*
 * Checks how enemies take damage, lose their targets, count down to their skills and keep their
 * buffs. Start builds a stage from enemy parameters and publishes the start message; tests then
 * publish the messages of a battle, or call an enemy model directly, and read the models that
 * Start returned. EnemyManager is shared and reacts to those messages, so their order matters: a
 * move has to be published before the enemy phase or the turn end that should take it into
 * account.
 */
using System.Numerics;

namespace Ostra.InGame;

public sealed class EnemyTests : BattleTest
{
    /// <summary>
    /// Each boss made here is weak to plain red pieces, so a red piece gives weak damage and the
    /// default blue one gives normal damage.
    /// </summary>
    static readonly PieceData WeakPiece = new(PieceColor.Red, PieceType.Normal);

    static BossEnemyParameter Boss(int hp = 100, EnemyKind kind = EnemyKind.BossMiddle, int turns = 0, int skill = 0) =>
        new(901, skill, kind, hp, [WeakPiece], [], turns, 1.5f);

    /// <summary>
    /// With no targets given, the enemy counts as beaten from the start, so a test that needs it to
    /// act must pass at least one.
    /// </summary>
    static NormalEnemyParameter Normal(int turns = 0, int skill = 0, params TargetPieceParameter[] targets) => new(901, skill, targets, turns);

    /// <summary>
    /// The count of 9 leaves room to see a single step, from 9 to 8, without beating the enemy.
    /// </summary>
    static TargetPieceParameter Target(
        PieceType type, PieceColor color = PieceColor.None, GimmickType gimmick = GimmickType.None,
        PieceStatusType status = PieceStatusType.None, int count = 9) =>
        new(new(color, type), count, gimmick, status);

    /// <summary>
    /// Blue by default, so that it is no boss's weak piece.
    /// </summary>
    static PieceModel Piece(PieceType type = PieceType.Normal, PieceColor color = PieceColor.Blue) => new(color, type, default);

    /// <summary>Begins a stage with these enemies and returns their models.</summary>
    static IReadOnlyList<EnemyModel> Start(params IEnemyParameter[] enemies)
    {
        // The instances are read only so that they exist when the start message is published;
        // without that they could miss it.
        _ = (BoardModel.Instance, EnemyManager.Instance);
        // The list of teams is empty, because these tests need no couriers.
        var setup = StageSetupBuilder.Build(new() { Enemies = [.. enemies], MoveCount = 10 }, new(StageType.Normal, 9999), "100000", "", []);
        Publish(new InGameInitializeMessage(setup, 1, false));
        return setup.Enemies;
    }

    [Fact]
    public void Every_enemy_that_acts_has_a_skill()
    {
        var enemies = ContentStage.All().SelectMany(stage => stage.Parameter.Enemies).Where(enemy => enemy.SkillActivateCount > 0).ToList();
        // Both kinds must occur in the content; otherwise the check below could pass without
        // having looked at one of them.
        Assert.Contains(enemies, enemy => enemy.Type == EnemyKind.Normal);
        Assert.Contains(enemies, enemy => enemy.Type != EnemyKind.Normal);
        Assert.All(enemies, enemy => Assert.NotNull(enemy.SkillParameter.Record));
    }

    [Fact]
    public void The_first_boss_takes_the_damage_and_its_sub_bosses_fall_with_it()
    {
        var enemies = Start(Boss(), new BossSubEnemyParameter(902, 0, 0), Normal(targets: Target(PieceType.Normal, PieceColor.Blue, count: 2)));
        var weak = 0L;
        var normal = 0L;
        var defeats = 0;
        // Subscribed before the first hit, because the streams report single hits and the test
        // adds them up itself.
        enemies[0].WeakDamageTaken.Subscribe(damage => weak += damage);
        enemies[0].NormalDamageTaken.Subscribe(damage => normal += damage);
        EnemyManager.Instance.BossDefeated.Subscribe(_ => defeats++);

        // A blue piece hits the boss for 30 and also takes the blue target from 2 to 1. The red
        // one counts as weak damage and leaves that target alone: 100 - 30 - 20 = 50.
        Publish(new PieceDamageMessage(Piece(), Vector2.One, 30, 1));
        Publish(new PieceDamageMessage(Piece(color: PieceColor.Red), Vector2.One, 20, 1));
        Assert.Equal((20, 30, 50), (weak, normal, enemies[0].Hp.CurrentValue));
        Assert.Equal(1, enemies[2].Targets[0].Remaining.CurrentValue);
        Assert.False(enemies[1].IsDefeated);

        // The piece is blue again, so the same hit beats the boss and takes the last target of the
        // normal enemy. The sub boss has no damage of its own and falls with the boss.
        Publish(new PieceDamageMessage(Piece(), Vector2.One, 500, 1));
        Assert.All(enemies, enemy => Assert.True(enemy.IsDefeated));
        // The 500 was far more than the 50 hit points left, but they stop at zero, so healing by
        // 10 brings the boss back, and the sub boss with him.
        enemies[0].Recover(10);
        Assert.False(enemies[1].IsDefeated);
        // The effect takes a tenth of the 100 hit points, just the 10 that were healed. The boss
        // falls a second time, yet his defeat is announced only once.
        Publish(new BoardEffectTriggeredMessage(new TurnEndEnemyDamageEffect(0.1f, 1, "", -1, true, 0)));
        Assert.True(enemies[0].IsDefeated);
        Assert.Equal(1, defeats);
    }

    /// <summary>
    /// A target for a plain piece looks at the colour alone, so a red punch counts. A target for a
    /// special piece also accepts combinations that contain it, as PunchKick contains a kick;
    /// KickKick contains no punch and is refused. A target without a colour takes each colour shown
    /// here, while one with a colour refuses others.
    /// </summary>
    [Theory]
    [InlineData(PieceType.Normal, PieceColor.Red, PieceType.Punch, PieceColor.Red, true)]
    [InlineData(PieceType.Normal, PieceColor.Red, PieceType.Normal, PieceColor.Blue, false)]
    [InlineData(PieceType.KickHorizontal, PieceColor.None, PieceType.PunchKick, PieceColor.Blue, true)]
    [InlineData(PieceType.KickHorizontal, PieceColor.Red, PieceType.KickVertical, PieceColor.Blue, false)]
    [InlineData(PieceType.Punch, PieceColor.Blue, PieceType.PunchPunchHorizontal, PieceColor.Blue, true)]
    [InlineData(PieceType.Punch, PieceColor.None, PieceType.KickKick, PieceColor.Blue, false)]
    [InlineData(PieceType.Fire, PieceColor.None, PieceType.FireCharaSkill, PieceColor.Blue, true)]
    [InlineData(PieceType.TrapCone, PieceColor.None, PieceType.TrapCone, PieceColor.None, true)]
    public void A_target_counts_what_its_kind_and_colour_allow(PieceType wanted, PieceColor wantedColor, PieceType type, PieceColor color, bool counts)
    {
        var enemy = Start(Normal(targets: Target(wanted, wantedColor)))[0];
        enemy.ProgressTargets(Piece(type, color), Vector2.One);
        Assert.Equal(counts ? 8 : 9, enemy.Targets[0].Remaining.CurrentValue);
    }

    [Fact]
    public void Coloured_crates_gimmicks_and_chains_count_only_for_their_own_targets()
    {
        var enemy = Start(Normal(targets:
        [
            Target(PieceType.TrapWoodenBox, PieceColor.Red),
            Target(PieceType.None, gimmick: GimmickType.Plate), Target(PieceType.None, status: PieceStatusType.Chain),
        ]))[0];
        Assert.Equal(3, enemy.Targets.Count);   // a gimmick and a chain look alike by colour and type

        // Five things are cleared but three count: the blue crate has the wrong colour, and paint
        // is a different gimmick from a plate. Each target must go down by exactly one, so nothing
        // counts for two of them.
        enemy.ProgressTargets(new WoodenBoxPieceModel(default, 1, PieceColor.Blue, false), Vector2.One);
        enemy.ProgressTargets(new WoodenBoxPieceModel(default, 1, PieceColor.Red, false), Vector2.One);
        enemy.ProgressTargets(new PlateGimmickModel(1, 0, 0), Vector2.One);
        enemy.ProgressTargets(new PaintGimmickModel(1, 0, 0), Vector2.One);
        enemy.ProgressTargets(new ChainStatusModel(1, false), Vector2.One);
        Assert.Equal([8, 8, 8], enemy.Targets.Select(target => target.Remaining.CurrentValue));
    }

    [Fact]
    public void Ready_enemies_act_one_by_one_normal_ones_first_and_wait_again()
    {
        // The numbers are turns to wait: after one move the boss and the first normal enemy are
        // ready, and the third enemy still has one turn to go.
        var enemies = Start(Boss(turns: 1), Normal(1, targets: Target(PieceType.Fire)), Normal(2, targets: Target(PieceType.Fire)), Normal(1));
        var acted = new List<int>();
        var ends = Heard<EnemyPhaseEndMessage>();
        EnemyManager.Instance.SkillStarted.Subscribe(unit => acted.Add(unit.Index));
        // Stands in for the animation that reports a hit. The manager waits for this message
        // before the next enemy acts, so it is published once for each enemy. Index starts at 1
        // and the list at 0.
        void Hit()
        {
            Assert.True(acted.Count > 0, "no enemy has begun to act");
            Publish(new EnemySkillHitMessage(enemies[acted[^1] - 1].Skill, enemies[acted[^1] - 1]));
        }

        // An invalid swap is no move, so nobody becomes ready, and a phase without a ready enemy
        // ends immediately.
        Publish(new SwapPiecesMessage(Piece(), null, default, IsValid: false));
        Publish(new EnemyPhaseStartMessage());
        Assert.Empty(acted);
        Assert.Single(ends);

        // The swap and the move message together count as a single turn: the third enemy goes from
        // 2 to 1, not to 0.
        Publish(new SwapPiecesMessage(Piece(), null, default, IsValid: true));
        Publish(new PlayerMovedMessage());
        Publish(new EnemyPhaseStartMessage());
        Hit();
        Hit();
        Assert.Equal([2, 1], acted);            // the fourth has no targets, so it counts as beaten
        Assert.Equal(2, ends.Count);
        // The two that acted are back at their full wait of 1; the third has merely counted down.
        Assert.Equal([1, 1, 1], enemies.Take(3).Select(enemy => enemy.AttackTurn.CurrentValue));
    }

    [Fact]
    public void A_provoked_enemy_acts_out_of_turn_unless_it_is_beaten()
    {
        var enemies = Start(Normal(5, targets: Target(PieceType.Fire, count: 1)));
        var started = Heard<EnemySkillStartMessage>();
        // Published first, so that the countdown has gone from 5 to 4 before the provoked attack.
        Publish(new PlayerMovedMessage());
        Publish(new SkillPieceEnemyEffectMessage(SkillPieceEnemyEffect.SkillNextEnemyAttack, 3));
        Publish(new EnemyPhaseStartMessage());
        Assert.Single(started);
        Assert.Equal(4, enemies[0].AttackTurn.CurrentValue);    // the move has counted, and the extra attack doesn't restart the countdown

        Publish(new SkillPieceEnemyEffectMessage(SkillPieceEnemyEffect.SkillNextEnemyAttack, 3));
        // The enemy is provoked first and beaten afterwards, so the phase has to check for defeat
        // when it begins, not just when the provocation arrives.
        enemies[0].ProgressTargets(Piece(PieceType.Fire), Vector2.One);
        Publish(new PlayerMovedMessage());
        Publish(new EnemyPhaseStartMessage());
        Assert.Single(started);
    }

    [Fact]
    public void Only_enemies_who_can_still_act_are_provoked()
    {
        // Five of the six are beaten before one is provoked. A choice that didn't leave them out
        // would most likely fall on one of them, and no skill would start.
        var enemies = Start([.. Enumerable.Repeat(Normal(5, targets: Target(PieceType.Fire, count: 1)), 6)]);
        foreach (var beaten in enemies.Skip(1)) beaten.ProgressTargets(Piece(PieceType.Fire), Vector2.One);
        var started = Heard<EnemySkillStartMessage>();
        Publish(new PlayerMovedMessage());
        Publish(new SkillPieceEnemyEffectMessage(SkillPieceEnemyEffect.SkillNextEnemyAttack, 1));
        Publish(new EnemyPhaseStartMessage());
        Assert.Single(started);
    }

    [Fact]
    public void Buffs_count_down_only_in_turns_in_which_the_player_moved()
    {
        var enemy = Start(Boss())[0];
        enemy.AddBuff(new SkillStopBuff(1, "", countsCurrentTurn: true));
        // No move came before this turn end, so the buff keeps its one turn. The second turn end
        // follows a move and uses it up.
        Publish(new TurnEndMessage());
        Assert.Single(enemy.Buffs);
        Publish(new PlayerMovedMessage());
        Publish(new TurnEndMessage());
        Assert.Empty(enemy.Buffs);
    }

    /// <summary>Skill 5061 doubles the boss's other skills while he has less than half of his hit points.</summary>
    [Fact]
    public void A_badly_hurt_boss_has_his_passive_skill_until_he_has_healed()
    {
        var boss = Start(Boss(skill: 5061))[0];
        void EndTurn()
        {
            Publish(new PlayerMovedMessage());
            Publish(new TurnEndMessage());
        }

        // Exactly 50 of 100 is not yet less than half, so nothing happens. One more point makes 49
        // and brings the passive at the next turn end.
        boss.TakeRatioDamage(50);
        EndTurn();
        Assert.Equal(1, boss.SkillPowerMultiplier);
        boss.TakeRatioDamage(1);
        EndTurn();
        // A second turn below half must not add the passive again: there is one buff and the power
        // stays at 2, not 4.
        EndTurn();
        Assert.Single(boss.Buffs);
        Assert.Equal(2, boss.SkillPowerMultiplier);
        // Back at 50 the condition no longer holds, and the turn end takes the passive away.
        boss.Recover(1);
        EndTurn();
        Assert.Empty(boss.Buffs);
    }

    /// <summary>
    /// A minimal buff with nothing but its type, which is enough for the boss to treat weak pieces
    /// as ordinary ones. It is permanent, so no turn end can remove it.
    /// </summary>
    sealed class WeakGuard() : PermanentBuff(BuffType.WeakGuard, "");

    [Theory]
    [InlineData(false, 30, 0)]
    [InlineData(true, 0, 30)]
    public void A_guarded_boss_takes_weak_pieces_as_normal_damage(bool isGuarded, long weak, long normal)
    {
        var boss = Start(Boss())[0];
        if (isGuarded) boss.AddBuff(new WeakGuard());
        var shownWeak = 0L;
        var shownNormal = 0L;
        boss.WeakDamageTaken.Subscribe(damage => shownWeak += damage);
        boss.NormalDamageTaken.Subscribe(damage => shownNormal += damage);
        // The same red piece and the same 30 damage are used in both cases; only the stream that
        // reports it changes.
        boss.TakePieceDamage(Piece(color: PieceColor.Red), 30, Vector2.One);
        Assert.Equal((weak, normal), (shownWeak, shownNormal));
    }

    [Fact]
    public void Hit_sounds_come_once_each_before_any_repeats()
    {
        var enemy = Start(Normal())[0];
        // An enemy has ten sounds. Ten calls give each of them once, and the eleventh starts over
        // with one that has been heard.
        var first = Enumerable.Range(0, 10).Select(_ => enemy.NextVoicePath()).ToList();
        Assert.Equal(10, first.Distinct().Count());
        Assert.Contains(enemy.NextVoicePath(), first);
    }
}
