using Kestrune;

namespace LocalBackend;

static class LogOperations
{
    public static readonly Operation[] All =
    [
        // Not a `Change`: these requests are so many that they would push all others out of the list of handled ones.
        new("/api/act", Respond: exchange => exchange.Town.Log.Add(
            exchange.Now,
            exchange.Player.Id,
            exchange.Form.Secret(RequestParamKey.Actp),
            exchange.Form.List(RequestParamKey.Prms).Select(element => element?.ToString() ?? ""))),
    ];
}
