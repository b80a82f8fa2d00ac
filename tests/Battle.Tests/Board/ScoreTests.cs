/*
 * Checks how destroyed pieces turn into score, damage, counts and rank. Start creates the models
 * and sends them a stage; after it, Destroy publishes the end of one piece and returns the points
 * it brought. Both work through the event bus and the singleton models, so the score must have
 * changed by the time Publish returns. The bike test needs only a SkillDeckBonus, and the last
 * test spends the remaining moves of a whole battle.
 */
using System.Numerics;

namespace Ostra.InGame;

public sealed class ScoreTests : BattleTest
{
    /// <summary>A boss that red pieces hurt more and blue ones not at all, against one team.</summary>
    static void Start(bool isBoss = true)
    {
        IEnemyParameter enemy = isBoss
            ? new BossEnemyParameter(251, 0, EnemyKind.BossMiddle, 1_000_000,
                [new(PieceColor.Red, PieceType.Normal)], [new(PieceColor.Blue, PieceType.Normal)], 0, 1.5f)
            : new NormalEnemyParameter(201, 0, [new(new(PieceColor.Red, PieceType.Normal), 3)], 0);
        // A singleton is made when it is first asked for, so naming the four here creates them
        // before the message goes out.
        _ = (BoardModel.Instance, EnemyManager.Instance, PartyModel.Instance, ScoreModel.Instance);
        // The wide gap between 20 and a million lets a test expect rank B without knowing the
        // exact power of the party.
        var stage = new StageParameter { Enemies = [enemy], RankScoreC = 10, RankScoreB = 20, RankScoreA = 1_000_000, RankScoreS = 2_000_000 };
        Publish(new InGameInitializeMessage(StageSetupBuilder.Build(stage, new(StageType.Normal, 1), "1", "", [Team.Default()]), 1, false));
    }

    static long Destroy(PieceColor color, PieceType type = PieceType.Normal, bool force = false)
    {
        var before = ScoreModel.Instance.Score.CurrentValue;
        var piece = new PieceModel(color, type, default);
        piece.AddHit(null, 0);
        piece.TryDelete(force);
        Publish(new PieceDestroyedMessage(piece, Vector2.One));
        return ScoreModel.Instance.Score.CurrentValue - before;
    }

    [Fact]
    public void Weak_pieces_score_more_void_ones_nothing_and_the_boss_loses_as_much()
    {
        Start();
        var party = PartyModel.Instance.Party;
        var red = party.Sum(character => character.Power[PieceColor.Red]);
        // The sum is rounded down after the factor: powers of 51 and 51 give 153, where rounding
        // for each member would give 152.
        Assert.Equal((long)MathF.Floor(red * 1.5f), Destroy(PieceColor.Red));
        Assert.Equal(0, Destroy(PieceColor.Blue));
        Assert.Equal(party.Sum(character => character.Power[PieceColor.Green]), Destroy(PieceColor.Green));
        Assert.Equal(0, Destroy(PieceColor.Green, force: true));

        var boss = EnemyManager.Instance.Enemies.CurrentValue[0];
        Assert.Equal(boss.MaxHp - ScoreModel.Instance.Score.CurrentValue, boss.Hp.CurrentValue);
        Assert.Equal(ScoreRank.B, ScoreModel.Instance.Rank);
        var removed = ScoreModel.Instance.ColorRemoveCounts;
        // Green is destroyed twice but counted once, as the forced delete neither scores nor
        // counts. Blue counts although it scores nothing.
        Assert.Equal((1, 1, 1), (removed[PieceColor.Red], removed[PieceColor.Blue], removed[PieceColor.Green]));
    }

    [Theory]
    [InlineData(PieceType.Normal, false, false)]
    [InlineData(PieceType.Punch, true, false)]
    [InlineData(PieceType.Fire, true, false)]
    [InlineData(PieceType.TrapWoodenBox, false, true)]
    [InlineData(PieceType.TrapSmoke, false, true)]
    public void A_piece_counts_as_special_or_as_an_obstacle(PieceType type, bool isSpecial, bool isObstacle)
    {
        Start();
        Destroy(PieceColor.Green, type);
        var score = ScoreModel.Instance;
        // A kind of piece gets a key only where it belongs, so a normal one must be missing from
        // both.
        Assert.Equal((isSpecial, isObstacle), (score.SpecialRemoveCounts.ContainsKey(type), score.PieceTypeRemoveCounts.ContainsKey(type)));
    }

    [Theory]
    [InlineData(PieceType.Normal, 30)]
    [InlineData(PieceType.TrapSmoke, 14)]       // the average of all five colours
    [InlineData(PieceType.CharaSkill, 0)]
    public void The_bike_adds_what_its_parts_have_for_the_colour(PieceType type, int score)
    {
        var bike = new SkillDeckBonus(new Dictionary<PieceColor, int> { [PieceColor.Red] = 30, [PieceColor.Blue] = 40 }, [], new Dictionary<PieceType, float>());
        // The piece is red each time, yet smoke ignores that: (30 + 40 + 0 + 0 + 0) / 5 = 14, with
        // 0 for the colours that no part has.
        Assert.Equal(score, bike.BonusScore(new PieceModel(PieceColor.Red, type, default)));
    }

    [Fact]
    public void Combined_skill_pieces_score_more_and_those_of_one_courier_most()
    {
        Start();
        var party = PartyModel.Instance.Party;
        // Each call makes a new piece, so a partner set for one score doesn't stay for the next.
        SkillPieceModel SkillOf(int member) => new(party[member].CharacterUniqId, [member], PieceColor.None, default);
        int ScoreWith(int? partner)
        {
            var piece = SkillOf(0);
            if (partner is { } member) piece.SetPartner(SkillOf(member), isSameColumn: false, mergeSkills: false);
            return party[0].PieceScore(piece, 0, 1);
        }
        var alone = ScoreWith(null);
        var withAnother = ScoreWith(1);
        var withItsOwn = ScoreWith(0);
        Assert.True(0 < alone && alone < withAnother && withAnother < withItsOwn, $"{alone}, {withAnother}, {withItsOwn}");
    }

    [Fact]
    public void Big_drums_and_chains_are_obstacles_too()
    {
        Start();
        Publish(new LargePieceDestroyedMessage(new LargeDrumPieceModel(default, PieceColor.None, [], 1), Vector2.One));
        Publish(new PieceStatusDamageMessage(new ChainStatusModel(1, false), Vector2.One));
        // The chain is counted under None. Sorting makes the check independent of the order of the
        // keys.
        Assert.Equal([PieceType.None, PieceType.TrapLargeDrum], ScoreModel.Instance.PieceTypeRemoveCounts.Keys.Order());
    }

    [Fact]
    public void A_target_stops_at_zero_and_its_enemy_is_defeated()
    {
        Start(isBoss: false);
        // Two more than the target of 3, so a count that ran on would show as -2.
        for (var i = 0; i < 5; i++) Destroy(PieceColor.Red);
        var enemy = EnemyManager.Instance.Enemies.CurrentValue[0];
        Assert.Equal(0, enemy.Targets[0].Remaining.CurrentValue);
        Assert.True(enemy.IsDefeated);
    }

    [Fact]
    public void Every_piece_of_a_large_match_has_the_bonus_for_it()
    {
        Start(isBoss: false);
        var who = PartyModel.Instance.Party[0];
        who.ApplyCardEffect(new(new CardEffectEntity { TypeId = (int)CardEffectType.MatchScoreUp, Value1 = "4", Value2 = "100" }));
        List<PieceModel> pieces = [.. Enumerable.Range(0, 4).Select(x => new PieceModel(PieceColor.Green, PieceType.Normal, new(x, 0)))];
        var notifications = 0;
        ScoreModel.Instance.MatchScored.Subscribe(_ => notifications++);
        // Has to come before the pieces are destroyed, as their own messages don't say how large
        // their match was.
        Publish(new MatchesFoundMessage([new(MatchShape.KickHorizontal, pieces)]));
        foreach (var piece in pieces) Publish(new PieceDestroyedMessage(piece, Vector2.One));
        var power = PartyModel.Instance.Party.Sum(character => character.Power[PieceColor.Green]);
        // With 100 percent on top, this member's power counts twice: if the party has 200 and the
        // member 40, four pieces give 4 * 240 = 960. The one notification is for the match, not
        // for each piece.
        Assert.Equal((4 * (power + who.Power[PieceColor.Green]), 1), (ScoreModel.Instance.Score.CurrentValue, notifications));
    }

    [Theory]
    [InlineData(3)]
    [InlineData(70)]
    public void Each_remaining_move_scores_and_turns_a_plain_piece_into_a_special_one(int moves)
    {
        var stage = TextBoard.Stage("", moves, []);
        using var battle = new ScreenlessBattle(() => TextBoard.Setup(stage, Team.Default()), 1, shuffle: false);
        int CountPlain() => battle.Board.Pieces.Count(piece => piece.Type == PieceType.Normal);
        var before = CountPlain();
        foreach (var step in battle.Board.DrawMoveBonus())
        {
            // Taken anew for each step, so each move has to score by itself, even after the plain
            // pieces have run out.
            var score = ScoreModel.Instance.Score.CurrentValue;
            step.Spend();
            step.Hit();
            Assert.True(ScoreModel.Instance.Score.CurrentValue > score, $"with {battle.Board.RemainingMoves.Value} moves left, a move has scored nothing");
        }
        Assert.Equal(0, battle.Board.RemainingMoves.Value);
        // With 64 plain pieces and 70 moves, 64 would change and the last 6 moves only score; with
        // 3 moves, 3 change.
        Assert.Equal(Math.Min(moves, before), before - CountPlain());
    }
}
