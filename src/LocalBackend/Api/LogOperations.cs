using Kestrune;

namespace LocalBackend;

static class LogOperations
{
    public static readonly Operation[] All =
    [
        // In `Respond`, not `Change`: the backend remembers the latest requests with a change, so that none is carried out
        // twice, and these are so many that they would push out all others.
        new("/api/act", Respond: exchange => exchange.Data.Log.Add(
            exchange.Now,
            exchange.Player.Id,
            exchange.Form.Secret(RequestParamKey.Actp),
            exchange.Form.List(RequestParamKey.Prms).Select(element => element?.ToString() ?? ""))),
    ];
}
