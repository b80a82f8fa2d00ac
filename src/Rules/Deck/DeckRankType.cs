/*
 * Numbers the ranks by their position in the list and turns their names into display text.
 */
namespace Ostra;

/// <summary>The rank of a team, from 1 to 108. Stored as numbers.</summary>
public enum DeckRankType
{
    /// <summary>
    /// Only G has an explicit number, so order matters: SSPlus is 18, RG 19, RSS9 108. Inserting a
    /// rank would shift the stored numbers after it.
    /// </summary>
    G = 1, GPlus, F, FPlus, E, EPlus, D, DPlus, C, CPlus, B, BPlus, A, APlus, S, SPlus, SS, SSPlus,
    RG, RG1, RG2, RG3, RG4, RG5, RG6, RG7, RG8, RG9,
    RF, RF1, RF2, RF3, RF4, RF5, RF6, RF7, RF8, RF9,
    RE, RE1, RE2, RE3, RE4, RE5, RE6, RE7, RE8, RE9,
    RD, RD1, RD2, RD3, RD4, RD5, RD6, RD7, RD8, RD9,
    RC, RC1, RC2, RC3, RC4, RC5, RC6, RC7, RC8, RC9,
    RB, RB1, RB2, RB3, RB4, RB5, RB6, RB7, RB8, RB9,
    RA, RA1, RA2, RA3, RA4, RA5, RA6, RA7, RA8, RA9,
    RS, RS1, RS2, RS3, RS4, RS5, RS6, RS7, RS8, RS9,
    RSS, RSS1, RSS2, RSS3, RSS4, RSS5, RSS6, RSS7, RSS8, RSS9,
}

public static class DeckRankTypes
{
    /// <summary>
    /// GPlus becomes "G+"; names without "Plus" stay unchanged.
    /// </summary>
    public static string DisplayName(this DeckRankType rank) => rank.ToString().Replace("Plus", "+");
}
