using Kestrune;

namespace Ostra.Stores;

/// <summary>Another player, as the lists of hideouts show them.</summary>
/// <param name="UserId">The id that is shown to players, not the internal one.</param>
public sealed record SocialUser(string UserId, bool IsFriend, bool SentLikeToday, string Nickname, string Thumbnail, int Level, int Title,
    int DeckPower, int HighestDeckPower, DateTime LastLoginAt)
{
    public SocialUser(FriendModel friend)
        : this(friend.DisplayableFriendId, friend.IsFriend, friend.SentGoodToday, friend.Nickname, friend.Thumbnail, friend.Level,
            friend.Title, friend.DeckPower, friend.HighestDeckPower, friend.LastLoginAt)
    { }

    public SocialUser(UserResponse user)
        : this(user.DisplayableUserId, user.IsFriend, user.SentGoodToday, user.Nickname, user.Thumbnail, user.UserLevel, user.Title,
        user.DeckPower, user.HighestDeckPower, user.LastLoginAt)
    { }

    public SocialUser(OtherUserInformationModel user, bool isFriend, bool sentLikeToday)
        : this(user.DisplayableOtherUserId, isFriend, sentLikeToday, user.Nickname, user.Thumbnail,
        user.Level, user.Title, user.DeckPower, user.HighestDeckPower, user.LastLoginAt)
    { }
}
