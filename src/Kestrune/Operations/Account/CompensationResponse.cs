using System.Text.Json.Nodes;

namespace Kestrune;

/// <summary>A compensation that waits to be claimed.</summary>
public sealed record CompensationResponse(
    int CompensationId,
    string Message,
    int ItemType,
    int ItemId,
    int ItemAmount,
    int ValidateId,
    string StartDate,
    string EndDate,
    string VersionIos,
    string VersionAndroid);

public static class CompensationResponseHelper
{
    public static CompensationResponse MarshalCompensation(JsonNode? json) => new(
        json.Int(ResponseParamKey.Cmpsd),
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
