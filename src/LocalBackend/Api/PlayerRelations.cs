using System.Text.Json.Nodes;
using Kestrune;

namespace LocalBackend;

/// <summary>How players are shown to one another.</summary>
static class PlayerRelations
{
    public static JsonNode Summary(Exchange exchange, Player other) => new JsonObject
    {
        [ResponseParamKey.Ncn] = other.Profile.Nickname,
        [ResponseParamKey.Lgt] = GameClock.Text(LastSeen(other, exchange.Now)),
        [ResponseParamKey.Gst] = GameClock.Text(other.RegisteredAt),
        [ResponseParamKey.Gtod] = other.Id,
        [ResponseParamKey.Thb] = other.Profile.Thumbnail,
        [ResponseParamKey.Lv] = other.Profile.Level,
        [ResponseParamKey.Elm] = other.Profile.Title,
        [ResponseParamKey.Dcp] = other.Profile.DeckPower,
        [ResponseParamKey.Trp] = other.Profile.HighestDeckPower,
        [ResponseParamKey.Ifd] = IsFriend(exchange.Account, other.Id) ? 1 : 0,
        [ResponseParamKey.Igd] = HasLikedToday(exchange, other.Id) ? 1 : 0,
    };

    public static DateTime LastSeen(Player other, DateTime now) =>
        other.Account is null ? SocialSimulation.LastSeen(other, now) : other.LastLoginAt;

    public static bool IsFriend(Account account, string id) => account.Bonds.GetValueOrDefault(id)?.Kind == BondKind.Friends;

    public static bool HasLikedToday(Exchange exchange, string id) =>
        exchange.Account.Likes.GivenOn.GetValueOrDefault(id) == exchange.Data.Clock.Today;

    public static bool IsFriendListFull(BackendData data, Account? account) =>
        account is not null && account.Bonds.Values.Count(bond => bond.Kind == BondKind.Friends) >= data.Settings.FriendLimit;

    public static FriendParamStatusType StatusOf(Exchange exchange, Player? other)
    {
        if (other is null) return FriendParamStatusType.NoUser;
        if (other == exchange.Player) return FriendParamStatusType.Invalid;
        return exchange.Account.Bonds.GetValueOrDefault(other.Id)?.Kind switch
        {
            BondKind.Friends => FriendParamStatusType.Friend,
            BondKind.Asked => FriendParamStatusType.RequestedTo,
            BondKind.WasAsked => FriendParamStatusType.RequestedFrom,
            _ when IsFriendListFull(exchange.Data, exchange.Account) => FriendParamStatusType.PlayerReachedMaxFriend,
            _ when IsFriendListFull(exchange.Data, other.Account) => FriendParamStatusType.TargetReachedMaxFriend,
            _ => FriendParamStatusType.Requestable,
        };
    }
}
