/*
 * Turns a short text into a stage, and the stage into a battle that tests can play without a
 * screen. Battle calls Stage, which calls Pieces for the grid and Piece for each cell; Setup then
 * wraps the stage for StageSetupBuilder. Tests that need other enemies call Stage and Setup
 * themselves and change the stage in between.
 */
namespace Ostra.InGame;

/// <summary>
/// Boards as text, eight cells a row. A letter is a plain piece of that colour; "Rv", "Rh" and "Rp" are kicks and punches,
/// "*" a spark, "." a hole, "D2" a drum of strength 2, "C1" a crate, "^" a cone, "%" smoke, "&amp;" a clover, "r+2" a chained red piece.
/// Cells left out are filled so that nothing matches.
/// </summary>
static class TextBoard
{
    /// <summary>
    /// Each row shifts the cycle B, G, P by one, so a cell's colour follows from (x + y) % 3 and
    /// neighbours always differ. Red and yellow are left out on purpose of the tests: such pieces
    /// come only from the text or from refills.
    /// </summary>
    const string Filler = "BGPBGPBG GPBGPBGP PBGPBGPB BGPBGPBG GPBGPBGP PBGPBGPB BGPBGPBG GPBGPBGP";

    /// <summary>
    /// Shuffling is off, so the pieces stay where the text puts them. The seed fixes what is random
    /// in the battle, and tests loop over seeds to vary it.
    /// </summary>
    public static ScreenlessBattle Battle(string board, int seed = 1, int moves = 10, params IGimmickModel[] gimmicks) =>
        new(() => Setup(Stage(board, moves, gimmicks)), seed, shuffle: false);

    /// <summary>A stage that isn't in the master data.</summary>
    public static StageSetup Setup(StageParameter stage, params IReadOnlyList<PartyCharacterProfile>[] teams) =>
        StageSetupBuilder.Build(stage, new(StageType.Normal, 900_000), "900000", "", teams);

    /// <summary>
    /// Normal pieces refill with equal weight. The one enemy wants 1000 red pieces, far more than a
    /// test clears, so the battle doesn't end early by a win.
    /// </summary>
    public static StageParameter Stage(string board, int moves, IGimmickModel[] gimmicks) => new()
    {
        FieldPieces = Pieces(board),
        GimmickModels = [.. gimmicks],
        MoveCount = moves,
        PieceAppearanceWeights = [.. InGameConst.NormalPieces.Select(piece => new PieceAppearanceWeightParameter(0, piece, 1))],
        Enemies = [new NormalEnemyParameter(901, 0, [new(new(PieceColor.Red, PieceType.Normal), 1000)], 0)],
    };

    static List<PieceParameter> Pieces(string board)
    {
        // Empty lines are dropped and the rows after them move up, so a row that is only filler
        // must be written as "_". An empty text gives no rows and thus a board of filler.
        var rows = board.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        var filler = Filler.Split(' ');
        var pieces = new List<PieceParameter>();
        for (var y = 0; y < BoardConstants.Rows; y++)
        {
            var cells = y < rows.Length ? rows[y].Split(' ', StringSplitOptions.RemoveEmptyEntries) : [];
            // Missing cells and "_" take the filler at the same place, and entries past the eighth
            // are ignored. "_ _ R" therefore sets only x = 2.
            for (var x = 0; x < BoardConstants.Columns; x++)
                pieces.Add(Piece(x < cells.Length && cells[x] != "_" ? cells[x] : filler[y][x].ToString()) with { X = x, Y = y });
        }
        return pieces;
    }

    static PieceParameter Piece(string cell)
    {
        // The part after "+" is the strength of a chain: "R+2" is a red piece under a chain of 2.
        var parts = cell.Split('+');
        // Only the last character is read as the strength, so it runs from 0 to 9; without a digit
        // it is 1, as in "D".
        var strength = parts[0].Length > 1 && char.IsDigit(parts[0][^1]) ? parts[0][^1] - '0' : 1;
        var color = ColorOf(char.ToUpperInvariant(parts[0][0]));
        // The order of the cases matters: D and C are tested by their first letter before the
        // endings v, h and p, so they can't serve as colours. Whatever matches nothing becomes a
        // plain piece, without a colour if its letter is unknown.
        PieceParameter piece = parts[0] switch
        {
            "." => new() { PieceData = new(PieceColor.None, PieceType.Normal), IsEmpty = true },
            "*" => new() { PieceData = new(PieceColor.None, PieceType.Fire) },
            "^" => new() { PieceData = new(PieceColor.None, PieceType.TrapCone) },
            "&" => new() { PieceData = new(PieceColor.None, PieceType.Fall) },
            "%" => new() { PieceData = new(PieceColor.None, PieceType.TrapSmoke), PieceUniqueParameter = new TrapSmokeParameter(1) },
            ['D', ..] => new() { PieceData = new(PieceColor.None, PieceType.TrapDrum), PieceUniqueParameter = new TrapDrumParameter(strength) },
            ['C', ..] => new() { PieceData = new(PieceColor.None, PieceType.TrapWoodenBox), PieceUniqueParameter = new TrapWoodenBoxParameter(strength) },
            [_, 'v'] => new() { PieceData = new(color, PieceType.KickVertical) },
            [_, 'h'] => new() { PieceData = new(color, PieceType.KickHorizontal) },
            [_, 'p'] => new() { PieceData = new(color, PieceType.Punch) },
            _ => new() { PieceData = new(color, PieceType.Normal) },
        };
        return parts.Length > 1 ? piece with { PieceStatusParameters = [new ChainStatusParameter(int.Parse(parts[1]))] } : piece;
    }

    /// <summary>
    /// Expects a capital letter; the caller converts it, so "r" and "R" mean the same.
    /// </summary>
    static PieceColor ColorOf(char letter) => letter switch
    {
        'B' => PieceColor.Blue,
        'G' => PieceColor.Green,
        'P' => PieceColor.Purple,
        'R' => PieceColor.Red,
        'Y' => PieceColor.Yellow,
        _ => PieceColor.None,
    };
}
