namespace Ostra.InGame;

/// <summary>Constant tables of the puzzle battle. This half: groups and combinations of pieces.</summary>
public static partial class InGameConst
{
    public static readonly IReadOnlyList<PieceColor> PieceColors =
        [PieceColor.Blue, PieceColor.Green, PieceColor.Purple, PieceColor.Red, PieceColor.Yellow];

    public static readonly PieceTypeSet TrapPieceTypes =
    [
        PieceType.TrapDrum, PieceType.TrapLargeDrumCell, PieceType.TrapCone,
        PieceType.TrapWoodenBox, PieceType.TrapTaiyakiMaker, PieceType.TrapSmoke,
    ];

    public static readonly PieceTypeSet FirePieceTypes =
        [PieceType.Fire, PieceType.FireFire, PieceType.FireKick, PieceType.FirePunch, PieceType.FireCharaSkill];

    public static readonly PieceTypeSet PunchPieceTypes =
        [PieceType.Punch, PieceType.PunchPunchHorizontal, PieceType.PunchPunchVertical];

    public static readonly PieceTypeSet KickPieceTypes =
        [PieceType.KickVertical, PieceType.KickHorizontal, PieceType.KickKick];

    /// <summary>Returns all fire, kick or punch pieces if the type is one of them, otherwise only the type itself.</summary>
    public static PieceTypeSet FamilyOf(PieceType type)
    {
        if (FirePieceTypes.Contains(type)) return FirePieceTypes;
        if (KickPieceTypes.Contains(type)) return KickPieceTypes;
        return PunchPieceTypes.Contains(type) ? PunchPieceTypes : [type];
    }

    public static readonly PieceTypeSet CharaSkillPieceTypes = [PieceType.CharaSkill, PieceType.FireCharaSkill];

    public static readonly PieceTypeSet BasicPieceTypes =
        [PieceType.Normal, PieceType.Punch, PieceType.KickHorizontal, PieceType.KickVertical, PieceType.Fire];

    /// <summary>What two special pieces become when they are swapped into one another, except for combinations with skill pieces.</summary>
    public static readonly PieceTypeSet CombinedPieceTypes =
    [
        PieceType.FireFire, PieceType.FireKick, PieceType.FirePunch, PieceType.PunchKick,
        PieceType.PunchPunchHorizontal, PieceType.PunchPunchVertical, PieceType.KickKick,
    ];

    /// <summary>The pieces that the move bonus sets off one by one.</summary>
    public static readonly PieceTypeSet MoveBonusPieceTypes =
        [PieceType.Fire, PieceType.Punch, PieceType.KickHorizontal, PieceType.KickVertical, PieceType.CharaSkill];

    /// <summary>Returns the piece that two swapped pieces combine to, in either order, or null if they don't combine.</summary>
    public static PieceType? CombinationOf(PieceType a, PieceType b) => (a < b ? (a, b) : (b, a)) switch
    {
        (PieceType.Fire, PieceType.Fire) => PieceType.FireFire,
        (PieceType.Punch, PieceType.Fire) => PieceType.FirePunch,
        (PieceType.KickVertical or PieceType.KickHorizontal, PieceType.Fire) => PieceType.FireKick,
        (PieceType.KickVertical or PieceType.KickHorizontal, PieceType.KickVertical or PieceType.KickHorizontal) => PieceType.KickKick,
        (PieceType.KickVertical or PieceType.KickHorizontal, PieceType.Punch) => PieceType.PunchKick,
        (PieceType.Punch, PieceType.Punch) => PieceType.PunchPunchHorizontal,
        (PieceType.Fire, PieceType.CharaSkill) => PieceType.FireCharaSkill,
        (PieceType.CharaSkill, PieceType.CharaSkill) => PieceType.CharaSkill,
        (PieceType.KickVertical or PieceType.KickHorizontal or PieceType.Punch, PieceType.CharaSkill) => PieceType.CharaSkill,
        _ => null,
    };

    /// <summary>How a piece of this type hits others.</summary>
    public static HitKind ToHitKind(PieceType source) => source switch
    {
        PieceType.KickVertical or PieceType.KickHorizontal => HitKind.Kick,
        PieceType.Punch => HitKind.Punch,
        PieceType.Fire => HitKind.Fire,
        PieceType.PunchKick => HitKind.PunchKick,
        PieceType.PunchPunchVertical or PieceType.PunchPunchHorizontal => HitKind.PunchPunch,
        PieceType.KickKick => HitKind.KickKick,
        PieceType.FireKick => HitKind.FireKick,
        PieceType.FirePunch => HitKind.FirePunch,
        PieceType.FireFire => HitKind.FireFire,
        _ => HitKind.None,
    };
}
