/*
 * Applies sub-skills and board effects and checks the buffs, gauges, drop rates and enemy damage
 * that result. Most tests work without a battle: the constructor starts the shared BoardModel and
 * PartyModel with a message, Apply runs one sub-skill in the name of the first party member, and
 * the test then reads those models. Only the test of damage at the end of a turn plays real moves.
 */
namespace Ostra.InGame;

public sealed class SubSkillTests : BattleTest
{
    /// <summary>
    /// A sub-skill row whose values are strings, as the applier reads them; those left out count as
    /// "0".
    /// </summary>
    sealed class Row : ISubSkillEffect
    {
        public int TypeId { get; set; }
        public string Value1 { get; set; } = "0";
        public string Value2 { get; set; } = "0";
        public string Value3 { get; set; } = "0";
    }

    static void Apply(SubSkillType kind, string value1, string value2 = "0", string value3 = "0")
    {
        var row = new Row { TypeId = (int)kind, Value1 = value1, Value2 = value2, Value3 = value3 };
        new SubSkillApplier().Apply(new(kind, "", row), PartyModel.Instance.Party[0].CharacterUniqId);
    }

    /// <summary>
    /// Runs before each test, as xUnit makes a new instance for each one.
    /// </summary>
    public SubSkillTests()
    {
        // Touching the instances creates them before the message goes out; a model created later
        // would miss it.
        _ = (BoardModel.Instance, PartyModel.Instance);
        Publish(new InGameInitializeMessage(StageSetupBuilder.Build(new(), new(StageType.Normal, 1), "1", "", [Team.Default()]), 1, false));
    }

    static IReadOnlyList<PartyCharacterModel> Party => PartyModel.Instance.Party;

    [Fact]
    public void Every_courier_gets_a_separate_buff()
    {
        Apply(SubSkillType.ScoreUpKick, "2", "50");
        // Single and IsType make sure that each member has exactly one buff of this kind. The
        // Distinct check below would fail if members shared one object, whose turns would then run
        // down together.
        var buffs = Party.Select(character => Assert.IsType<KickPieceScoreBuff>(Assert.Single(character.Buffs))).ToList();
        Assert.Equal(6, buffs.Distinct().Count());
        // The values 2 and 50 become 3 remaining turns, one more than asked, and a rate of 1 + 50
        // / 100 = 1.5.
        var kick = new PieceModel(PieceColor.Red, PieceType.KickVertical, default);
        // The turn it was made in doesn't count.
        Assert.All(buffs, buff => Assert.Equal((1.5f, 3), (buff.Rate(kick, 0, 0), buff.RemainingTurns.CurrentValue)));
    }

    [Fact]
    public void Skills_can_fill_gauges_and_remove_debuffs()
    {
        Apply(SubSkillType.SkillGaugeIncreaseRandom, "2", "30");
        // Two members are asked for at 30 percent, so exactly two gauges stand near 0.3; the range
        // allows for rounding.
        Assert.Equal(2, Party.Count(character => character.Gauge is > 0.29f and < 0.31f));

        // Full gauges are never picked.
        foreach (var character in Party.Skip(1)) character.SetGauge(1);
        Party[0].SetGauge(0);
        // Two are asked for again, but only the first member has room, so it must be picked and
        // gets the 30 percent once.
        Apply(SubSkillType.SkillGaugeIncreaseRandom, "2", "30");
        Assert.Equal(0.3f, Party[0].Gauge, 3);

        Party[1].AddBuff(new SkillStopBuff(3, "", true));
        Party[2].AddBuff(new SkillStopBuff(3, "", true));
        Party[2].AddBuff(new SkillSpeedBuff(BuffType.SkillSpeedUp, 3, 2, "", true));
        // This buff marks a skill that has no uses left. It isn't a debuff that could be removed.
        Party[3].AddBuff(new GaugeNotChargeBuff(1000, "", false));
        Apply(SubSkillType.DeleteDeBuffs, "5");
        // Both stop buffs are gone, while the speed buff on the same member as one of them is
        // kept. The list follows the order of the party.
        Assert.Equal([BuffType.SkillSpeedUp, BuffType.SkillGaugeNotCharge], Party.SelectMany(character => character.Buffs).Select(buff => buff.Type));
    }

    [Fact]
    public void A_second_drop_rate_for_a_colour_replaces_the_first()
    {
        Apply(SubSkillType.DropPieceRateUp, "2", "4", "1");
        Apply(SubSkillType.DropPieceRateUp, "2", "4", "3");
        Apply(SubSkillType.TurnEndEnemyDamage, "3", "10");
        var effects = BoardModel.Instance.BoardEffects;
        // Rates of 1 and then 3 for red give 3, not 4, and blue is untouched. Two effects remain:
        // one drop rate and the damage.
        Assert.Equal((3, 0, 2), (effects.DropRateOf(PieceColor.Red), effects.DropRateOf(PieceColor.Blue), effects.Effects.Count));
    }

    [Theory]
    [InlineData(30, BattleEnd.Cleared)]
    [InlineData(10, BattleEnd.Lost)]
    public void Damage_at_the_end_of_each_turn_also_counts_in_the_last_turn(int percent, BattleEnd end)
    {
        var boss = new BossEnemyParameter(901, 0, EnemyKind.BossMiddle, 1000, [], [], 0, 1);
        using var battle = new ScreenlessBattle(() => TextBoard.Setup(TextBoard.Stage("", moves: 2, []) with { Enemies = [boss] }), 1);
        Publish(new AddBoardEffectMessage(new TurnEndEnemyDamageEffect(percent / 100f, 5, "", -1, false, 0)));
        // The boss has 500 of its 1000 left and there are two moves. At 30 percent of 1000 each
        // turn takes 300, so it falls only if the last turn counts too; at 10 percent the two
        // turns take 200 and the battle is lost.
        EnemyManager.Instance.Enemies.CurrentValue[0].SetHpValue(500);
        while (battle.End == BattleEnd.Running) battle.Play(new RandomPlayer(1).Choose(battle.Board));
        Assert.Equal(end, battle.End);
    }
}
