namespace Ostra.InGame;

/// <summary>What stands on a cell of the board. Stored as numbers in stages and skills.</summary>
public enum PieceType
{
    None = 0,
    Normal = 1,
    KickVertical = 2,
    KickHorizontal = 3,
    Punch = 4,
    Fire = 5,
    PunchKick = 6,
    PunchPunchVertical = 7,
    PunchPunchHorizontal = 8,
    KickKick = 9,
    FireKick = 10,
    FirePunch = 11,
    FireFire = 12,
    CharaSkill = 13,
    FireCharaSkill = 14,
    Fall = 15,
    TrapDrum = 16,
    TrapCone = 17,
    TrapWoodenBox = 18,
    /// <summary>The 2 by 2 drum as a whole; the board holds its four <see cref="TrapLargeDrumCell"/>.</summary>
    TrapLargeDrum = 19,
    TrapLargeDrumCell = 20,
    TrapTaiyakiMaker = 21,
    TrapSmoke = 22,
}
