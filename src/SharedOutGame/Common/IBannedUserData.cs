namespace SharedOutGame.Common;

/// <summary>A player who is shut out.</summary>
public interface IBannedUserData
{
    string BannedId { get; }
}
