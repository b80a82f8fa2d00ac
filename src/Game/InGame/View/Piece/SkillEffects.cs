namespace Ostra.InGame.View.Piece;

using static Ostra.InGame.SkillShape;

/// <summary>What the skills of the couriers look and sound like, by the shape that they reach.</summary>
static class SkillEffects
{
    const string Folder = InGameAssetPaths.Effects.Skills.Base + "Ef_Kill_CharaSkill_";

    /// <summary>Whether the effect plays on each piece that is reached, instead of once for the whole area.</summary>
    public static bool IsScattered(SkillShape shape) =>
        shape is Checker13 or Checker25 or >= SkillShape.Random and <= RandomDelete8 or RandomChangePunch or RandomChangeKick;

    public static string PathOf(SkillShape shape) => Folder + (shape switch
    {
        RandomDelete5 or RandomDelete6 or RandomDelete7 or RandomDelete8 => "Random",
        HeartBig => "001_001",
        HeartSmall => "001_002",
        HeartEllipseHorizontal31 => "001_003",
        HeartCircle37 => "001_004",
        Thunder => "002_001",
        DiagonalClaw => "003_001",
        LampSingleLine => "003_002",
        EggSmall => "004_001",
        AimingCircle => "004_002",
        FlowerCircle => "004_003",
        GoldenCloudCircle => "004_004",
        GoldenCloudHorizontalEllipse => "004_005",
        GoldenCloudVerticalEllipse => "004_006",
        SakuraCross => "006_001",
        ModernCross => "006_002",
        AimingCross => "006_003",
        GoldenCloudCross => "006_004",
        ModernVertical => "007_001",
        GoldenCloudVertical => "007_002",
        LampDoubleLine => "007_003",
        SakuraLine => "008_001",
        FlowerLine => "008_002",
        GoldenCloudHorizontal => "008_003",
        EggBig => "009_001",
        WaveLine => "010_001",
        WaveZigzag => "010_002",
        FireworksCircle => "011_001",
        FireworksEllipse => "011_002",
        YokaiCross => "012_001",
        YokaiVertical => "012_002",
        AmecomiDiagonal => "013_001",
        AmecomiStar => "013_002",
        RoseCircle => "014_001",
        RoseHorizontal => "014_002",
        SnowflakeBumpy => "015_001",
        SnowflakeCircle => "015_002",
        WingsAndPlumFiveRect => "016_001",
        WingsAndPlumCross => "016_002",
        GearCircle => "017_001",
        GearFourRect => "017_002",
        _ => shape.ToString(),
    });

    /// <summary>The special piece whose effect a skill borrows.</summary>
    public static PieceType? SpecialPieceOf(SkillShape shape) => shape switch
    {
        KickHorizontal => PieceType.KickHorizontal,
        KickVertical => PieceType.KickVertical,
        Punch => PieceType.Punch,
        _ => null,
    };

    public static string? SoundOf(SkillShape shape) => NameOf(shape) is { } name ? Shared.Audio.SoundCatalogue.Se.Root + name : null;

    static string? NameOf(SkillShape shape) => shape switch
    {
        Horizontal8 or Vertical8 => "se_puzzle_skill_line_s",
        Square9 => "se_puzzle_skill_square_s",
        Cross9 or CrossDiagonal9 or CrossDiagonal13 => "se_puzzle_skill_cross_s",
        EllipseHorizontal11 or EllipseVertical11 => "se_puzzle_skill_ellipse_s",
        Rhombus13 => "se_puzzle_skill_rhombus_s",
        Checker13 => "se_puzzle_skill_check_s",
        Cross15 => "se_puzzle_skill_cross_m",
        SquareVertical15 or SquareHorizontal15 => "se_puzzle_skill_squareLine",
        Stripe17 or Border17 => "se_puzzle_skill_border_s",
        Circle21 => "se_puzzle_skill_circle_s",
        CrossDiagonal21 => "se_puzzle_skill_crossline_s",
        Horizontal24 or Vertical24 => "se_puzzle_skill_line_m",
        Square25 or Rhombus25 => "se_puzzle_skill_rhombus_m",
        Checker25 => "se_puzzle_skill_check_m",
        EllipseHorizontal31 or EllipseVertical31 => "se_puzzle_skill_ellipse_m",
        CrossDiagonal33 or SakuraCross => "se_puzzle_skill_crossline_m",
        Stripe33 or Border33 or SakuraLine => "se_puzzle_skill_border_m",
        Circle37 => "se_puzzle_skill_circle_m",
        Square49 => "se_puzzle_skill_square_l",
        SkillShape.Random or RandomDelete5 or RandomDelete6 or RandomDelete7 or RandomDelete8 => "se_puzzle_skill_random",
        RandomChange or RedToBlue6 => "se_puzzle_skill_randomChange",
        KickVertical or KickHorizontal => "se_puzzle_kick",
        Punch => "se_puzzle_punch",
        HeartSmall or HeartCircle37 => "se_puzzle_skill_heartSmall",
        HeartBig or HeartEllipseHorizontal31 or FlowerCircle or FlowerLine => "se_puzzle_skill_heartBig",
        Thunder => "se_puzzle_skill_thunder",
        DiagonalClaw => "se_puzzle_skill_scratch",
        // The names of these two sound files are swapped.
        EggSmall => "se_puzzle_skill_eggbig",
        EggBig => "se_puzzle_skill_eggsmall",
        ModernVertical => "se_puzzle_skill_modern_vertical",
        ModernCross => "se_puzzle_skill_modern_cross",
        AimingCross => "se_puzzle_skill_lockon2",
        AimingCircle => "se_puzzle_skill_lockon1",
        >= GoldenCloudCircle and <= GoldenCloudVerticalEllipse => "se_puzzle_skill_japan",
        LampDoubleLine => "se_puzzle_lamp_double",
        LampSingleLine => "se_puzzle_lamp_single",
        WaveLine or WaveZigzag => "se_puzzle_skill_wave",
        FireworksCircle => "se_puzzle_skill_firework",
        FireworksEllipse => "se_puzzle_skill_firework2",
        YokaiCross => "se_puzzle_skill_karasu",
        YokaiVertical => "se_puzzle_skill_kitsunebi",
        AmecomiDiagonal => "se_puzzle_skill_amecomi1",
        AmecomiStar => "se_puzzle_skill_amecomi2",
        RoseCircle => "se_puzzle_skill_rose1",
        RoseHorizontal => "se_puzzle_skill_rose2",
        SnowflakeBumpy or SnowflakeCircle => "se_puzzle_skill_snow",
        WingsAndPlumFiveRect or WingsAndPlumCross => "se_puzzle_skill_hanetsuki",
        GearCircle or GearFourRect => "se_puzzle_skill_gear",
        _ => null,
    };
}
