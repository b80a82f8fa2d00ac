using System.Diagnostics;
using Ostra;
using Ostra.InGame;
using Ostra.InGame.Simulation;

namespace Bench;

/// <summary>
/// Complete moves of a puzzle battle, from the swap to the settled board with the enemies' phase, at least 3,000 a second.
/// The heap must not grow over them. FERNQUILL_MOVES sets how many are played.
/// </summary>
public sealed class BattleMoves : ICase
{
    const int MaxGrowthBytes = 1_000_000;
    static readonly int Moves = int.Parse(Environment.GetEnvironmentVariable("FERNQUILL_MOVES") ?? "40000");

    public string Name => "battle move";
    public double Budget => 1000 / 3000.0;

    public Task<double> MeasureAsync()
    {
        Loop.Reset();
        Log.ToConsole = false;
        BattleContent.Load();
        using var battle = new ScreenlessBattle(Endless, seed: 7);
        var player = new RandomPlayer(7);
        Play(battle, player, Moves / 4);
        var heap = GC.GetTotalMemory(forceFullCollection: true);

        var start = Stopwatch.GetTimestamp();
        Play(battle, player, Moves);
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds / Moves;

        var growth = GC.GetTotalMemory(forceFullCollection: true) - heap;
        if (growth > MaxGrowthBytes) throw new InvalidOperationException($"{growth:N0} bytes more on the heap after {Moves:N0} moves");
        return Task.FromResult(time);
    }

    static void Play(ScreenlessBattle battle, RandomPlayer player, int moves)
    {
        for (var i = 0; i < moves && battle.End == BattleEnd.Running; i++) battle.Play(player.Choose(battle.Board));
        if (battle.End != BattleEnd.Running) throw new InvalidOperationException($"the battle has ended: {battle.LostBy}");
    }

    /// <summary>A stage of the game with enemies that can't be beaten.</summary>
    static StageSetup Endless() => StageSetupBuilder.Build(EndlessStage(), new(StageType.Normal, 1012), "1012", "", [Team.Default()]);

    public static StageParameter EndlessStage() => StageMasterAPI.LoadStageAsset("1012") with
    {
        MoveCount = int.MaxValue,
        Enemies =
        [
            new NormalEnemyParameter(201, 5004, [new(new(PieceColor.Red, PieceType.Normal), int.MaxValue)], 5),
            new NormalEnemyParameter(204, 5001, [new(new(PieceColor.Blue, PieceType.Normal), int.MaxValue)], 6),
        ],
    };
}
