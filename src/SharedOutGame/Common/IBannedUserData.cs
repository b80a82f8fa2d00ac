namespace SharedOutGame.Common;

/// <summary>A banned player.</summary>
public interface IBannedUserData
{
    string BannedId { get; }
}
