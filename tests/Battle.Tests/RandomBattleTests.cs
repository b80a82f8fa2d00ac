namespace Ostra.InGame;

/// <summary>Checks rules that hold for every board and every player.</summary>
public sealed class RandomBattleTests : BattleTest
{
    /// <summary>How many battles to play. Set FERNQUILL_BATTLES to play thousands.</summary>
    static readonly int Battles = int.Parse(Environment.GetEnvironmentVariable("FERNQUILL_BATTLES") ?? "400");

    [Fact]
    public void Every_battle_ends_and_keeps_its_pieces_in_order()
    {
        var ends = new Dictionary<BattleEnd, int>();
        for (var seed = 0; seed < Battles; seed++)
        {
            try
            {
                var end = Play(seed, new RandomPlayer(seed).Choose, []);
                ends[end] = ends.GetValueOrDefault(end) + 1;
            }
            catch (Exception error)
            {
                throw new InvalidOperationException($"stage {seed}: {error.Message}", error);
            }
        }
        // Wins and losses are both common: otherwise, the battles would test only half of the rules.
        Assert.InRange(ends.GetValueOrDefault(BattleEnd.Cleared), Battles / 20, Battles);
        Assert.InRange(ends.GetValueOrDefault(BattleEnd.Lost), Battles / 20, Battles);
    }

    /// <summary>Plays the real stages of the game, but at random.</summary>
    [Fact]
    public void Every_stage_of_the_game_keeps_the_rules_under_random_moves()
    {
        var stages = ContentStage.All();
        for (var seed = 0; seed < Math.Max(Battles / 3, stages.Count); seed++)
        {
            var stage = stages[seed % stages.Count];
            try
            {
                Play(seed, new RandomPlayer(seed).Choose, [], build: () => TextBoard.Setup(stage.Parameter, RandomStage.DrawTeam(seed)));
            }
            catch (Exception error)
            {
                throw new InvalidOperationException($"stage {stage.Id}, battle {seed}: {error.Message}", error);
            }
        }
    }

    [Fact]
    public void The_same_seed_and_moves_give_the_same_battle()
    {
        for (var seed = 0; seed < 60; seed++)
        {
            var moves = new List<Move>();
            var first = new List<string>();
            var second = new List<string>();
            var player = new RandomPlayer(seed);
            Play(seed, board => { first.Add(Describe(board)); return player.Choose(board); }, moves);
            // The length of a frame must make no difference, and neither must a look at the range of a skill.
            var next = 0;
            Play(seed, board =>
            {
                second.Add(Describe(board));
                foreach (var skill in board.Pieces.OfType<SkillPieceModel>()) skill.GetEffectCells();
                return moves[next++];
            }, [], secondsPerFrame: 0.013f);
            Assert.Equal(first, second);
        }
    }

    [Fact]
    public void A_refused_swap_changes_nothing()
    {
        for (var seed = 0; seed < 60; seed++)
        {
            var player = new RandomPlayer(seed);
            using var battle = new ScreenlessBattle(() => RandomStage.Build(seed), seed, continues: true);
            while (battle.End == BattleEnd.Running)
            {
                if (FindRefusedSwap(battle.Board) is { } refused)
                {
                    var before = Describe(battle.Board);
                    battle.Play(refused);
                    Assert.Equal(before, Describe(battle.Board));
                }
                battle.Play(player.Choose(battle.Board));
            }
        }

        static Move? FindRefusedSwap(BoardModel board)
        {
            var grid = board.Snapshot();
            var bars = new BarMap(board.Gimmicks);
            foreach (var piece in grid.Cells)
            {
                if (piece is not { CanMove: true }) continue;
                var next = piece.Cell + SwipeDirection.Right.ToOffset();
                if (!BoardConstants.IsInside(next) || grid[next] is not { CanMove: true } || bars.HasBarBetween(piece.Cell, next)) continue;
                if (!board.IsMatchingSwap(piece.Cell, next, grid)) return new(piece.Cell, SwipeDirection.Right);
            }
            return null;
        }
    }

    static string Describe(BoardModel board)
    {
        var pieces = board.Snapshot().Cells.ToArray()
            .Select(piece => piece is null ? "-" : $"{piece.Color}{piece.Type}{(piece as TrapPieceModel)?.CurrentStrength}");
        var targets = board.Targets.Select(target => target.Remaining.CurrentValue);
        var enemies = EnemyManager.Instance.Enemies.CurrentValue.Select(enemy => $"{enemy.Hp.CurrentValue}/{enemy.AttackTurn.CurrentValue}");
        var party = PartyModel.Instance.Party
            .Select(character => $"{character.Gauge}/{string.Join('+', character.Buffs.Select(buff => buff.RemainingTurns.CurrentValue))}");
        var effects = board.BoardEffects.Effects.Select(effect => effect.RemainingTurns.CurrentValue);
        return $"{string.Join(' ', pieces)} {ScoreModel.Instance.Score.CurrentValue} {board.RemainingMoves.Value} {string.Join(',', targets)}"
            + $" {string.Join(',', enemies)} {string.Join(',', party)} {string.Join(',', effects)}";
    }

    static BattleEnd Play(int seed, Func<BoardModel, Move> choose, List<Move> moves, float secondsPerFrame = 0.1f, Func<StageSetup>? build = null)
    {
        using var battle = new ScreenlessBattle(build ?? (() => RandomStage.Build(seed)), seed, continues: seed % 2 == 0) { SecondsPerFrame = secondsPerFrame };
        var score = 0L;
        List<PieceModel> before = [];
        battle.Settled = () => CheckBoard(battle.Board);
        while (battle.End == BattleEnd.Running)
        {
            CheckBoard(battle.Board);
            CheckRemovals(before, battle.Board);
            before = [.. battle.Board.Pieces];
            CheckCounts(battle.Board);
            Assert.True(ScoreModel.Instance.Score.CurrentValue >= score, "the score went down");
            score = ScoreModel.Instance.Score.CurrentValue;
            var move = choose(battle.Board);
            moves.Add(move);
            battle.Play(move);
        }
        return battle.End;
    }

    /// <summary>Checks that every piece that has left the board was deleted: otherwise, its view would still show it.</summary>
    static void CheckRemovals(List<PieceModel> before, BoardModel board)
    {
        foreach (var piece in before.Except(board.Pieces))
            if (!piece.IsDeleted && piece is not LargeDrumCellPieceModel) Assert.Fail($"{piece.Type} {piece.Id} has left the board without being deleted");
    }

    static void CheckBoard(BoardModel board)
    {
        var cells = new HashSet<BoardCell>();
        foreach (var piece in board.Pieces)
        {
            // This runs after each step of each battle, so messages are only built for failures.
            if (!BoardConstants.IsInside(piece.Cell)) Assert.Fail($"{piece.Type} {piece.Id} at {piece.Cell} is off the board");
            if (!cells.Add(piece.Cell))
            {
                var there = board.Pieces.Where(other => other.Cell == piece.Cell).Select(other => $"{other.Color} {other.Type} {other.Id}");
                Assert.Fail($"two pieces at {piece.Cell}: {string.Join(", ", there)}");
            }
            if (piece.Type == PieceType.None) Assert.Fail($"a piece without type at {piece.Cell}");
        }
    }

    static void CheckCounts(BoardModel board)
    {
        Assert.True(board.RemainingMoves.Value > 0, $"the player may move with {board.RemainingMoves.Value} moves");
        foreach (var enemy in EnemyManager.Instance.Enemies.CurrentValue)
        {
            Assert.True(enemy.Hp.CurrentValue >= 0 && enemy.AttackTurn.CurrentValue >= 0,
                $"enemy {enemy.Index}: {enemy.Hp.CurrentValue} hit points, {enemy.AttackTurn.CurrentValue} turns");
            foreach (var target in enemy.Targets) Assert.True(target.Remaining.CurrentValue >= 0, "a target was collected too often");
        }
        foreach (var character in PartyModel.Instance.Party)
        {
            Assert.True(character.Gauge >= 0, "a gauge is below zero");
            foreach (var buff in character.Buffs) Assert.True(buff.RemainingTurns.CurrentValue > 0, $"{buff.GetType().Name} has ended and is still there");
        }
        foreach (var piece in board.Pieces)
            if (piece is ColoredTrapPieceModel trap) Assert.True(trap.CurrentStrength > 0, $"{piece.Type} at {piece.Cell} has no strength left");
    }
}
