using System.Net;

namespace Ostra.OutGame.Web;

/// <summary>
/// Repairs the offer wall's links for the system's browser: they have a scheme of their own, and the return address in them isn't escaped.
/// </summary>
public static class RewardLinkRewriter
{
    public const string Scheme = "offerreward";

    public static string Rewrite(string link)
    {
        const string WayBack = "&back_to=";
        var target = link.Replace(Scheme, Uri.UriSchemeHttps, StringComparison.Ordinal);
        var at = target.IndexOf(WayBack, StringComparison.Ordinal);
        if (at < 0) return target;
        var head = target[..at];
        var rest = target[(at + WayBack.Length)..];
        var words = TakeLast("&_kw=");
        var shop = TakeLast("&sp_id=");
        var digest = TakeLast("&digest=");
        if (rest.IndexOfAny([':', '/', '?', '&']) < 0) return target;
        return $"{head}{WayBack}{WebUtility.UrlEncode(rest)}&digest={digest}&sp_id={shop}{(words.Length > 0 ? "&_kw=" + WebUtility.UrlEncode(words) : "")}";

        string TakeLast(string key)
        {
            var start = rest.LastIndexOf(key, StringComparison.Ordinal);
            if (start < 0) return "";
            var value = rest[(start + key.Length)..];
            rest = rest[..start];
            return value;
        }
    }
}
