namespace Ostra.InGame;

/// <summary>The first board of a stage: its authored cells and gimmicks as live models.</summary>
static class StagePieces
{
    /// <summary>Copies the gimmicks of a stage's definition, which is shared: the stage may be played again.</summary>
    public static List<IGimmickModel> CopyGimmicks(IReadOnlyList<IGimmickModel> authored)
    {
        var gimmicks = new List<IGimmickModel>();
        foreach (var gimmick in authored)
        {
            IGimmickModel? copy = gimmick switch
            {
                PipeGimmickModel pipe => new PipeGimmickModel(pipe.CurrentStrength, pipe.X, pipe.Y, pipe.IsDown),
                PlateGimmickModel plate when HasPlateAt(plate.X, plate.Y) => null,
                PlateGimmickModel plate => new PlateGimmickModel(1, plate.X, plate.Y),
                WarpGimmickModel { WarpType: not WarpType.None } warp => new WarpGimmickModel(warp.X, warp.Y, warp.WarpType, warp.WarpId),
                RailGimmickModel { RailType: not RailType.None } rail =>
                    new RailGimmickModel(rail.X, rail.Y, rail.RailType, rail.RailGroupId, rail.IsStart, rail.IsEnd, rail.PrevRailType),
                FallPieceRemoveGimmickModel exit => new FallPieceRemoveGimmickModel(exit.X, exit.Y),
                SteelFrameGimmickModel frame =>
                    new SteelFrameGimmickModel(frame.X, frame.Y, frame.IsDown, frame.DisplayUpperJoint, frame.DisplayBottomJoint),
                PaintGimmickModel paint => new PaintGimmickModel(paint.CurrentStrength, paint.X, paint.Y),
                _ => null,
            };
            if (copy is not null) gimmicks.Add(copy);
        }
        return gimmicks;

        bool HasPlateAt(int x, int y) => gimmicks.Exists(gimmick => gimmick is PlateGimmickModel && gimmick.X == x && gimmick.Y == y);
    }

    public static (List<PieceModel> Pieces, List<ILargePieceModel> LargePieces) Create(
        IReadOnlyList<PieceParameter> cells, IReadOnlyList<IGimmickModel> gimmicks)
    {
        var pieces = new List<PieceModel>();
        var largePieces = new List<ILargePieceModel>();
        foreach (var authored in cells)
        {
            if (authored.PieceData.Type == PieceType.TrapLargeDrum)
            {
                var parts = PartsOf(new(authored.X, authored.Y));
                pieces.AddRange(parts);
                largePieces.Add(new LargeDrumPieceModel(parts[0].Cell, authored.PieceData.Color, parts, StrengthOf(authored)));
                continue;
            }
            if (Create(authored, gimmicks) is not { } piece) continue;
            foreach (var status in authored.PieceStatusParameters)
                if (status is ChainStatusParameter chain) piece.AddStatus(new ChainStatusModel(chain.Strength, playSpawn: true));
            pieces.Add(piece);
        }
        return (pieces, largePieces);
    }

    static List<PieceModel> PartsOf(BoardCell cell) =>
    [
        new LargeDrumCellPieceModel(cell), new LargeDrumCellPieceModel(cell + new BoardCell(1, 0)),
        new LargeDrumCellPieceModel(cell + new BoardCell(0, 1)), new LargeDrumCellPieceModel(cell + new BoardCell(1, 1)),
    ];

    static PieceModel? Create(PieceParameter authored, IReadOnlyList<IGimmickModel> gimmicks)
    {
        var cell = new BoardCell(authored.X, authored.Y);
        var (color, type) = authored.PieceData;
        return type switch
        {
            PieceType.Fall => new FallPieceModel(gimmicks, cell, default),
            PieceType.TrapDrum => new DrumPieceModel(cell, StrengthOf(authored), color, playSpawn: true),
            PieceType.TrapCone => new ConePieceModel(cell, 1),
            PieceType.TrapWoodenBox => new WoodenBoxPieceModel(cell, StrengthOf(authored), color, playSpawn: true),
            PieceType.TrapTaiyakiMaker => new TaiyakiMakerPieceModel(cell, 1, playSpawn: true),
            PieceType.TrapSmoke => new SmokePieceModel(cell, 1, playSpawn: true),
            PieceType.TrapLargeDrumCell => null,
            _ when type != PieceType.Fire && !authored.IsEmpty && color == PieceColor.None => null,
            _ => new PieceModel(color, type, cell, authored.IsEmpty),
        };
    }

    static int StrengthOf(PieceParameter authored) => authored.PieceUniqueParameter?.Strength ?? 1;
}
