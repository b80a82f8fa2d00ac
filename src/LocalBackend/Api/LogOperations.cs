using Kestrune;

namespace LocalBackend;

static class LogOperations
{
    public static readonly Operation[] All =
    [
        new("/api/act", exchange => exchange.Town.Log.Add(
            exchange.Now,
            exchange.Player.Id,
            exchange.Form.Secret(RequestParamKey.Actp),
            exchange.Form.List(RequestParamKey.Prms).Select(element => element?.ToString() ?? ""))),
    ];
}
