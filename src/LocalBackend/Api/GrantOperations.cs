using System.Text.Json.Nodes;
using Kestrune;

namespace LocalBackend;

/// <summary>Claims grants that wait in the account. The game itself hands out the goods; the backend only ensures that each is claimed once.</summary>
static class GrantOperations
{
    public static readonly Operation[] All =
    [
        new("/api/rccms", exchange => Claim(exchange, GrantKind.Compensation, RequestParamKey.Tvas, "cmpsd",
            ErrorType.ReceiveCompensationDuplicatedError, ErrorType.ReceiveCompensationNotRegisteredError), IsDurable: true),
        new("/api/rowrd", exchange => Claim(exchange, GrantKind.OfferWall, RequestParamKey.Rvas, "acvd",
            ErrorType.ReceiveOfferWallRewardDuplicatedError, ErrorType.ReceiveOfferWallRewardNotRegisteredError), IsDurable: true),
        new("/api/roapt", exchange => Claim(exchange, GrantKind.ExternalPayment, RequestParamKey.Rvtr, "trsc",
            ErrorType.ReceiveExternalPaymentRewardDuplicatedError, ErrorType.ReceiveExternalPaymentRewardNotRegisteredError),
            IsDurable: true),
        new("/api/gowad",
            Respond: exchange =>
                exchange.Reply.Secret(ResponseParamKey.Owad, OfferWallService.AddressFor(exchange.Data.Settings, exchange.Player.Id))),
    ];

    static void Claim(Exchange exchange, GrantKind kind, string key, string idKey, ErrorType duplicated, ErrorType unknown)
    {
        var grants = exchange.Account.Grants;
        var ids = exchange.Form.List(key).Select(element => element?.ToString() ?? "").Distinct();
        var claims = ids.Select(id => (Id: id, Index: grants.FindIndex(grant => grant.Kind == kind && grant.Id == id))).ToArray();
        var strange = Array.FindAll(claims, claim => claim.Index < 0);
        if (strange.Length > 0)
        {
            var details = new JsonArray([.. strange.Select(claim => (JsonNode)claim.Id)]);
            throw new RefusedException(unknown, "never granted", details.ToJsonString());
        }
        var settled = Array.FindAll(claims, claim => grants[claim.Index].ClaimedAt is not null);
        if (settled.Length > 0)
        {
            var details = new JsonArray([.. settled.Select(claim => new JsonObject { [idKey] = claim.Id })]);
            throw new RefusedException(duplicated, "claimed before", details.ToJsonString());
        }
        foreach (var (_, index) in claims) grants[index] = grants[index] with { ClaimedAt = exchange.Now };
    }
}
