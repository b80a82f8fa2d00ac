using System.Diagnostics;
using Engine;
using Ostra.InGame;
using Ostra.InGame.Play;

namespace Bench;

/// <summary>
/// The battle's scene while somebody plays it by pointer, on one core at 640 x 1136: swaps, bursts, special pieces, falls. Nine
/// frames of ten, with their drawing, take no longer than this. FERNQUILL_FRAMES shows how the times are spread.
/// </summary>
public sealed class BattleFrames : ICase
{
    private const int Moves = 60;

    public string Name => "battle frame during play";
    public double Budget => 4;

    public Task<double> MeasureAsync()
    {
        using var screen = new BattleScreen(build: BattleMoves.EndlessStage, seed: 7);
        Display.UseThreads(1);
        Display.Resize(640, 1136);
        var player = new RandomPlayer(7);
        Play(screen, player, Moves / 3);

        var times = new List<double>();
        screen.Step = () =>
        {
            var start = Stopwatch.GetTimestamp();
            Loop.Step(1 / 60f);
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        };
        Play(screen, player, Moves);
        times.Sort();
        if (Environment.GetEnvironmentVariable("FERNQUILL_FRAMES") is { Length: > 0 })
        {
            Console.WriteLine($"     {times.Count} frames, {string.Join(", ", new[] { 50, 90, 95, 99 }.Select(part => $"{part} % within {times[times.Count * part / 100]:0.00}"))}, longest {times[^1]:0.00}");
        }
        return Task.FromResult(times[times.Count * 9 / 10]);
    }

    private static void Play(BattleScreen screen, RandomPlayer player, int moves)
    {
        for (var i = 0; i < moves; i++)
        {
            screen.Play(player.Choose(screen.Board));
            screen.Settle();
        }
    }
}
