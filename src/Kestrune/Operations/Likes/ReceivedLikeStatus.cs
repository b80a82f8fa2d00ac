using System.Text.Json.Nodes;

namespace Kestrune;

/// <summary>The player's likes, and the number and limit of the gifts taken for them today.</summary>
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
