using System.Text.Json.Nodes;

namespace Kestrune;

/// <summary>A payment made outside the app, whose goods wait to be claimed.</summary>
public sealed record ExternalPaymentRewardResponse(
    string TransactionId, int Price, DateTime PurchaseDate, IReadOnlyList<ExternalPaymentItemResponse> Items);

public sealed record ExternalPaymentItemResponse(int OapProductId, int Count, string UnitLabel);

public static class ExternalPaymentRewardResponseHelper
{
    public static ExternalPaymentRewardResponse MarshalExternalPaymentReward(JsonNode? json) => new(
        json.Text(ResponseParamKey.Trsc),
        json.Int(ResponseParamKey.Prc),
        json.Text(ResponseParamKey.Pcdt).ToDateTime(),
        [.. json![ResponseParamKey.Opdl]!.AsArray().Select(ExternalPaymentItemResponseHelper.MarshalItem)]);
}

public static class ExternalPaymentItemResponseHelper
{
    public static ExternalPaymentItemResponse MarshalItem(JsonNode? json) =>
        new(json.Int(ResponseParamKey.Opd), json.Int(ResponseParamKey.Am), json.Text(ResponseParamKey.Lce));
}
