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
public sealed class OfferWallService(BackendData data, GameService game)
{
    /// <summary>A partner's ad with its question, in one language.</summary>
    /// <param name="Right">The number of the right answer, counted from 1.</param>
    sealed record Offer(string Id, int Gems, int Right, int Language, string Partner, string Advert, string Question, string[] Answers);

    const string Path = "/offers";

    /// <summary>The item type of free gems.</summary>
    const int FreeGems = 7;

    static readonly TimeSpan GiftLifetime = TimeSpan.FromDays(90);

    /// <summary>How much earlier a gift becomes valid, so that it arrives at once even if the player's clock is slow.</summary>
    static readonly TimeSpan ClockTolerance = TimeSpan.FromHours(1);

    static readonly Offer[] Offers = [.. Rows("offers.tsv").Select(row =>
        new Offer(row[0], int.Parse(row[1], CultureInfo.InvariantCulture), int.Parse(row[2], CultureInfo.InvariantCulture),
            int.Parse(row[3], CultureInfo.InvariantCulture), row[4], row[5], row[6], row[7..]))];

    /// <summary>For each word its key, then the text in each language.</summary>
    static readonly string[][] Words = Rows("words.tsv");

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
        var isSigned = CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(Digest(id, data.Settings)),
            Encoding.UTF8.GetBytes(query["digest"] ?? ""));
        return isSigned ? game.Locked(() => AnswerPlayer(id, query["offer"], query["answer"])) : Http.Status(HttpStatusCode.Forbidden);
    }

    /// <param name="offerId">The offer whose question the player has answered, or null.</param>
    HttpResponseMessage AnswerPlayer(string id, string? offerId, string? answer)
    {
        if (data.Players.Find(id) is not { Account: { } account } player) return Http.Status(HttpStatusCode.NotFound);
        var language = Math.Clamp(account.Language, 1, 4);
        var month = data.Clock.Now.ToString("yyyyMM", CultureInfo.InvariantCulture);
        var news = "";
        var open = Offers.Where(offer => offer.Language == language && !account.Grants.Exists(grant => grant.Id == offer.Id + month)).ToList();
        if (open.Find(offer => offer.Id == offerId) is { } answered)
        {
            var isRight = $"{answered.Right}" == answer;
            news = Word(isRight ? "right" : "wrong", language, answered.Gems);
            if (isRight)
            {
                account.Grants.Add(new(GrantKind.OfferWall, answered.Id + month, Word("gift", language, answered.Partner),
                    ItemType: FreeGems, ItemId: 0, ItemAmount: answered.Gems, ValidateId: 0,
                    Start: data.Clock.Now - ClockTolerance, End: data.Clock.Now + GiftLifetime));
                data.Players.Save(player);
                open.Remove(answered);
            }
        }
        return Http.Bytes(Encoding.UTF8.GetBytes(Page(open, news, language, AddressFor(data.Settings, id)).ToString()), "text/html");
    }

    static XElement Page(List<Offer> open, string news, int language, string address)
    {
        if (news.Length == 0) news = Word(open.Count > 0 ? "intro" : "none", language);
        var body = new XElement("body", new XElement("p", news));
        foreach (var offer in open)
        {
            body.Add(new XElement("h1", Word("offer", language, offer.Gems, offer.Partner)), new XElement("p", offer.Advert),
                new XElement("p", offer.Question));
            body.Add(offer.Answers
                .Select((answer, i) => new XElement("a", new XAttribute("href", $"{address}&offer={offer.Id}&answer={i + 1}"), answer)));
        }
        return new("html", body);
    }

    static string Word(string key, int language, params object[] values) =>
        string.Format(CultureInfo.InvariantCulture, Words.First(row => row[0] == key)[language], values);

    static string[][] Rows(string file)
    {
        using var reader = new StreamReader(typeof(OfferWallService).Assembly.GetManifestResourceStream(file)!);
        return [.. reader.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries).Skip(1).Select(line => line.Split('\t'))];
    }
}
