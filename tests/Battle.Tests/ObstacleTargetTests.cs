namespace Ostra.InGame;

/// <summary>Compares the obstacles on a board with those that the enemies want to have removed.</summary>
public sealed class ObstacleTargetTests : BattleTest
{
    /// <summary>Plays each stage at random. Every obstacle that is removed has to count, and enough of them have to be left for the targets.</summary>
    [Fact]
    public void Removed_obstacles_count_towards_the_targets_and_never_run_out()
    {
        foreach (var (seed, stage) in ContentStage.All().Index())
        {
            using var battle = new ScreenlessBattle(() => TextBoard.Setup(stage.Parameter, RandomStage.DrawTeam(seed)), seed);
            var board = battle.Board;
            // How many more obstacles there are than a target needs. Removing one lowers both numbers, so that their difference stays the same.
            var surplus = new Dictionary<StageTargetModel, int>();
            foreach (var target in board.Targets)
                if (CountFor(target, board) is { } count) surplus[target] = count - target.Remaining.CurrentValue;
            Assert.All(surplus, target => Assert.True(target.Value >= 0, $"stage {stage.Id} has too few {Describe(target.Key)}"));
            AddObstaclesOfEnemies(surplus);

            var player = new RandomPlayer(seed);
            while (battle.End == BattleEnd.Running)
            {
                foreach (var (target, more) in surplus)
                {
                    var wanted = target.Remaining.CurrentValue;
                    if (wanted == 0) continue;
                    var count = CountFor(target, board);
                    Assert.True(count == wanted + more,
                        $"stage {stage.Id}, turn {board.Turn}: {count} {Describe(target)} instead of {wanted} + {more}");
                }
                battle.Play(player.Choose(board));
            }
        }
    }

    /// <summary>Counts the obstacles that enemies put on the board from now on.</summary>
    static void AddObstaclesOfEnemies(Dictionary<StageTargetModel, int> surplus)
    {
        var bus = EventBus.Instance;
        bus.Register<PutTrapDrumMessage>(m => Add(target => target.Type == PieceType.TrapDrum && target.Color == m.Color));
        bus.Register<PutTrapWoodenBoxMessage>(m => Add(target => target.Type == PieceType.TrapWoodenBox && target.Color == m.Color));
        bus.Register<PutTrapConeMessage>(_ => Add(target => target.Type == PieceType.TrapCone));
        bus.Register<PutChainMessage>(_ => Add(target => target.PieceStatusType == PieceStatusType.Chain));

        void Add(Func<StageTargetModel, bool> counts)
        {
            foreach (var target in surplus.Keys.Where(counts).ToList()) surplus[target]++;
        }
    }

    /// <summary>Returns how many obstacles for this target are on the board; null for kinds that keep coming back.</summary>
    static int? CountFor(StageTargetModel target, BoardModel board) => target switch
    {
        { GimmickType: GimmickType.Plate } => board.Gimmicks.Count(gimmick => gimmick is PlateGimmickModel),
        { GimmickType: GimmickType.Paint } => board.Gimmicks.Count(gimmick => gimmick is PaintGimmickModel { IsSpawn: false }),
        { PieceStatusType: PieceStatusType.Chain } => board.Pieces.Count(piece => piece.HasStatuses),
        { Type: PieceType.TrapDrum or PieceType.TrapWoodenBox } =>
            board.Pieces.Count(piece => piece.Type == target.Type && ((ColoredTrapPieceModel)piece).TrapColor == target.Color),
        { Type: PieceType.TrapCone } => board.Pieces.Count(piece => piece.Type == PieceType.TrapCone),
        { Type: PieceType.TrapLargeDrum } => board.LargePieces.Count(piece => piece.Color == target.Color),
        _ => null,
    };

    static string Describe(StageTargetModel target) => $"{target.Type} {target.GimmickType} {target.PieceStatusType}";
}
