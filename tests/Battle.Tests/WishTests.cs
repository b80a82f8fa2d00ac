namespace Ostra.InGame;

/// <summary>Compares the targets of a stage's enemies with what is on its board.</summary>
public sealed class WishTests : BattleTest
{
    /// <summary>Plays each stage at random. Every obstacle that is removed has to count, and enough of them have to be left for the targets.</summary>
    [Fact]
    public void Removed_obstacles_count_towards_the_targets_and_never_run_out()
    {
        foreach (var (seed, stage) in ContentStage.All().Index())
        {
            using var battle = new ScreenlessBattle(() => Drawn.Setup(stage.Parameter, RandomStage.DrawTeam(seed)), seed);
            var board = battle.Board;
            var wishes = board.Targets.Where(target => CountOn(board, target) is not null)
                .Select(target => (target, Sum: CountOn(board, target)!.Value - target.Remaining.CurrentValue)).ToList();
            var thrown = new Dictionary<StageTargetModel, int>();
            void Throw(Func<StageTargetModel, bool> isMeant)
            {
                foreach (var (target, _) in wishes)
                    if (isMeant(target)) thrown[target] = thrown.GetValueOrDefault(target) + 1;
            }
            EventBus.Instance.Register<PutTrapDrumMessage>(m => Throw(target => target.Type == PieceType.TrapDrum && target.Color == m.Color));
            EventBus.Instance.Register<PutTrapWoodenBoxMessage>(m => Throw(target => target.Type == PieceType.TrapWoodenBox && target.Color == m.Color));
            EventBus.Instance.Register<PutTrapConeMessage>(_ => Throw(target => target.Type == PieceType.TrapCone));
            EventBus.Instance.Register<PutChainMessage>(_ => Throw(target => target.PieceStatusType == PieceStatusType.Chain));

            for (var player = new RandomPlayer(seed); battle.End == BattleEnd.Running; battle.Play(player.Choose(board)))
                foreach (var (target, more) in wishes)
                    if (target.Remaining.CurrentValue is > 0 and var wanted)
                        Assert.True(CountOn(board, target) == wanted + more + thrown.GetValueOrDefault(target),
                            $"stage {stage.Id}, turn {board.Turn}: {wanted} more {target.Type} {target.GimmickType} {target.PieceStatusType} wanted, "
                            + $"{CountOn(board, target)} there");
            Assert.All(wishes, wish => Assert.True(wish.Sum >= 0, $"stage {stage.Id} has too few {wish.target.Type} {wish.target.GimmickType}"));
        }
    }

    /// <summary>Null for kinds that keep coming back.</summary>
    static int? CountOn(BoardModel board, StageTargetModel target) => target switch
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
}
