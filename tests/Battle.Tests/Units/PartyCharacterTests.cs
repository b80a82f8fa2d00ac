/*
 * Checks a courier in battle: how the gauge charges, when the skill is ready, and how power and
 * bonuses make a score. Character builds a model by hand, with cards, deck skills and limits as
 * needed, and Charge feeds it pieces and counts how often the skill became ready. Tests then end
 * turns, use the skill or apply effects on that model. Two of them take their numbers from master
 * data, to check that the values in it work with these rules.
 */
using System.Numerics;

namespace Ostra.InGame;

public sealed class PartyCharacterTests : BattleTest
{
    /// <summary>
    /// The courier is red with a power of 100 in each colour, and each card adds 50 to red on top
    /// of its effect. A skill is limited only if uses is above zero.
    /// </summary>
    static PartyCharacterModel Character(
        int charge = 10, SkillPieceEnemyEffect after = SkillPieceEnemyEffect.None, int afterTurns = 0, int uses = 0,
        IReadOnlyList<(CardEffectType Type, string Value1, string Value2)>? cards = null, params SkillDeckSkill[] deck) => new(1, new()
        {
            CharacterUniqId = 7,
            Color = PieceColor.Red,
            Power = InGameConst.PieceColors.ToDictionary(color => color, _ => 100),
            MainSkill = new("", new SkillCharacterEntity
            {
                TypeId = 1, Description = "", Value1 = "0", Value2 = "0", Value3 = "0",
                AfterEffectTypeId = (int)after, AfterCount = afterTurns, IsUseCount = uses > 0, UseCount = uses,
            }, charge),
            Cards = [.. (cards ?? []).Select(card => new EquippedCard(new(),
            new(new CardEffectEntity { TypeId = (int)card.Type, Value1 = card.Value1, Value2 = card.Value2, Value3 = "0" }),
            new Dictionary<PieceColor, int> { [PieceColor.Red] = 50 }))],
        }, null, deck);

    static PieceModel Piece(PieceColor color = PieceColor.Red, PieceType type = PieceType.Normal) => new(color, type, default);

    /// <summary>
    /// Counts only what happens during this call, since the subscription ends with it. The result
    /// is 0 if the gauge doesn't fill or the skill still has to wait.
    /// </summary>
    static int Charge(PartyCharacterModel character, int pieces)
    {
        var ready = 0;
        using var _ = character.SkillReady.Subscribe(_ => ready++);
        for (var i = 0; i < pieces; i++) character.ChargeFromPiece(Piece(), Vector2.One);
        return ready;
    }

    [Fact]
    public void A_gauge_fills_faster_with_a_keepsake_and_not_at_all_when_stopped()
    {
        var character = Character(cards: [(CardEffectType.SkillGaugeUp, "20", "0")]);
        // A blue piece must not charge a red courier. If it did, the eight pieces that follow
        // would already fill the gauge.
        character.ChargeFromPiece(Piece(PieceColor.Blue), Vector2.One);
        // A piece gives 1/10 x 1.2 = 0.12, so eight give 0.96 and the ninth makes 1.08. Pieces may
        // take the gauge above 1.
        Assert.Equal(0, Charge(character, 8));
        Assert.Equal(1, Charge(character, 1));
        Assert.Equal(1.08f, character.Gauge, 0.001f);

        character.SetGauge(0);
        character.AddBuff(new SkillStopBuff(1, "", true));
        Charge(character, 3);
        Assert.Equal(0, character.Gauge);
        // The stop holds back pieces but not direct effects. An effect fills the gauge to 1 at
        // most: 1 - 0.3 = 0.7, whereas keeping the 1.2 would leave 0.9.
        character.ApplyGaugeEffect(new SkillGaugeChange("", 1.2f));
        character.ApplyGaugeEffect(new SkillGaugeChange("", -0.3f));
        Assert.Equal(0.7f, character.Gauge, 0.001f);
    }

    [Fact]
    public void Keepsakes_weaken_enemy_skills_and_increase_event_points()
    {
        var character = Character(cards:
        [
            (CardEffectType.GuardEnemySkillGaugeSkill, "50", "0"), (CardEffectType.GuardEnemyScoreDownSkill, "40", "0"),
            (CardEffectType.EventPointUp, "10", "0"),
        ]);
        // Rates are what remains of a loss: 1 - 0.5 and 1 - 0.4. Event points are the opposite,
        // the part that is added: 10% gives 0.1.
        Assert.Equal((0.5f, 0.6f), (character.GaugeLossRate, character.ScoreLossRate));
        Assert.Equal(0.1f, new StageSetup { Party = new([character]) }.EventPointRate, 0.001f);
    }

    /// <summary>
    /// Adding 1/n n times can end just below 1 in floating point. The last piece must make the
    /// skill ready all the same, and the one before it must not.
    /// </summary>
    [Fact]
    public void A_gauge_takes_as_many_pieces_as_it_says() => Assert.All(Enumerable.Range(1, 40), pieces =>
    {
        var character = Character(pieces);
        Assert.Equal((0, 1), (Charge(character, pieces - 1), Charge(character, 1)));
    });

    /// <summary>How many pieces fill the gauge of each courier, awakened or not, from the lowest skill level to the highest.</summary>
    static IEnumerable<(int UniqId, List<int> PiecesByLevel)> Gauges()
    {
        var rows = DataContainers.Instance.Outgame;
        return rows.PlayableCharacterList!.Select(row => (row.UniqId, row.SkillLevelEffectType, row.SkillGaugeMaxPieceCount))
            .Concat(rows.AwakeningCharacterList!.Select(row => (row.UniqId, row.SkillLevelEffectType, row.SkillGaugeMaxPieceCount)))
            .Select(row => (row.UniqId,
                SkillMasterAPI.GetGaugeCountsByLevel(row.SkillLevelEffectType, row.SkillGaugeMaxPieceCount).Select(level => level.Value).ToList()));
    }

    /// <summary>Saving less than a whole piece would help nobody.</summary>
    [Fact]
    public void Each_keepsake_and_part_for_the_gauge_saves_every_courier_a_piece()
    {
        var keepsakes = SupportCardMasterAPI.GetCardEffectEntities().Where(row => row.TypeId == (int)CardEffectType.SkillGaugeUp).ToList();
        var parts = SkillMasterAPI.GetSkillEffects().Select(row => SkillDeckConverter.ToSkill(SkillMasterAPI.GetSkillDetail(row.SkillId)!, row))
            .Where(skill => skill.IsTarget(SkillTargetType.SkillSpeed)).ToList();
        // Without this an empty list would let the checks below pass.
        Assert.True(keepsakes.Count > 0 && parts.Count > 0);
        // Many couriers share the same counts, so each count is tried once.
        foreach (var pieces in Gauges().SelectMany(gauge => gauge.PiecesByLevel).Distinct())
        {
            // The gauge must be full one piece early. For 20 pieces, 19 have to be enough, which
            // takes a bonus of about 5.3%; small counts need more.
            Assert.All(keepsakes, card => Assert.Equal(1, Charge(Character(pieces, cards: [(CardEffectType.SkillGaugeUp, card.Value1, "0")]), pieces - 1)));
            Assert.All(parts, part =>
            {
                var character = Character(pieces, deck: part);
                character.ApplyRandomCharaEffect(part);
                Assert.Equal(1, Charge(character, pieces - 1));
            });
        }
    }

    [Fact]
    public void A_skill_may_wait_after_its_gauge_is_full_or_rest_after_its_use()
    {
        var waiting = Character(2, SkillPieceEnemyEffect.DelayTurnSkill, 2);
        // The gauge is full after two pieces, but the skill becomes ready only at the second turn
        // end.
        Assert.Equal(0, Charge(waiting, 2));
        waiting.EndTurn();
        Assert.False(waiting.IsSkillReady);
        waiting.EndTurn();
        Assert.True(waiting.IsSkillReady);
        // Losing half the gauge cancels the readiness. One piece fills it again, and the wait of
        // two turns starts from the beginning.
        waiting.ApplyGaugeEffect(new SkillGaugeChange("", -0.5f));
        Assert.Equal(0, Charge(waiting, 1));
        waiting.EndTurn();
        Assert.False(waiting.IsSkillReady);
        waiting.EndTurn();
        Assert.True(waiting.IsSkillReady);

        var resting = Character(2, SkillPieceEnemyEffect.NotChargeSkillTurn, 2);
        Assert.Equal(1, Charge(resting, 2));
        // Using the skill starts the rest: during the next two turns pieces charge nothing, so the
        // first attempt below fails and the one after the second turn end works.
        resting.UseSkill(resetGauge: true);
        resting.EndTurn();
        Assert.Equal(0, Charge(resting, 2));
        resting.EndTurn();
        Assert.Equal(1, Charge(resting, 2));
        resting.ApplyGaugeEffect(new SkillGaugeChange("", -0.5f));      // nothing was used
        Assert.Equal(1, Charge(resting, 1));
    }

    [Fact]
    public void A_limited_skill_is_spent_after_its_last_use()
    {
        var character = Character(1, uses: 1);
        Charge(character, 1);
        // The only use is spent here. The courier gets a buff that blocks charging, so five more
        // pieces have no effect on a gauge that needs one.
        character.UseSkill(resetGauge: true);
        Assert.Equal(BuffType.SkillGaugeNotCharge, Assert.Single(character.Buffs).Type);
        Assert.Equal(0, Charge(character, 5));
    }

    [Fact]
    public void Bonuses_add_up_and_never_multiply()
    {
        var character = Character(cards: [(CardEffectType.ScoreUp, "4", "20"), (CardEffectType.MatchScoreUp, "4", "10")]);
        // The average leaves the cards out, while the red power includes them: 100 + 50 + 50 =
        // 200.
        Assert.Equal(100, character.AveragePower);
        Assert.Equal(200, character.Power[PieceColor.Red]);     // two cards
        character.AddBuff(new ColorScoreBuff(BuffType.ScoreUp, 2, new Dictionary<PieceColor, float> { [PieceColor.Red] = 1.5f }, "", true));

        // A match of 3 is too small for the match card: 1 + 0.2 + 0.5 = 1.7. A match of 4 adds
        // 0.1, and 200 x 1.8 = 360; multiplied bonuses would give 1.98 and 396.
        Assert.Equal(1.7f, character.ScoreMultiplier(Piece(), 3, 1), 0.001f);
        Assert.Equal(360, character.PieceScore(Piece(), 4, 1));
        // A piece without a colour scores with the average power, and the bonuses for red don't
        // apply to it.
        Assert.Equal(100, character.PieceScore(Piece(PieceColor.None, PieceType.TrapCone), 0, 1));
    }

    /// <summary>The first of the cards is the one that the master data lists last.</summary>
    [Fact]
    public void With_two_bonuses_for_large_matches_the_last_one_sets_the_size_for_both()
    {
        var character = Character(cards: [(CardEffectType.MatchScoreUp, "4", "18"), (CardEffectType.MatchScoreUp, "5", "27")]);
        Assert.Equal(1, character.ScoreMultiplier(Piece(), 3, 1));
        // The first card's size of 4 holds for both, so the second counts although it asks for 5:
        // 1 + 0.18 + 0.27 = 1.45.
        Assert.Equal(1.45f, character.ScoreMultiplier(Piece(), 4, 1), 0.001f);
    }

    [Fact]
    public void A_bike_part_affects_only_what_its_condition_names()
    {
        SkillDeckSkill Skill(SkillTargetType target, SkillWhyType why, int option, float value) =>
            new(1, 1, "", 1, SkillWhenType.OnInitialize, target, why, option, value, 0, SkillAppealType.None);
        var character = Character(12, deck:
        [
            Skill(SkillTargetType.SkillGauge, SkillWhyType.PieceColor, (int)PieceColor.Red, 3),
            Skill(SkillTargetType.SkillGauge, SkillWhyType.PieceColor, (int)PieceColor.Blue, 3),
            Skill(SkillTargetType.Power, SkillWhyType.Unconditional, 0, 10),
            Skill(SkillTargetType.Power, SkillWhyType.Reality, 5, 10),
            Skill(SkillTargetType.Score, SkillWhyType.ComboCount, 3, 50),
        ]);
        // The red part gives 3 of 12 pieces at the start, and the blue part gives this courier
        // nothing.
        Assert.Equal(0.25f, character.Gauge);
        // Power and score parts add up: 1 + 0.1 + 0.5 at a combo of 3. At 4 the combo part is
        // gone, since it wants exactly 3. The part with the Reality condition doesn't apply here,
        // or both results would be 0.1 higher.
        Assert.Equal(1.6f, character.ScoreMultiplier(Piece(), 0, 3), 0.001f);
        Assert.Equal(1.1f, character.ScoreMultiplier(Piece(), 0, 4), 0.001f);
    }

    [Fact]
    public void Every_skill_level_lowers_the_number_of_pieces_that_a_gauge_needs() => Assert.All(Gauges(), gauge =>
    {
        var (courier, pieces) = gauge;
        Assert.Equal(CommonConstants.GetInt("skill_level_limit"), pieces.Count);
        // Compares each level with the next one. Equal counts fail as well, because that level
        // would bring the player nothing.
        Assert.True(pieces.Zip(pieces.Skip(1)).All(next => next.First > next.Second), $"courier {courier}: {string.Join(' ', pieces)}");
    });
}
