namespace Ostra.InGame;

/// <summary>What hit a piece.</summary>
public enum HitKind
{
    None,
    Normal,
    Merge,
    Kick,
    Punch,
    Fire,
    PunchKick,
    PunchPunch,
    KickKick,
    FireKick,
    FirePunch,
    FireFire,
}
