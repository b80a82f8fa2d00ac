namespace Ostra.InGame;

/// <summary>This half: texts, skill shapes, directions and normal pieces.</summary>
public static partial class InGameConst
{
    public static readonly IReadOnlyDictionary<PieceColor, string> PieceColorNames = new LocalizedTable<PieceColor>(new()
    {
        [PieceColor.Blue] = "in-game-const-piece-color-blue",
        [PieceColor.Green] = "in-game-const-piece-color-green",
        [PieceColor.Purple] = "in-game-const-piece-color-purple",
        [PieceColor.Red] = "in-game-const-piece-color-red",
        [PieceColor.Yellow] = "in-game-const-piece-color-yellow",
    });

    /// <summary>Texts for how much more often a skill makes a colour appear, by the level in the skill's row.</summary>
    public static readonly IReadOnlyDictionary<int, string> DropRateTexts = new LocalizedTable<int>(new()
    {
        [1] = "in-game-const-drop-piece-rate-up-value-small",
        [2] = "in-game-const-drop-piece-rate-up-value-medium",
        [3] = "in-game-const-drop-piece-rate-up-value-large",
    });

    /// <summary>Names of colours, by the number that master data has for them.</summary>
    public static readonly IReadOnlyDictionary<string, string> ColorTypeNames = new LocalizedTable<string>(new()
    {
        ["0"] = "in-game-const-color-type-none",
        ["1"] = "in-game-const-color-type-blue",
        ["2"] = "in-game-const-color-type-green",
        ["3"] = "in-game-const-color-type-purple",
        ["4"] = "in-game-const-color-type-red",
        ["5"] = "in-game-const-color-type-yellow",
    });

    public static readonly IReadOnlyList<SkillShape> RandomChangeShapes =
        [SkillShape.RandomChange, SkillShape.RandomChangePunch, SkillShape.RandomChangeKick];

    /// <summary>Above, below, right, left.</summary>
    public static readonly IReadOnlyList<BoardCell> NeighbourOffsets = [new(0, -1), new(0, 1), new(1, 0), new(-1, 0)];

    public static readonly IReadOnlyList<PieceData> NormalPieces =
    [
        new(PieceColor.Blue, PieceType.Normal), new(PieceColor.Green, PieceType.Normal), new(PieceColor.Purple, PieceType.Normal),
        new(PieceColor.Red, PieceType.Normal), new(PieceColor.Yellow, PieceType.Normal),
    ];
}
