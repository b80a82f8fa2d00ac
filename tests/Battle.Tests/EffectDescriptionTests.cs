/*
 * Compares pairs of battles, one without an effect and one with it, to see whether a measured
 * value changes by as much as the master data says. Each test walks through tables of the master
 * data, turns a row into an ExpectedChange according to its kind, and hands it to Check with a
 * function that can start either battle. The measures read the models of the battle that is
 * running, so they only work between its start and its end. Check notes deviations in _faults
 * instead of stopping, so each test has to finish with AssertNoFaults.
 */
using System.Globalization;
using System.Numerics;

namespace Ostra.InGame;

/// <summary>
/// Measures in battles whether keepsakes, bike parts and the skills of couriers and enemies do what their descriptions say. Covers every
/// row of the master data: only a new kind of effect has to be added here.
/// </summary>
public sealed class EffectDescriptionTests : StoredBattleTest
{
    /// <summary>What an effect should change.</summary>
    /// <param name="Measure">Measures a value in the running battle.</param>
    /// <param name="Increase">How much the effect should add, given the value that was measured without it.</param>
    /// <param name="Tolerance">Needed for scores, as that of each courier is rounded to a whole number.</param>
    /// <param name="Moves">How many moves the effect lasts; 0 if it happens at once or is permanent.</param>
    sealed record ExpectedChange(Func<double> Measure, Func<double, double> Increase, double Tolerance = .001, int Moves = 0);

    /// <summary>
    /// The amount is a function because it may count couriers in Party, which depends on the
    /// running battle. The number of moves comes as text, like the other values of the master data.
    /// </summary>
    static ExpectedChange Adds(Func<double> amount, Func<double> measure, string moves = "0") => new(measure, _ => amount(), Moves: Int(moves));
    /// <summary>
    /// The increase is a share of the value measured without the effect: 1000 points and 15 percent
    /// call for 150 more, and anything from 1146.5 to 1153.5 passes.
    /// </summary>
    static ExpectedChange AddsPercent(double percent, Func<double> measure) => new(measure, before => before * percent / 100, Tolerance: 3.5);

    /// <summary>
    /// The index of a piece grows by 1 per column and by 2 per row, modulo 5. The cell at 0, 0 gets
    /// 0, the one beside it 1 and the one in the next row 2, so neighbours differ and the board
    /// starts without a match.
    /// </summary>
    static readonly StageParameter Road = new()
    {
        FieldPieces =
        [
            .. from x in Enumerable.Range(0, 8) from y in Enumerable.Range(0, 8)
               select new PieceParameter { PieceData = InGameConst.NormalPieces[(x + y * 2) % 5], X = x, Y = y },
        ],
        MoveCount = 20,
        GainExp = 84,       // as on the stage where the player begins to tune the bike
        PieceAppearanceWeights = [.. InGameConst.NormalPieces.Select(piece => new PieceAppearanceWeightParameter(0, piece, 4))],
    };

    /// <summary>
    /// Collects deviations, so that one run reports all rows that are wrong and not just the first.
    /// The test framework creates a new instance for each test, which therefore starts with an
    /// empty list.
    /// </summary>
    readonly List<string> _faults = [];

    /// <summary>
    /// Looked up anew with each use, because Check runs two battles one after the other and a
    /// measure has to see the couriers of the current one.
    /// </summary>
    static IReadOnlyList<PartyCharacterModel> Party => PartyModel.Instance.Party;
    static IReadOnlyList<EnemyModel> Enemies => EnemyManager.Instance.Enemies.CurrentValue;
    /// <summary>
    /// Relies on StartBattle, which puts the boss first in the list of enemies.
    /// </summary>
    static EnemyModel Boss => Enemies[0];

    /// <summary>Starts a battle against a boss who is weak to red pieces, and two normal enemies.</summary>
    static ScreenlessBattle StartBattle(IReadOnlyList<PartyCharacterProfile> team, IReadOnlyList<SkillDeckSkill>? bike = null, int bossSkill = 0)
    {
        // The boss has so many hit points that the scores measured here don't beat him by
        // accident. ScoreAfterClear sets them to 0 when a beaten boss is wanted.
        var boss = new BossEnemyParameter(951, bossSkill, EnemyKind.BossMiddle, 10_000_000, [new(PieceColor.Red, PieceType.Normal)], [], 9, 1.5f);
        var normal = new NormalEnemyParameter(901, 0, [new(new(PieceColor.None, PieceType.TrapSmoke), 9)], 9);
        // Three enemies are needed for the skills that hold up one, two or three of them: with
        // fewer, the sum of the countdowns couldn't rise by 3 times the value.
        var stage = Road with { Enemies = [boss, normal, normal] };
        var bikeEffects = new SkillDeckEffects(new Dictionary<PieceColor, int>(), bike ?? []);
        // Both battles of a comparison get the same stage and the same seed, 1, so that the effect
        // is what makes the difference between them.
        return new(() => StageSetupBuilder.Build(stage, new(StageType.Normal, 900_000), "900000", "", [team], bikeEffects), 1, shuffle: false);
    }

    /// <summary>Measures a value without the effect, with it, and when the effect should be over.</summary>
    /// <param name="start">Starts a battle, with the effect or without it.</param>
    /// <param name="valueWithoutOthers">
    /// Given if the battle always has another effect of the same kind: the value without either. Together, the two may add more than they say.
    /// </param>
    /// <returns>The value without the effect.</returns>
    double Check(string description, ExpectedChange change, Func<bool, ScreenlessBattle> start, double? valueWithoutOthers = null)
    {
        if (HasPercentWithoutNumber(description)) _faults.Add($"{description}: how many percent?");
        double before;
        // The first battle is disposed of before the second one starts, as both are reached
        // through the same shared instances.
        using (start(false)) before = change.Measure();
        using var battle = start(true);
        // Has to come after the start of the second battle, since Increase may look at its party.
        // Beside another effect, the share is taken of the value without either: with 100 bare,
        // 110 with the other effect and 10 percent, 120 is expected.
        var expected = before + change.Increase(valueWithoutOthers ?? before);
        // An effect without a duration is measured once. One that lasts 3 moves is measured before
        // the end of each of the three.
        for (var move = 1; move <= Math.Max(1, change.Moves); move++)
        {
            var value = change.Measure();
            // Beside another effect, only falling short is an error. If 120 is expected and the
            // two multiply to 121, the error is -1, which passes.
            var error = valueWithoutOthers is null ? Math.Abs(value - expected) : expected - value;
            // The comparison with the old value catches effects that do nothing although the
            // increase they promise is smaller than the tolerance, such as 2 points with a
            // tolerance of 3.5.
            if (value == before || error > change.Tolerance) _faults.Add($"{description}: {before} becomes {value} instead of {expected}, move {move}");
            EndMove();
        }
        // The loop has ended as many moves as the effect lasts, so the value must be back where it
        // was without the effect.
        if (change.Moves > 0 && Math.Abs(change.Measure() - before) > change.Tolerance) _faults.Add($"{description}: goes on after {change.Moves} moves");
        return before;
    }

    /// <summary>
    /// Splitting leaves the text before each percent sign, and a last part after it that is
    /// dropped. "Score +10%" gives "Score +10", which ends in a digit and is fine; "Score +%" is
    /// reported, as is a sign at the very start. Without a percent sign nothing is left to check.
    /// </summary>
    static bool HasPercentWithoutNumber(string description) =>
        description.Split('%')[..^1].Any(before => before.Length == 0 || !char.IsDigit(before[^1]));

    /// <summary>
    /// Tells the models that a move is over without playing one, so that durations run down while
    /// the pieces on the board stay as they are.
    /// </summary>
    static void EndMove()
    {
        Publish(new PlayerMovedMessage());
        Publish(new TurnEndMessage());
    }

    void AssertNoFaults() => Assert.True(_faults.Count == 0, string.Join('\n', _faults));

    // What can be measured

    static double Score(PieceColor color, PieceType type = PieceType.Normal, int match = 0, int combo = 1)
    {
        // Ends the chain of an earlier measurement first, so that the passes below count as combos
        // from the beginning.
        Publish(new ChainEndMessage());
        var piece = new PieceModel(color, type, default);
        // Pieces of the fire types get red as their target colour before they are destroyed.
        if (InGameConst.FirePieceTypes.Contains(type)) piece.SetTargetColors([PieceColor.Red]);
        // Each pass stands for one step of the combo, and only the last one contains the match.
        // With match 4 and combo 1 there is one pass with a match of four cells: the piece itself
        // and three nulls, as only the number matters here. With match 0 each pass is empty.
        for (var pass = 1; pass <= combo; pass++)
            Publish(new MatchesFoundMessage(match > 0 && pass == combo ? [new(MatchShape.Horizontal, [piece, .. new PieceModel?[match - 1]])] : []));
        // The score keeps growing during a battle, so the result is the difference that this one
        // piece makes.
        var before = ScoreModel.Instance.Score.CurrentValue;
        Publish(new PieceDestroyedMessage(piece, Vector2.One));
        return ScoreModel.Instance.Score.CurrentValue - before;
    }

    /// <summary>
    /// Adds up one piece of each colour, so that an effect counts whichever colours the couriers
    /// have. The roundings add up too, hence the wider tolerance where this is used.
    /// </summary>
    static double ScoreOfColors() => InGameConst.PieceColors.Sum(color => Score(color));

    /// <summary>
    /// The bonus for remaining moves applies once the boss is beaten, so he loses his hit points
    /// before the piece is scored.
    /// </summary>
    static double ScoreAfterClear()
    {
        Boss.SetHpValue(0);
        return Score(PieceColor.Red);
    }

    /// <summary>The score multipliers of the whole team, added up: 1 for each courier without effects.</summary>
    static double Rate(PieceColor color, PieceType type = PieceType.Normal, int combo = 1) =>
        Party.Sum(who => who.ScoreMultiplier(new PieceModel(color, type, default), 0, combo));

    /// <summary>
    /// Taking the average over the colours keeps the unit of Rate: 20 percent more for two couriers
    /// in each colour adds 0.4, however many colours there are.
    /// </summary>
    static double RateOfColors() => InGameConst.PieceColors.Average(color => Rate(color));
    /// <summary>
    /// A stopped courier counts as 0, so stopping two couriers with normal speed lowers the sum by
    /// 2.
    /// </summary>
    static double GaugeSpeed() => Party.Sum(who => who.HasSkillStop ? 0 : who.GaugeChargeMultiplier);
    /// <summary>
    /// Converts the filled share of each gauge into pieces: a quarter of a gauge that takes 20
    /// pieces counts as 5. Bike parts promise pieces, while Gauges adds up the shares themselves.
    /// </summary>
    static double GaugePieces() => Party.Sum(who => who.Gauge * who.Info.SkillChargeCount);
    static double Gauges() => Party.Sum(who => who.Gauge);
    static double Countdowns() => Enemies.Sum(enemy => enemy.AttackTurn.CurrentValue);
    static double On(PieceType type) => BoardModel.Instance.Pieces.Count(piece => piece.Type == type);
    static double DropRate(string color) => BoardModel.Instance.BoardEffects.DropRateOf((PieceColor)Int(color));
    static int CountOf(string color) => Party.Count(who => (int)who.Color == Int(color));

    /// <summary>
    /// The master data writes numbers with a decimal point, which must be read the same way on
    /// machines with other regional settings.
    /// </summary>
    static int Int(string value) => int.Parse(value, CultureInfo.InvariantCulture);
    static double Real(string value) => double.Parse(value, CultureInfo.InvariantCulture);

    // Keepsakes

    static IEnumerable<ExpectedChange> ChangesBy(CardEffect card)
    {
        // The values stay text until a case below parses them, as their meaning depends on the
        // kind: the first one can be a colour, a percentage, a piece type, the length of a match
        // or combo, or a courier.
        var value1 = card.Record.Value1;
        var value2 = card.Record.Value2;
        var value3 = card.Record.Value3;
        return card.Kind switch
        {
            CardEffectType.ScoreUp => [AddsPercent(Real(value2), () => Score((PieceColor)Int(value1)))],
            CardEffectType.ScoreUpSelectedCharacter or CardEffectType.ScoreUpSelectedSeries or CardEffectType.ScoreUpSelectedColor =>
                [AddsPercent(Real(value3), () => Score((PieceColor)Int(value2)))],
            CardEffectType.SkillGaugeUp => [AddsPercent(Real(value1), GaugeSpeed) with { Tolerance = .001 }],
            CardEffectType.ScoreUpObstacle => [AddsPercent(Real(value2), () => Score(PieceColor.None, (PieceType)Int(value1)))],
            CardEffectType.MatchScoreUp => [AddsPercent(Real(value2), () => Score(PieceColor.Red, match: Int(value1)))],
            CardEffectType.ComboScoreUp => [AddsPercent(Real(value2), () => Score(PieceColor.Red, combo: Int(value1)))],
            CardEffectType.MoveBonusScoreUp => [AddsPercent(Real(value1), ScoreAfterClear)],
            CardEffectType.EventPointUp => [Adds(() => Int(value1) * Party.Count / 100.0, () => BoardModel.Instance.Setup.EventPointRate)],
            CardEffectType.GuardEnemyScoreDownSkill => [Guards(RateOfColors, EnemySkillKind.ScorePowerDown, EnemySkillKind.ScorePowerDownLimitedColor)],
            CardEffectType.GuardEnemySkillGaugeSkill =>
            [
                Guards(GaugeSpeed, EnemySkillKind.SkillGaugeSpeedDown, EnemySkillKind.SkillGaugeSpeedDownLimitedColor),
                Guards(Gauges, EnemySkillKind.PlayerSkillGaugeDown),
                Guards(() => -Party.Sum(who => who.Buffs.Sum(buff => buff.RemainingTurns.CurrentValue)),
                    EnemySkillKind.StopCharaSkillGauge, EnemySkillKind.StopCharaSkillGaugeLimitedColor),
            ],
            _ => throw new NotSupportedException($"{card.Kind}"),
        };

        // The tolerance is for turns, which are whole numbers.
        ExpectedChange Guards(Func<double> measure, params EnemySkillKind[] kinds) => new(() =>
        {
            // Adds up what all enemy skills of these kinds take, as a negative number: a speed
            // that falls from 5 to 4 gives -5 + 4 = -1. If the total is -4 without the keepsake
            // and it guards against 50 percent, the expected increase is 2, which leaves -2.
            var lost = 0.0;
            foreach (var row in SkillMasterAPI.GetEnemySkills().Where(row => kinds.Contains((EnemySkillKind)row.TypeId)))
            {
                // Clears what the previous skill did, so that each loss is measured from the same
                // state.
                Prepare();
                lost -= measure();
                Strike(row);
                lost += measure();
            }
            return lost;
        }, before => -before * Real(value1) / 100, Tolerance: 2);
    }

    [Fact]
    public void Keepsakes_do_what_their_descriptions_say()
    {
        var cards = SupportCardMasterAPI.GetSupportCardEntities()
            .Select(row => (row.UniqId, Effect: SupportCardMasterAPI.GetCardEffect(row.CardEffectId)!)).ToList();
        foreach (var (id, effect) in cards)
            foreach (var level in new[] { 1, 70 })
            {
                // A keepsake that suits only one courier gets a team of one. Six is the upper
                // limit for the others.
                var carriers = CharacterMasterAPI.GetCharacterBattleEntities().Where(row => MayCarry(row, effect)).Select(row => row.UniqId).Take(6).ToList();
                foreach (var change in ChangesBy(effect))
                {
                    // Alone first. The value found without the keepsake serves below as the one
                    // without either, when it is carried beside another of its kind.
                    var before = Check($"{id}, level {level}: {effect.Description}", change, isActive => StartBattle(With(isActive ? [id] : [])));
                    foreach (var (other, _) in cards.Where(card => card.UniqId != id && card.Effect.Kind == effect.Kind))
                        Check($"{id} beside {other}: {effect.Description}", change, isActive => StartBattle(With(isActive ? [id, other] : [other])), before);
                }

                // Couriers carry all keepsakes, for their power, but only these have an effect.
                IReadOnlyList<PartyCharacterProfile> With(int[] ids) =>
                [
                    .. Team.Of(carriers, level, isAwakened: level > 1, [.. cards.Select(card => card.UniqId)]).Select(who => who with
                    {
                        Cards = [.. who.Cards.Select(card => ids.Contains(card.Card.UniqId) ? card : card with { Effect = null })],
                    }),
                ];
            }
        AssertNoFaults();
    }

    /// <summary>
    /// Some keepsakes only help one courier, one series or one colour, which their first value
    /// names. Carried by anybody else they would change nothing, and Check would report that as a
    /// fault.
    /// </summary>
    static bool MayCarry(PlayableCharacterEntity courier, CardEffect effect) => effect.Kind switch
    {
        CardEffectType.ScoreUpSelectedCharacter => courier.UniqId == Int(effect.Record.Value1),
        CardEffectType.ScoreUpSelectedSeries => CharacterMasterAPI.IsOfSeries(CharacterMasterAPI.GetCharacterEntity(courier.UniqId), Int(effect.Record.Value1)),
        CardEffectType.ScoreUpSelectedColor => courier.PieceColor == Int(effect.Record.Value1),
        _ => true,
    };

    // Enemies

    /// <summary>Removes temporary buffs and fills all gauges, so that each enemy skill has something to take.</summary>
    static void Prepare()
    {
        foreach (var who in Party)
        {
            // The list is copied first because RemoveBuff changes the one that is being read.
            foreach (var buff in who.Buffs.Where(buff => !buff.IsPermanent).ToList()) who.RemoveBuff(buff);
            who.SetGauge(1);
        }
    }

    /// <summary>
    /// Lets the boss use a skill at once, whatever his countdown says: the start is announced
    /// first, and then the effect is applied.
    /// </summary>
    static void Strike(SkillEnemyEntity row)
    {
        var skill = new EnemySkill("", row);
        Publish(new EnemySkillStartMessage(skill, Boss));
        EnemySkillEffects.Apply(skill, Boss);
    }

    static ExpectedChange ChangeBy(SkillEnemyEntity row)
    {
        // The order of the values differs even between similar kinds. ScorePowerDownLimitedColor
        // has the percentage third and the colour fourth; ScorePowerUpLimitedColor has them the
        // other way round.
        var value1 = row.Value1;
        var value2 = row.Value2;
        var value3 = row.Value3;
        var value4 = row.Value4;
        // Amounts are in the unit of their measure. ScorePowerDown with the values 3, 2 and 20
        // weakens two couriers by 20 percent for three moves, so Rate falls by 0.4.
        // PlayerSkillGaugeDown can't hit more couriers than have the colour, hence the minimum.
        // RemainHpSkillEffectPowerUp names the new multiplier, so going from 1 to 2 adds 1.
        return (EnemySkillKind)row.TypeId switch
        {
            EnemySkillKind.PutTrapPiece => Adds(() => Int(value2), () => On((PieceType)Int(value1))),
            EnemySkillKind.RecoveryBossHp => Adds(() => Int(value1), () => Boss.Hp.CurrentValue),
            EnemySkillKind.StopCharaSkillGauge => Adds(() => -Int(value1), GaugeSpeed, value2),
            EnemySkillKind.StopCharaSkillGaugeLimitedColor => Adds(() => -CountOf(value1), GaugeSpeed, value2),
            EnemySkillKind.ScorePowerDown => Adds(() => -Int(value2) * Real(value3) / 100, RateOfColors, value1),
            EnemySkillKind.ScorePowerDownLimitedColor => Adds(() => -Int(value2) * Real(value3) / 100, () => Rate((PieceColor)Int(value4)), value1),
            EnemySkillKind.ScorePowerUp => Adds(() => Int(value2) * Real(value3) / 100, RateOfColors, value1),
            EnemySkillKind.ScorePowerUpLimitedColor => Adds(() => Int(value2) * Real(value4) / 100, () => Rate((PieceColor)Int(value3)), value1),
            EnemySkillKind.SkillGaugeSpeedDown => Adds(() => -Int(value2) * Real(value3) / 100, GaugeSpeed, value1),
            EnemySkillKind.SkillGaugeSpeedDownLimitedColor => Adds(() => -CountOf(value2) * Real(value3) / 100, GaugeSpeed, value1),
            EnemySkillKind.SetPieceStatus => Adds(() => Int(value2), () => BoardModel.Instance.Pieces.Count(piece => piece.HasStatuses)),
            EnemySkillKind.PlayerBuffReset => Adds(() => -Int(value1), () => Party.Sum(who => who.Buffs.Count)),
            EnemySkillKind.AttackTurnCountDown => Adds(() => -2 * Int(value1), Countdowns),
            EnemySkillKind.PlayerSkillGaugeDown => Adds(() => -Math.Min(Int(value2), CountOf(value1)) * Real(value3) / 100, Gauges),
            EnemySkillKind.NoDropPiece => Adds(() => -1, () => DropRate(value2), value1),
            EnemySkillKind.PlayerMoveCountDecrease => Adds(() => -Int(value1), () => BoardModel.Instance.RemainingMoves.Value),
            EnemySkillKind.RemainHpSkillEffectPowerUp => Adds(() => Int(value2) - 1, () => Boss.SkillPowerMultiplier),
            EnemySkillKind.RemainHpSkillTurnDown => Adds(() => -Int(value2), CountdownAfterStrike),
            _ => throw new NotSupportedException($"{(EnemySkillKind)row.TypeId}"),
        };
    }

    /// <summary>
    /// The skill shortens the countdown that starts after an attack, not the one that is running.
    /// The reset begins a new one, whose length is returned.
    /// </summary>
    static double CountdownAfterStrike()
    {
        Boss.ResetAttackTurn();
        return Boss.AttackTurn.CurrentValue;
    }

    [Fact]
    public void Enemy_skills_do_what_their_descriptions_say()
    {
        foreach (var row in SkillMasterAPI.GetEnemySkills())
            Check(new EnemySkill("", row).Description, ChangeBy(row), isActive =>
            {
                // The boss carries the skill himself, because passive skills work through his hit
                // points and not through Strike.
                var battle = StartBattle(Team.Default(), bossSkill: row.EnemySkillId);
                Prepare();
                // Added after Prepare, which might remove them. They give the skill that resets
                // buffs one per courier to take.
                foreach (var who in Party) who.AddBuff(new FirePieceScoreBuff(BuffType.ScoreUp, 9, 1.1f, "", true));
                // A passive skill takes effect below this share of the boss's hit points.
                var anger = Boss.PassiveSkillRate;
                // Without the effect, the boss stays exactly at the limit of a passive skill; with
                // it, he is one point below. At 10,000,000 hit points and a share of 0.5 these are
                // 5,000,000 and 4,999,999. For other skills he has half his points, which leaves
                // room to heal.
                Boss.SetHpValue(anger > 0 ? (long)(Boss.MaxHp * anger) - (isActive ? 1 : 0) : Boss.MaxHp / 2);
                // A passive skill is triggered by the end of a move, which both battles go
                // through. Other skills strike only in the battle with the effect.
                if (anger > 0) EndMove();
                else if (isActive) Strike(row);
                return battle;
            });
        AssertNoFaults();
    }

    // Couriers

    static ExpectedChange ChangeBy(SubSkill skill)
    {
        // For effects that last, the first value is the number of moves. For those that happen at
        // once it is already an amount, a colour's or courier's number or a count, so no duration
        // is passed on.
        var value1 = skill.Record.Value1;
        var value2 = skill.Record.Value2;
        var value3 = skill.Record.Value3;
        // Shares are added per courier who benefits: 20 percent for a team of six is 1.2. Damage
        // at the end of a turn is the exception, as it is a share of the boss's full hit points: 2
        // percent of 10,000,000 is 200,000 for each turn.
        return skill.Kind switch
        {
            // Measured with a drum, as the skill leaves out smoke.
            SubSkillType.ScoreUpObstacle => Adds(() => Party.Count * Real(value2) / 100, () => Rate(PieceColor.None, PieceType.TrapDrum), value1),
            SubSkillType.ScoreUpCharacter => Adds(() => Party.Count(who => who.CharacterUniqId == Int(value2)) * Real(value3) / 100, RateOfColors, value1),
            SubSkillType.ScoreUpCharacterAll => Adds(() => Party.Count * Real(value2) / 100, RateOfColors, value1),
            SubSkillType.ScoreUpCharacterRandom => Adds(() => Int(value2) * Real(value3) / 100, RateOfColors, value1),
            SubSkillType.ScoreUpColor => Adds(() => Party.Count * Real(value3) / 100, () => Rate((PieceColor)Int(value2)), value1),
            SubSkillType.ScoreUpSeries =>
                Adds(() => Party.Count(who => CharacterMasterAPI.IsOfSeries(who.CharacterMaster, Int(value2))) * Real(value3) / 100, RateOfColors, value1),
            SubSkillType.ScoreUpCombo => Adds(() => Party.Count * Real(value3) / 100, () => Rate(PieceColor.Red, combo: Int(value2)), value1),
            SubSkillType.ScoreUpKick => Adds(() => Party.Count * Real(value2) / 100, () => Rate(PieceColor.Red, PieceType.KickVertical), value1),
            SubSkillType.ScoreUpPunch => Adds(() => Party.Count * Real(value2) / 100, () => Rate(PieceColor.Red, PieceType.Punch), value1),
            SubSkillType.ScoreUpFire => Adds(() => Party.Count * Real(value2) / 100, () => Rate(PieceColor.None, PieceType.Fire), value1),
            SubSkillType.SkillGaugeUpAll => Adds(() => Party.Count * Real(value2) / 100, GaugeSpeed, value1),
            SubSkillType.SkillGaugeUpRandom => Adds(() => Int(value2) * Real(value3) / 100, GaugeSpeed, value1),
            SubSkillType.SkillGaugeUpByPieceColor => Adds(() => CountOf(value2) * Real(value3) / 100, GaugeSpeed, value1),
            SubSkillType.EnemySkillTurnUpOneEnemy => Adds(() => Int(value1), Countdowns),
            SubSkillType.EnemySkillTurnUpTwoEnemy => Adds(() => 2 * Int(value1), Countdowns),
            SubSkillType.EnemySkillTurnUpThreeEnemy => Adds(() => 3 * Int(value1), Countdowns),
            SubSkillType.SkillGaugeIncreaseRandom => Adds(() => Int(value1) * Real(value2) / 100, Gauges),
            SubSkillType.DropPieceRateUp => Adds(() => Int(value3), () => DropRate(value2), value1),
            SubSkillType.ScoreUpCharacterId => Adds(() => CountNamed(value2) * Real(value3) / 100, RateOfColors, value1),
            SubSkillType.SkillGaugeUpCharacterId => Adds(() => CountNamed(value2) * Real(value3) / 100, GaugeSpeed, value1),
            SubSkillType.SkillGaugeIncreaseCharacterId => Adds(() => CountNamed(value1) * Real(value2) / 100, Gauges),
            SubSkillType.DeleteDeBuffs => Adds(() => -Int(value1), () => Party.Sum(who => who.Buffs.Count)),
            SubSkillType.TurnEndEnemyDamage => new(LostByTurn, _ => Boss.MaxHp * Real(value2) / 100, Moves: Int(value1)),
            _ => throw new NotSupportedException($"{skill.Kind}"),
        };

        // A courier can be known by either of two numbers and counts once, even if both match.
        static int CountNamed(string id) => Party.Count(who => who.CharacterMaster!.CharacterId == Int(id) || who.CharacterMaster.CharacterId1 == Int(id));
    }

    /// <summary>
    /// Triggers the damage itself and returns how much the boss lost by it. Without the effect
    /// nothing is published and the result is 0. Each call really hurts him, but only the loss is
    /// compared.
    /// </summary>
    static double LostByTurn()
    {
        var before = Boss.Hp.CurrentValue;
        if (BoardModel.Instance.BoardEffects.Find(BoardEffectType.TurnEndEnemyDamage) is { } effect) Publish(new BoardEffectTriggeredMessage(effect));
        return before - Boss.Hp.CurrentValue;
    }

    [Fact]
    public void Courier_skills_do_what_their_descriptions_say()
    {
        foreach (var skill in SkillMasterAPI.GetSubSkills().Select(row => SkillMasterAPI.GetSubSkill(row.SubSkillId)!)
            .Concat(SkillMasterAPI.GetPuzzleSubSkills().Select(row => SkillMasterAPI.GetPuzzleSubSkill(row.PuzzleSubSkillId)!)))
        {
            // Has somebody for every skill that only helps certain couriers.
            var team = Team.Of([1, 4, 5, 6, 8, 13]);
            Check(skill.Description, ChangeBy(skill), isActive =>
            {
                var battle = StartBattle(team);
                // The skill that removes debuffs needs some to remove, so each courier gets one.
                foreach (var who in Party) if (skill.Kind == SubSkillType.DeleteDeBuffs) who.AddBuff(new SkillStopBuff(9, "", true));
                // The move that fires the skill doesn't count.
                Publish(new PlayerMovedMessage());
                // Used between the two messages of a move, as in a real turn. Check then measures
                // from the next move on, and a skill for 3 moves has to hold for three full ones.
                if (isActive) new SubSkillApplier().Apply(skill, team[0].CharacterUniqId);
                Publish(new TurnEndMessage());
                return battle;
            });
        }
        AssertNoFaults();
    }

    // The bike

    static ExpectedChange ChangeBy(SkillDeckSkill skill)
    {
        // The option says whom or what a part applies to: a colour, a piece type, an item, a
        // rarity, a match or combo length, or how many couriers or enemies.
        var value = skill.EffectValue;
        var option = skill.OptionValue;
        ExpectedChange More(Func<double> measure) => AddsPercent(value, measure);
        // Where the option is a number of couriers or enemies, it multiplies the value: 2 enemies
        // held up for 1 turn add 2 to Countdowns, and 2 couriers charging 10 percent faster add
        // 0.2 to GaugeSpeed.
        return (skill.TargetType, skill.WhyType) switch
        {
            (SkillTargetType.Power, SkillWhyType.Unconditional or SkillWhyType.Reality) => More(ScoreOfColors) with { Tolerance = 20 },
            (SkillTargetType.Power, SkillWhyType.PieceColor) => More(() => Score((PieceColor)option)),
            (SkillTargetType.Score, SkillWhyType.MatchCount) => More(() => Score(PieceColor.Red, match: option)),
            (SkillTargetType.Score, SkillWhyType.ComboCount) => More(() => Score(PieceColor.Red, combo: option)),
            (SkillTargetType.SumScore, SkillWhyType.WeakPiece) => More(() => Score(PieceColor.Red)),
            (SkillTargetType.SumScore, SkillWhyType.PieceType) => More(() => Score(PieceColor.Red, (PieceType)option)),
            (SkillTargetType.SkillSpeed, SkillWhyType.RandomChara) => Adds(() => option * value / 100, GaugeSpeed),
            (SkillTargetType.SkillGauge, SkillWhyType.Unconditional) => Adds(() => Party.Count * value, GaugePieces),
            (SkillTargetType.Move, SkillWhyType.Unconditional) => Adds(() => value, () => BoardModel.Instance.RemainingMoves.Value),
            (SkillTargetType.SkillActivateTurn, SkillWhyType.RandomEnemy) => Adds(() => option * value, Countdowns),
            (SkillTargetType.SkillEffectTurn, SkillWhyType.RandomChara) => Adds(() => option * value, TurnsOfBoosts),
            (SkillTargetType.ClearReward, SkillWhyType.CharacterExp) =>
                More(() => StageSetupBuilder.GainedExp(Road, new(new Dictionary<PieceColor, int>(), Bike))) with { Tolerance = 1 },
            (SkillTargetType.ClearReward, SkillWhyType.AcquireItemAmount) => More(() => LeastFound((ItemType)option)) with { Tolerance = 1 },
            (SkillTargetType.ClearReward, SkillWhyType.Event) => More(LeastPoints) with { Tolerance = 1 },
            (SkillTargetType.SkillPiece, _) => Adds(() => value, () => PartyModel.Instance.SkillDeckBonus.StarterCount),
            _ => throw new NotSupportedException($"{skill.TargetType}, {skill.WhyType}"),
        };
    }

    /// <summary>
    /// Read from the running battle, so that the rewards below include the part only in the battle
    /// that has it.
    /// </summary>
    static IReadOnlyList<SkillDeckSkill> Bike => BoardModel.Instance.Setup.SkillDeckBonus.Effects;

    static double LeastFound(ItemType type)
    {
        // Takes the smallest amount on purpose, as rounding would swallow a bonus there first.
        // There must be a reward of this type.
        var row = DataContainers.Instance.Ingame.StageRewardDetailList!.Where(row => row.Type == (int)type).MinBy(row => row.Amount)!;
        return StageRewardLines.Build(row, StageRewardKind.Common, StageRewardLines.BuildMultipliers(Bike).GetValueOrDefault(type, 1)).ItemDto.Amount;
    }

    static double LeastPoints()
    {
        // Uses the first stage of the list with rank D and a score of 0, so that the rate of the
        // running battle is the only thing that can change the points.
        var road = DataContainers.Instance.Marathon.MarathonStageList![0];
        return StageKind.Of(StageType.Marathon).ClearPoints(new(StageType.Marathon, road.MarathonStageId, road.MarathonId, road.StageLevel), ScoreRank.D, 0,
            BoardModel.Instance.Setup.EventPointRate);
    }

    /// <summary>Adds up how many turns each courier's own skill lasts or holds up an enemy.</summary>
    static double TurnsOfBoosts() => Party.Sum(who =>
    {
        // Starts from the same state for each courier, so that buffs and countdowns left by the
        // one before aren't counted again.
        Prepare();
        foreach (var enemy in Enemies) enemy.ResetAttackTurn();
        new SubSkillApplier().Apply(who.SubSkill!, who.CharacterUniqId);
        var turns = Party.SelectMany(each => each.Buffs).Where(buff => !buff.IsPermanent).Select(buff => buff.RemainingTurns.CurrentValue);
        // The longest duration counts, not the sum: a boost of 4 turns for three couriers gives 4.
        // A skill without buffs gives 0 here and shows in the countdowns instead, which otherwise
        // add the same number to both battles.
        return turns.DefaultIfEmpty().Max() + Enemies.Max(enemy => enemy.AttackTurn.CurrentValue);
    });

    [Fact]
    public void Bike_parts_do_what_their_descriptions_say()
    {
        foreach (var row in SkillMasterAPI.GetSkillEffects())
        {
            var skill = SkillDeckConverter.ToSkill(SkillMasterAPI.GetSkillDetail(row.SkillId)!, row);
            // Parts of the kind Reality only help couriers whose rarity is the option, so the team
            // consists of those. Other parts get the first six couriers.
            var couriers = CharacterMasterAPI.GetCharacterBattleEntities()
                .Where(courier => skill.WhyType != SkillWhyType.Reality || courier.Rarity == skill.OptionValue);
            var team = Team.Of(couriers.Select(courier => courier.UniqId).Take(6), level: 10);
            var before = Check($"{row.Rarity} stars: {skill.Description}", ChangeBy(skill), isActive => StartBattle(team, isActive ? [skill] : []));
            // The same part twice against the same part once. The value without any is passed
            // along, because the second part adds its share of that value or more.
            Check($"{row.Rarity} stars, the second of its kind: {skill.Description}", ChangeBy(skill), isActive => StartBattle(team, isActive ? [skill, skill] : [skill]), before);
        }
        AssertNoFaults();
    }
}
