using Kestrune;

namespace LocalBackend;

static class LogOperations
{
    public static readonly Operation[] All =
    [
        // Changes nothing: there are so many that the backend would forget what else it has done.
        new("/api/act", Tell: exchange => exchange.Town.Log.Add(
            exchange.Now,
            exchange.Player.Id,
            exchange.Form.Secret(RequestParamKey.Actp),
            exchange.Form.List(RequestParamKey.Prms).Select(element => element?.ToString() ?? ""))),
    ];
}
