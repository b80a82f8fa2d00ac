namespace Ostra.InGame;

/// <summary>
/// The cells that a courier's skill reaches. Master data names shapes by these numbers; some share their cells and
/// differ only in the effect that is shown.
/// </summary>
public enum SkillShape
{
    None = 0,
    Horizontal8, Vertical8, Square9, Cross9, CrossDiagonal9, EllipseHorizontal11, EllipseVertical11, Rhombus13, Checker13,
    CrossDiagonal13 = 10, Cross15, SquareVertical15, SquareHorizontal15, Stripe17, Border17, Circle21, CrossDiagonal21,
    Horizontal24, Vertical24,
    Square25 = 20, Rhombus25, Checker25, EllipseHorizontal31, EllipseVertical31, CrossDiagonal33, Stripe33, Border33, Circle37, Square49,
    Random = 30, RandomChange, RandomDelete5, RandomDelete6, RandomDelete7, RandomDelete8, KickVertical, KickHorizontal, Punch, RedToBlue6,
    HeartSmall = 40, HeartBig, Thunder, DiagonalClaw, HeartEllipseHorizontal31, HeartCircle37, SakuraLine, SakuraCross, EggSmall, EggBig,
    ModernVertical = 50, ModernCross, AimingCross, AimingCircle, FlowerCircle, FlowerLine, GoldenCloudCircle, GoldenCloudCross,
    GoldenCloudVertical, GoldenCloudHorizontal,
    GoldenCloudHorizontalEllipse = 60, GoldenCloudVerticalEllipse, LampDoubleLine, LampSingleLine, WaveLine, WaveZigzag, FireworksCircle,
    FireworksEllipse, YokaiCross, YokaiVertical,
    AmecomiDiagonal = 70, AmecomiStar, RoseCircle, RoseHorizontal, SnowflakeBumpy, SnowflakeCircle, WingsAndPlumFiveRect,
    WingsAndPlumCross, GearCircle, GearFourRect,
    RemoveGimmick = 80, RandomChangePunch, RandomChangeKick, AllDeletePiece, RemoveWoodenBox, RemoveDrum, RemoveCone,
}
