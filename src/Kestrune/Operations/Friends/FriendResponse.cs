using System.Globalization;
using System.Text.Json.Nodes;

namespace Kestrune;

/// <summary>An entry of the friend list or of the list of friend requests.</summary>
public sealed record FriendResponse(
    string Nickname,
    DateTime LastLoginAt,
    DateTime UserFirstRegisteredAt,
    string DisplayableFriendId,
    string Thumbnail,
    int UserLevel,
    int Title,
    int DeckPower,
    int HighestDeckPower,
    bool IsFriend,
    bool SentGoodToday)
{
    /// <summary>One damaged entry must not cost the player the whole list, so every figure has a fallback.</summary>
    public static FriendResponse Read(JsonNode? json) => new(
        json.Text(ResponseParamKey.Ncn),
        json.Text(ResponseParamKey.Lgt).ToDateTime(default),
        json.Text(ResponseParamKey.Gst).ToDateTime(default),
        json.Text(ResponseParamKey.Gtod),
        json.Text(ResponseParamKey.Thb),
        ReadInt(json, ResponseParamKey.Lv, 1),
        ReadInt(json, ResponseParamKey.Elm, 1),
        ReadInt(json, ResponseParamKey.Dcp, 1),
        ReadInt(json, ResponseParamKey.Trp, 1),
        ReadInt(json, ResponseParamKey.Ifd, 0) == 1,
        ReadInt(json, ResponseParamKey.Igd, 0) == 1);

    static int ReadInt(JsonNode? json, string key, int fallback) =>
        int.TryParse(json.Text(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : fallback;
}
