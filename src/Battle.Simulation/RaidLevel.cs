namespace Ostra.InGame.Simulation;

/// <summary>A level of the Big Job, fought by three teams that have its recommended power together.</summary>
public sealed record RaidLevel(RaidStageEntity Stage)
{
    /// <summary>The time for a move on the screen, including the time in which the player looks for it.</summary>
    const float SecondsPerMove = 3.6f;

    public static IEnumerable<RaidLevel> All() => RaidStageMasterAPI.GetStages().Select(stage => new RaidLevel(stage));

    StageKey Key => new(StageType.Raid, Stage.RaidStageId, Stage.RaidId, Stage.StageLevel);

    /// <returns>The battle's damage, and the second at which the boss was beaten; 0 if he wasn't.</returns>
    public (long Damage, float Seconds, int Moves, ScoreRank Rank) Play(int seed, double power)
    {
        using var battle = new ScreenlessBattle(() =>
            StageSetupBuilder.Build(StageKind.Of(StageType.Raid).BuildParameter(Key), Key, Stage.StageDetailId, "", Teams(seed, power)), seed);
        var player = new CarefulPlayer(seed, attention: 0.4);
        while (battle.End == BattleEnd.Running)
        {
            battle.Play(player.Choose(battle.Board));
            battle.Pass(SecondsPerMove);
        }
        var damage = ScoreModel.Instance.Score.CurrentValue;
        if (battle.End != BattleEnd.Cleared) return (damage, 0, battle.Board.Turn, ScoreRank.None);
        return (damage, RaidInGameModel.Instance.Elapsed, battle.Board.Turn, ScoreModel.Instance.Rank);
    }

    static IReadOnlyList<IReadOnlyList<PartyCharacterProfile>> Teams(int seed, double power)
    {
        var random = new Random(seed);
        return [.. Team.OfPower(power, [.. Enumerable.Range(1, 15).OrderBy(_ => random.Next())]).Chunk(5)];
    }
}
