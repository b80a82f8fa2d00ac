/*
 * Turns one JSON entry into a player's profile; FetchTrendUsers reads its list with it, and
 * LikedUser.Read passes it the node that also holds the like's id.
 */
using System.Text.Json.Nodes;

namespace Kestrune;

/// <summary>A trending player, or one who liked the current player.</summary>
public sealed record UserResponse(
    string Nickname,
    DateTime LastLoginAt,
    DateTime UserFirstRegisteredAt,
    string DisplayableUserId,
    string Thumbnail,
    int UserLevel,
    int Title,
    int DeckPower,
    int HighestDeckPower,
    bool IsFriend,
    bool SentGoodToday)
{
    /// <summary>
    /// Defaults differ from those of FriendResponse: dates use the Unix epoch, and deck powers 0
    /// instead of 1. A flag is true only for the number 1.
    /// </summary>
    public static UserResponse Read(JsonNode? json) => new(
        json.Text(ResponseParamKey.Ncn),
        json.Text(ResponseParamKey.Lgt).ToDateTime(DateTime.UnixEpoch),
        json.Text(ResponseParamKey.Gst).ToDateTime(DateTime.UnixEpoch),
        json.Text(ResponseParamKey.Gtod),
        json.Text(ResponseParamKey.Thb, "1"),
        json.Int(ResponseParamKey.Lv, "1"),
        json.Int(ResponseParamKey.Elm, "1"),
        json.Int(ResponseParamKey.Dcp, "0"),
        json.Int(ResponseParamKey.Trp, "0"),
        json.Int(ResponseParamKey.Ifd, "0") == 1,
        json.Int(ResponseParamKey.Igd, "0") == 1);
}
