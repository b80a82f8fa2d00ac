/*
 * Finds the pictures and templates of the board by putting together their paths from piece types,
 * colours, warps and ranks. LoadForScene takes the path of a single picture, while LoadFromSheet
 * takes a sheet and the name of one sprite in it. The names here must match the assets exactly,
 * and the compiler can't check them, so renaming an asset or an enum member that goes into a name
 * has to be followed up here.
 */
using Ostra.InGame;

namespace Ostra;

partial class ResourceLoader
{
    /// <summary>
    /// Pieces and BoardPieces are folders and end with a slash. Common and Warps are sheets, so
    /// sprites in them are passed as a second argument.
    /// </summary>
    const string Pieces = "Sprite/Piece/Thumb_128/", BoardPieces = "Sprite/InGame/Piece/", Common = "Sprite/Common/Common",
        Warps = BoardPieces + "Gimmick/piece_gimmick_warp";
    /// <summary>
    /// Used if no row is found for the stage.
    /// </summary>
    const int StandardBackground = 10010;

    /// <summary>Returns the picture of a board cell for lists: of its chain, paint or plate if it has one, otherwise of its piece.</summary>
    public static Sprite? LoadPieceThumbSprite(PieceData piece, GimmickType gimmick = GimmickType.None,
        PieceStatusType status = PieceStatusType.None)
    {
        // The order decides what a cell with several layers shows: a chain hides a paint or plate,
        // and these hide the piece.
        if (status == PieceStatusType.Chain) return LoadFromSheet(BoardPieces + "Status/piece_status_chain", "piece_status_chain_01");
        if (gimmick is GimmickType.Paint or GimmickType.Plate) return LoadForScene($"{BoardPieces}Gimmick/piece_gimmick_{Lower(gimmick)}");

        var color = Lower(piece.Color);
        // Several pieces have one picture for each colour and another without a colour, whose name
        // leaves the colour out.
        var isColoured = piece.Color != PieceColor.None;
        // Sheet and sprite name are separate because they can differ, as for the large drum. For a
        // drum whose colour reads blue, the sprite is piece_trap_drum_blue_01, and without a
        // colour piece_trap_drum_01.
        Sprite? Trap(string sheet, string name) =>
            LoadFromSheet($"{BoardPieces}Trap/{sheet}", isColoured ? $"{name}_{color}_01" : $"{name}_01");
        // Coloured kicks differ by direction, 01 for vertical and 02 for horizontal, but share one
        // picture without a colour. A type that isn't listed falls to the last case and is shown
        // as a plain piece of its colour, so a new special type needs its own case.
        return piece.Type switch
        {
            PieceType.KickVertical =>
                LoadForScene(isColoured ? $"{Pieces}piece_special_kick_{color}_01_thumb" : $"{Pieces}piece_special_kick_thumb"),
            PieceType.KickHorizontal =>
                LoadForScene(isColoured ? $"{Pieces}piece_special_kick_{color}_02_thumb" : $"{Pieces}piece_special_kick_thumb"),
            PieceType.Punch => LoadForScene(isColoured ? $"{Pieces}piece_special_punch_{color}_thumb" : $"{Pieces}piece_special_punch_thumb"),
            PieceType.Fire => LoadForScene(Pieces + "piece_special_spirit_thumb"),
            PieceType.PunchKick => LoadForScene(Pieces + "piece_set_special_punchkick_thumb"),
            PieceType.PunchPunchVertical or PieceType.PunchPunchHorizontal => LoadForScene(Pieces + "piece_set_special_punchpunch_thumb"),
            PieceType.KickKick => LoadForScene(Pieces + "piece_set_special_kickkick_thumb"),
            PieceType.FireKick => LoadForScene(Pieces + "piece_set_special_kickspirit_thumb"),
            PieceType.FirePunch => LoadForScene(Pieces + "piece_set_special_punchspirit_thumb"),
            PieceType.Fall => LoadForScene(BoardPieces + "Fall/piece_fall_clover"),
            PieceType.TrapDrum => Trap("piece_trap_drum", "piece_trap_drum"),
            PieceType.TrapCone => LoadForScene(BoardPieces + "Trap/piece_trap_cone"),
            PieceType.TrapWoodenBox => Trap("piece_trap_box", "piece_trap_box"),
            PieceType.TrapLargeDrum => Trap("piece_trap_big_drum_01", "piece_trap_big_drum"),
            PieceType.TrapTaiyakiMaker => LoadForScene(BoardPieces + "Trap/piece_trap_taiyaki"),
            PieceType.TrapSmoke => LoadFromSheet(BoardPieces + "Trap/piece_trap_smoke", "piece_trap_smoke_01"),
            _ => LoadForScene($"{Pieces}piece_{color}_thumb"),
        };
    }

    /// <summary>Returns the path without "Sprite/", for use in texts that contain pictures.</summary>
    public static string GetPieceColorThumbPath(PieceColor pieceColor) => pieceColor is >= PieceColor.Blue and <= PieceColor.Yellow
        ? $"Piece/Thumb_128/piece_{Lower(pieceColor)}_thumb"
        : throw new ArgumentOutOfRangeException(nameof(pieceColor), "想定していない値が入力されました (unexpected value)");

    /// <param name="size">"s" or "m".</param>
    public static Sprite? LoadPieceOutlineIcon(PieceColor color, string size = "s") =>
        LoadFromSheet(Common, $"icon_piece_{Lower(color)}_{size}_outline");
    /// <summary>
    /// Comes from the same sheet as the outlined icon, but its name has no outline ending and its
    /// size is fixed.
    /// </summary>
    public static Sprite? LoadPieceMediumIcon(PieceColor color) => LoadFromSheet(Common, $"icon_piece_{Lower(color)}_m");

    /// <summary>
    /// Returns the whole sheet. The methods below pick single sprites from the same sheet by name.
    /// </summary>
    public static Sprite[] LoadWarpSpriteSheet() => LoadSheet(Warps);
    public static Sprite? LoadWarpForegroundSprite(string warp) => LoadFromSheet(Warps, "piece_gimmick_warp_fg_" + warp);
    public static Sprite? LoadWarpLightSprite(string warp) => LoadFromSheet(Warps, "piece_gimmick_warp_light_" + warp);
    public static Sprite? LoadWarpAllSprite(string warp) => LoadFromSheet(Warps, "piece_gimmick_warp_all_" + warp);
    /// <summary>
    /// Appends the warp directly, without the fg, light or all that the three methods above put
    /// before it. In all four the text is used as given, so its case must match the sheet.
    /// </summary>
    public static Sprite? LoadWarpSprite(string warp) => LoadFromSheet(Warps, "piece_gimmick_warp_" + warp);
    /// <summary>
    /// Unlike the warp sprites, each line is a template with its own path.
    /// </summary>
    public static Template? LoadWarpLineTemplate(string warp) => LoadTemplateForScene("Prefab/InGame/Piece/Gimmick/Piece_Gimmick_Warp_Line_" + warp);

    /// <summary>
    /// Ranks may be passed in either case: S becomes icon_stagerank_s.
    /// </summary>
    public static Sprite? LoadStageRankSprite(string rank) => LoadForScene("Sprite/StageRank/icon_stagerank_" + rank.ToLowerInvariant());
    /// <summary>
    /// The map has its own version of the icon, inside a sheet and with the ending _58, so S
    /// becomes icon_stagerank_s_58.
    /// </summary>
    public static Sprite? LoadStageRankMapSprite(string rank) =>
        LoadFromSheet("Sprite/OutGame/Home/Map_Object", $"icon_stagerank_{rank.ToLowerInvariant()}_58");

    /// <summary>The background behind the enemies of a stage.</summary>
    public static Sprite? LoadEnemyBackgroundSprite(StageKey stage) =>
        LoadForScene($"Sprite/InGame/Bg/EnemyBg/enemy_bg_{StageKind.Of(stage.Type).FindRow(stage)?.BackGroundImageId ?? StandardBackground:00000}");
}
