using System.Globalization;
using System.Net;
using System.Security.Cryptography;
using System.Text;
using System.Web;
using System.Xml.Linq;

namespace LocalBackend;

/// <summary>
/// Simulates an offer wall's service: partners of the town ask about their ads, and each right answer earns gems once
/// a month. As with a real one, a page is plain markup, and its address contains the player's id and a signature.
/// </summary>
public sealed class OfferWallService(Town town, GameService game)
{
    const string Path = "/offers";

    /// <summary>The item type of free gems.</summary>
    const int FreeGems = 7;

    static readonly TimeSpan GiftLifetime = TimeSpan.FromDays(90);

    /// <summary>How much earlier a gift becomes valid, so that it arrives at once even if the player's clock is slow.</summary>
    static readonly TimeSpan Slack = TimeSpan.FromHours(1);

    static readonly string[][] Offers = Rows("offers.tsv"), Words = Rows("words.tsv");

    public static bool Serves(string path) => path == Path;

    /// <summary>Returns a player's signed address. Only the backend knows the secret, so nobody can sign for another player.</summary>
    public static string AddressFor(BackendSettings settings, string playerId) =>
        $"{settings.OfferWallHost}{Path}?identifier={Uri.EscapeDataString(playerId)}&media_id={Uri.EscapeDataString(settings.OfferWallMediaId)}" +
        $"&digest={Digest(playerId, settings)}&_media_session=";

    static string Digest(string playerId, BackendSettings settings) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"{playerId};{settings.OfferWallMediaId};{settings.OfferWallKey}")));

    public HttpResponseMessage Answer(Uri address)
    {
        var query = HttpUtility.ParseQueryString(address.Query);
        var id = query["identifier"] ?? "";
        var isSigned = CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(Digest(id, town.Settings)),
            Encoding.UTF8.GetBytes(query["digest"] ?? ""));
        return !isSigned ? Http.Status(HttpStatusCode.Forbidden) : game.Locked(() =>
        {
            if (town.Players.Find(id) is not { Account: { } account } player) return Http.Status(HttpStatusCode.NotFound);
            var language = Math.Clamp(account.Language, 1, 4);
            var (month, news) = (town.Clock.Now.ToString("yyyyMM", CultureInfo.InvariantCulture), "");
            var open = Offers.Where(row => row[3] == $"{language}" && !account.Grants.Exists(grant => grant.Id == row[0] + month)).ToList();
            if (open.Find(row => row[0] == query["offer"]) is { } answered)
            {
                var isRight = answered[2] == query["answer"];
                news = Word(isRight ? "right" : "wrong", language, answered[1]);
                if (isRight)
                {
                    var gems = int.Parse(answered[1], CultureInfo.InvariantCulture);
                    account.Grants.Add(new(GrantKind.OfferWall, answered[0] + month, Word("gift", language, answered[4]), FreeGems, 0,
                        gems, 0, town.Clock.Now - Slack, town.Clock.Now + GiftLifetime));
                    town.Players.Save(player);
                    open.Remove(answered);
                }
            }
            return Http.Bytes(Encoding.UTF8.GetBytes(Page(open, news, language, AddressFor(town.Settings, id)).ToString()), "text/html");
        });
    }

    static XElement Page(List<string[]> open, string news, int language, string address)
    {
        var body = new XElement("body", new XElement("p", news.Length > 0 ? news : Word(open.Count > 0 ? "intro" : "none", language)));
        foreach (var row in open)
        {
            body.Add(new XElement("h1", Word("offer", language, row[1], row[4])), new XElement("p", row[5]), new XElement("p", row[6]));
            body.Add(row.Skip(7)
                .Select((answer, i) => new XElement("a", new XAttribute("href", $"{address}&offer={row[0]}&answer={i + 1}"), answer)));
        }
        return new("html", body);
    }

    static string Word(string key, int language, params string[] values) =>
        string.Format(CultureInfo.InvariantCulture, Words.First(row => row[0] == key)[language], values);

    static string[][] Rows(string file)
    {
        using var reader = new StreamReader(typeof(OfferWallService).Assembly.GetManifestResourceStream(file)!);
        return [.. reader.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries).Skip(1).Select(line => line.Split('\t'))];
    }
}
