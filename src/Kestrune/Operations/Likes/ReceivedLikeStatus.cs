using System.Text.Json.Nodes;

namespace Kestrune;

/// <summary>The player's likes and how far they are from the day's gift.</summary>
public sealed record ReceivedLikeStatus(
    int LikeCountUntilNow,
    int LikeCountToday,
    int LikeCountOfTodayNeededForGift,
    int ReceivedCountToday,
    int ReceiveLimitToday)
{
    public static ReceivedLikeStatus Read(JsonNode? json) => new(
        json.Int(ResponseParamKey.Gdc, "0"),
        json.Int(ResponseParamKey.Gdrp, "0"),
        json.Int(ResponseParamKey.Rpdnt, "0"),
        json.Int(ResponseParamKey.Rwvct, "0"),
        json.Int(ResponseParamKey.Rwam, "0"));
}
