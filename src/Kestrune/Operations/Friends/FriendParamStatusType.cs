namespace Kestrune;

/// <summary>How another player stands to the current one.</summary>
public enum FriendParamStatusType
{
    Requestable,
    /// <summary>The current player has sent a request.</summary>
    RequestedTo,
    /// <summary>The other player has sent a request.</summary>
    RequestedFrom,
    Friend,
    PlayerReachedMaxFriend,
    TargetReachedMaxFriend,
    Invalid,
    NoUser,
}
