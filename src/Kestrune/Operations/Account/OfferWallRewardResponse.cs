using System.Text.Json.Nodes;

namespace Kestrune;

/// <summary>A reward earned on an offer wall that waits to be claimed.</summary>
public sealed record OfferWallRewardResponse(
    string AchievedId,
    string Message,
    int ItemType,
    int ItemId,
    int ItemAmount,
    int ValidateId,
    string StartDate,
    string EndDate,
    string VersionIos,
    string VersionAndroid);

public static class OfferWallRewardResponseHelper
{
    public static OfferWallRewardResponse MarshalOfferWallReward(JsonNode? json) => new(
        json.Text(ResponseParamKey.Acvd),
        json.Text(ResponseParamKey.Dscm),
        json.Int(ResponseParamKey.Itp),
        json.Int(ResponseParamKey.Itd),
        json.Int(ResponseParamKey.Itv),
        json.Int(ResponseParamKey.Vtd),
        json.Text(ResponseParamKey.Stdt),
        json.Text(ResponseParamKey.Eddt),
        json.Text(ResponseParamKey.Vis),
        json.Text(ResponseParamKey.Via));
}
