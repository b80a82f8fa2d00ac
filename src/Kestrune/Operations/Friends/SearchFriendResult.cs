/*
 * Builds the profile shown for a search from the player's JSON and the status sent with it.
 * SearchFriend's decorator calls Read, which starts from the shared NotFound record and replaces
 * its values in one or two steps, depending on the status.
 */
using System.Text.Json.Nodes;

namespace Kestrune;

/// <summary>The player found by a search.</summary>
public sealed record SearchFriendResult(
    string Nickname,
    DateTime LastLoginAt,
    DateTime UserFirstRegisteredAt,
    string DisplayableFriendId,
    string Thumbnail,
    int UserLevel,
    int Title,
    int DeckPower,
    int HighestDeckPower)
{
    /// <summary>Nobody was found: the figures are placeholders.</summary>
    static readonly SearchFriendResult NotFound = new("", default, default, "", "1", 1, 1, 99, 99);

    public static SearchFriendResult Read(JsonNode? json, FriendParamStatusType status)
    {
        // The with expression makes a copy, so the shared NotFound record stays unchanged.
        var result = NotFound with
        {
            Nickname = json.Text(ResponseParamKey.Ncn),
            LastLoginAt = json.Text(ResponseParamKey.Lgt).ToDateTime(default),
            UserFirstRegisteredAt = json.Text(ResponseParamKey.Gst).ToDateTime(default),
            DisplayableFriendId = json.Text(ResponseParamKey.Gtod),
        };
        // These two statuses keep the placeholders: thumbnail "1", level and title 1, both deck
        // powers 99.
        if (status is FriendParamStatusType.Invalid or FriendParamStatusType.NoUser) return result;
        return result with
        {
            Thumbnail = json.Text(ResponseParamKey.Thb),
            UserLevel = json.Int(ResponseParamKey.Lv),
            Title = json.Int(ResponseParamKey.Elm),
            DeckPower = json.Int(ResponseParamKey.Dcp),
            HighestDeckPower = json.Int(ResponseParamKey.Trp),
        };
    }
}
