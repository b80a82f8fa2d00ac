namespace Ostra.InGame.Simulation;

/// <summary>
/// Generates stages that no author would design: every kind of piece, trap and gimmick in any mixture, against any
/// enemies. They only keep the rules that all stages must keep (one piece per cell, pairs of warps, complete rails).
/// </summary>
public sealed class RandomStage
{
    const int Columns = BoardConstants.Columns, Rows = BoardConstants.Rows;

    readonly Random _random;
    readonly Dictionary<BoardCell, PieceParameter> _cells = [];
    readonly List<IGimmickModel> _gimmicks = [];
    readonly HashSet<BoardCell> _taken = [];

    RandomStage(int seed) => _random = new(seed);

    public static StageSetup Build(int seed)
    {
        var stage = new RandomStage(seed);
        var party = stage.Party();
        return StageSetupBuilder.Build(stage.Create(), new(StageType.Normal, 900_000 + seed % 1000), "900000", "", [party]);
    }

    /// <summary>Returns only a random team, to play the stages of the content.</summary>
    public static IReadOnlyList<PartyCharacterProfile> DrawTeam(int seed) => new RandomStage(seed).Party();

    /// <summary>Returns only a random stage, for callers that have a team.</summary>
    public static StageParameter Draw(int seed) => new RandomStage(seed).Create();

    bool Chance(int percent) => _random.Next(100) < percent;
    T Any<T>(IReadOnlyList<T> list) => list[_random.Next(list.Count)];
    PieceColor AnyColor() => Any(InGameConst.PieceColors);

    /// <summary>Reserves a random cell that nothing else has taken.</summary>
    BoardCell Claim(int fromRow = 0, int toRow = Rows - 1)
    {
        for (var tries = 0; tries < 200; tries++)
        {
            var cell = new BoardCell(_random.Next(Columns), _random.Next(fromRow, toRow + 1));
            if (_taken.Add(cell)) return cell;
        }
        throw new InvalidOperationException("the board is full");
    }

    IReadOnlyList<PartyCharacterProfile> Party()
    {
        var couriers = CharacterMasterAPI.GetCharacterBattleEntities().Select(courier => courier.UniqId).ToArray();
        _random.Shuffle(couriers);
        var cards = SupportCardMasterAPI.GetSupportCardEntities().Select(card => card.UniqId).ToArray();
        return Team.Of(couriers.Take(_random.Next(1, 7)), level: 20, isAwakened: Chance(50), [Any(cards), Any(cards), Any(cards)]);
    }

    StageParameter Create()
    {
        for (var x = 0; x < Columns; x++)
            for (var y = 0; y < Rows; y++) Put(new(x, y), AnyColor(), PieceType.Normal);
        PutLargeDrum();
        PutRail();
        PutWarps();
        PutPieces();
        PutGimmicks();
        var points = EntryPoints();
        return new()
        {
            FieldPieces = [.. _cells.Values],
            GimmickModels = _gimmicks,
            PieceAppearancePointParameters = points,
            PieceAppearanceWeights = Weights(),
            FallPieceMaxCountInBoard = 3,
            FallPieceGenerateRate = Chance(30) ? _random.Next(5, 40) : 0,
            MoveCount = _random.Next(4, 16),
            Enemies = Enemies(),
            RankScoreD = 1_000, RankScoreC = 5_000, RankScoreB = 10_000, RankScoreA = 20_000, RankScoreS = 40_000,
        };
    }

    void Put(BoardCell cell, PieceColor color, PieceType type, IPieceUniqueParameter? trap = null, int chain = 0, bool isEmpty = false) =>
        _cells[cell] = new()
        {
            PieceData = new(color, type), X = cell.X, Y = cell.Y, IsEmpty = isEmpty, PieceUniqueParameter = trap,
            PieceStatusParameters = chain > 0 ? [new ChainStatusParameter(chain)] : [],
        };

    void PutLargeDrum()
    {
        if (!Chance(25)) return;
        var cell = new BoardCell(_random.Next(Columns - 1), _random.Next(1, Rows - 1));
        BoardCell[] parts = [cell, cell + new BoardCell(1, 0), cell + new BoardCell(0, 1), cell + new BoardCell(1, 1)];
        foreach (var part in parts)
        {
            _taken.Add(part);
            _cells.Remove(part);
        }
        Put(cell, Chance(50) ? PieceColor.None : AnyColor(), PieceType.TrapLargeDrum, new TrapLargeDrumParameter(_random.Next(1, 3)));
    }

    void PutRail()
    {
        if (!Chance(30)) return;
        var length = _random.Next(2, 6);
        var isRow = Chance(50);
        var isForward = Chance(50);
        var line = _random.Next(Columns);
        var first = _random.Next(Columns - length + 1);
        var cells = Enumerable.Range(first, length).Select(i => isRow ? new BoardCell(i, line) : new BoardCell(line, i)).ToList();
        if (!isForward) cells.Reverse();
        if (cells.Exists(_taken.Contains)) return;
        var type = (isRow, isForward) switch
        {
            (true, true) => RailType.Right,
            (true, false) => RailType.Left,
            (false, true) => RailType.Down,
            _ => RailType.Up,
        };
        for (var i = 0; i < length; i++)
        {
            _taken.Add(cells[i]);
            _gimmicks.Add(new RailGimmickModel(cells[i].X, cells[i].Y, type, 1, i == 0, i == length - 1, i == 0 ? RailType.None : type));
        }
    }

    void PutWarps()
    {
        for (var id = 1; Chance(30) && id <= 3; id++)
        {
            var entrance = Claim(1);
            var exit = Claim(1);
            _gimmicks.Add(new WarpGimmickModel(entrance.X, entrance.Y, WarpType.In, id));
            _gimmicks.Add(new WarpGimmickModel(exit.X, exit.Y, WarpType.Out, id));
        }
    }

    void PutPieces()
    {
        for (var i = _random.Next(22); i > 0; i--)
        {
            var cell = Claim();
            var chain = Chance(20) ? _random.Next(1, 4) : 0;
            var color = AnyColor();
            var trapColor = Chance(60) ? PieceColor.None : color;
            switch (_random.Next(13))
            {
                case 0: Put(cell, PieceColor.None, PieceType.Normal, isEmpty: true); break;
                case 1: Put(cell, trapColor, PieceType.TrapDrum, new TrapDrumParameter(_random.Next(1, 4)), chain); break;
                case 2: Put(cell, trapColor, PieceType.TrapWoodenBox, new TrapWoodenBoxParameter(_random.Next(1, 4)), chain); break;
                case 3: Put(cell, PieceColor.None, PieceType.TrapCone, chain: chain); break;
                case 4: Put(cell, PieceColor.None, PieceType.TrapSmoke, chain: chain); break;
                case 5: Put(cell, PieceColor.None, PieceType.TrapTaiyakiMaker, chain: chain); break;
                case 6: Put(cell, PieceColor.None, PieceType.Fall, chain: chain); break;
                case 7: Put(cell, color, PieceType.KickVertical, chain: chain); break;
                case 8: Put(cell, color, PieceType.KickHorizontal, chain: chain); break;
                case 9: Put(cell, color, PieceType.Punch, chain: chain); break;
                case 10: Put(cell, PieceColor.None, PieceType.Fire, chain: chain); break;
                default: Put(cell, color, PieceType.Normal, chain: Math.Max(1, chain)); break;
            }
        }
    }

    void PutGimmicks()
    {
        BoardCell Cell() => new(_random.Next(Columns), _random.Next(Rows));
        for (var i = Chance(40) ? _random.Next(1, 12) : 0; i > 0; i--) _gimmicks.Add(new PlateGimmickModel(1, Cell().X, Cell().Y));
        for (var i = Chance(30) ? _random.Next(1, 6) : 0; i > 0; i--)
        {
            var cell = Cell();
            var isDown = Chance(50);
            if (isDown ? cell.Y == Rows - 1 : cell.X == Columns - 1) continue;
            _gimmicks.Add(Chance(50)
                ? new PipeGimmickModel(_random.Next(1, 4), cell.X, cell.Y, isDown)
                : new SteelFrameGimmickModel(cell.X, cell.Y, isDown, false, false));
        }
        if (Chance(30))
            foreach (var cell in Enumerable.Range(0, _random.Next(4, 20)).Select(_ => Cell()).Distinct().ToList())
                _gimmicks.Add(new PaintGimmickModel(_gimmicks.OfType<PaintGimmickModel>().Any() ? _random.Next(2) : 0, cell.X, cell.Y));
        for (var x = 0; x < Columns; x++)
            if (Chance(50)) _gimmicks.Add(new FallPieceRemoveGimmickModel(x, Rows - 1));
    }

    /// <summary>
    /// Returns the cells where new pieces appear: the top of every column, and sometimes
    /// cells below a hole. Sometimes the list is empty, which means the top row.
    /// </summary>
    List<PieceAppearancePointParameter> EntryPoints()
    {
        if (Chance(30)) return [];
        var points = new List<PieceAppearancePointParameter>();
        for (var x = 0; x < Columns; x++)
            for (var y = 0; y < Rows; y++)
            {
                if (_cells.GetValueOrDefault(new(x, y)) is { IsEmpty: true }) continue;
                if (y == 0 || _cells.GetValueOrDefault(new(x, y - 1)) is { IsEmpty: true } && Chance(50)) points.Add(new(x, y, _random.Next(2)));
            }
        return points;
    }

    List<PieceAppearanceWeightParameter> Weights()
    {
        var weights = new List<PieceAppearanceWeightParameter>();
        for (var group = 0; group < 2; group++)
        {
            foreach (var color in InGameConst.PieceColors) weights.Add(new(group, new(color, PieceType.Normal), _random.Next(2, 6)));
            if (Chance(20)) weights.Add(new(group, new(AnyColor(), Any([PieceType.KickVertical, PieceType.Punch, PieceType.Fire])), 1));
        }
        return weights;
    }

    List<IEnemyParameter> Enemies()
    {
        var skills = DataContainers.Instance.Ingame.SkillEnemyList!;
        int Character() => Any(DataContainers.Instance.Outgame.CharacterList!).UniqId;
        int Skill() => Any(skills).EnemySkillId;
        if (Chance(30))
        {
            var hp = _random.Next(500, 60_000);
            var boss = new BossEnemyParameter(Character(), Skill(), Any([EnemyKind.BossMiddle, EnemyKind.BossBig]), hp,
                [new(AnyColor(), PieceType.Normal)], [new(AnyColor(), PieceType.Normal)], _random.Next(5), 1.5f);
            return Chance(50) ? [boss] : [boss, new BossSubEnemyParameter(Character(), Skill(), _random.Next(1, 5))];
        }
        return [.. Enumerable.Range(0, _random.Next(1, 4)).Select(_ => new NormalEnemyParameter(
            Character(), EnemySkillOfNormal(), [.. Enumerable.Range(0, _random.Next(1, 4)).Select(_ => Target())], _random.Next(5)))];

        int EnemySkillOfNormal()
        {
            while (true)
            {
                var skill = Any(skills);
                if ((EnemySkillKind)skill.TypeId is not (EnemySkillKind.RemainHpSkillEffectPowerUp or EnemySkillKind.RemainHpSkillTurnDown))
                    return skill.EnemySkillId;
            }
        }
    }

    TargetPieceParameter Target() => _random.Next(8) switch
    {
        0 => new(default, _random.Next(1, 5), GimmickType.Plate),
        1 => new(default, _random.Next(1, 5), GimmickType.Paint),
        2 => new(default, _random.Next(1, 4), GimmickType.None, PieceStatusType.Chain),
        3 => new(new(PieceColor.None, Any([PieceType.Fire, PieceType.Fall, PieceType.TrapCone, PieceType.TrapSmoke, PieceType.TrapTaiyakiMaker,
            PieceType.TrapDrum, PieceType.TrapWoodenBox, PieceType.TrapLargeDrum, PieceType.Punch, PieceType.KickVertical])), _random.Next(1, 4)),
        _ => new(new(AnyColor(), PieceType.Normal), _random.Next(3, 20)),
    };
}
