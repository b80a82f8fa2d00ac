/*
 * Holds a detached copy of a player's login bonus record. CopyOf reads the values once, so later
 * changes to either object don't reach the other.
 */
namespace SharedOutGame.LoginBonus;

/// <summary>A copy of a record, for a preview that doesn't touch the stored one.</summary>
public sealed class PlayerLoginBonusSnapshot : IPlayerLoginBonus
{
    public int PrimaryIndex { get; set; }
    public int LoginBonusId { get; set; }
    public int LoginCount { get; set; }
    public string NextLoginValidateAt { get; set; } = "";
    public bool IsCompleted { get; set; }
    public int ViewResourceId { get; set; }

    /// <summary>
    /// A property added to this class has to be copied here too, or the copy keeps its default
    /// value.
    /// </summary>
    public static PlayerLoginBonusSnapshot CopyOf(IPlayerLoginBonus record) => new()
    {
        PrimaryIndex = record.PrimaryIndex,
        LoginBonusId = record.LoginBonusId,
        LoginCount = record.LoginCount,
        NextLoginValidateAt = record.NextLoginValidateAt,
        IsCompleted = record.IsCompleted,
        ViewResourceId = record.ViewResourceId,
    };
}
