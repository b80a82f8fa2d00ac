namespace Kestrune;

/// <summary>Whether another player is a friend of the current one, or could become one.</summary>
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
