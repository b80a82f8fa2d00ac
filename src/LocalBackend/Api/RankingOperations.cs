using System.Text.Json.Nodes;
using Kestrune;

namespace LocalBackend;

static class RankingOperations
{
    const int MaxPageSize = 1_000;

    public static readonly Operation[] All =
    [
        new("/api/grbrg", Join),
        new("/api/grbsds", SendScore),
        new("/api/grbgrwo", Respond: WriteOwnPlace),
        new("/api/grbgrl", Respond: WritePage),
        new("/api/grbgrfds", Respond: WriteFriends),
    ];

    static void Join(Exchange exchange)
    {
        var eventId = exchange.Form.Int(RequestParamKey.Evid);
        if (RankingOf(exchange).Contains(exchange.Player.Id))
            throw new RefusedException(ErrorType.RankingRegistAlreadyRegistedError, "joined already");
        exchange.Data.Rankings.Set(eventId, exchange.Player, 0, exchange.Now);
    }

    static void SendScore(Exchange exchange)
    {
        var eventId = exchange.Form.Int(RequestParamKey.Evid);
        var score = exchange.Form.Long(RequestParamKey.Grs);
        var best = Joined(exchange).ScoreOf(exchange.Player.Id);
        if (exchange.Data.RankingRules.Find(eventId)?.Accepts(score, exchange.Now) != true)
            throw new RefusedException(ErrorType.RankingSendScoreInvalidScoreError, "no such score is possible");
        if (score > best)   // an old score that arrives late changes nothing
        {
            exchange.Data.Rankings.Set(eventId, exchange.Player, score, exchange.Now);
        }
    }

    static void WriteOwnPlace(Exchange exchange)
    {
        var ranking = Joined(exchange);
        var place = ranking.PlaceOf(exchange.Player.Id);
        exchange.Reply
            .Secret(ResponseParamKey.Grk, place.Rank)
            .Secret(ResponseParamKey.Grs, place.Score)
            .Secret(ResponseParamKey.Pn, ranking.Count);
    }

    static void WritePage(Exchange exchange)
    {
        var first = exchange.Form.Int(RequestParamKey.Grrm);
        var last = exchange.Form.Int(RequestParamKey.Grrx);
        if (last < first || last < 1) throw new RefusedException(ErrorType.RankingInvalidatedPageIndexError, "no such ranks");
        first = Math.Max(first, 1);
        last = (int)Math.Min(last, first + (long)MaxPageSize - 1);
        exchange.Reply.List(ResponseParamKey.Rkl, Rows(exchange, RankingOf(exchange).Places(first, last)));
    }

    static void WriteFriends(Exchange exchange)
    {
        var ranking = RankingOf(exchange);
        var friends = exchange.Account.Bonds.Where(bond => bond.Value.Kind == BondKind.Friends).Select(bond => bond.Key);
        var places = friends.Append(exchange.Player.Id).Where(ranking.Contains).Select(ranking.PlaceOf);
        exchange.Reply.List(ResponseParamKey.Fkl, Rows(exchange, places.OrderBy(place => place.Rank)));
    }

    static IEnumerable<JsonNode> Rows(Exchange exchange, IEnumerable<RankingPlace> places) =>
        from place in places
        let player = exchange.Data.Players.Find(place.PlayerId)
        where player is not null
        select new JsonObject
        {
            [ResponseParamKey.Gtod] = player.Id,
            [ResponseParamKey.Ncn] = player.Profile.Nickname,
            [ResponseParamKey.Thb] = player.Profile.Thumbnail,
            [ResponseParamKey.Lv] = player.Profile.Level,
            [ResponseParamKey.Elm] = player.Profile.Title,
            [ResponseParamKey.Dcp] = player.Profile.DeckPower,
            [ResponseParamKey.Grk] = place.Rank,
            [ResponseParamKey.Grs] = place.Score,
        };

    /// <summary>Refuses events that don't exist, because each new ranking is filled with scores of simulated players.</summary>
    static Ranking RankingOf(Exchange exchange)
    {
        var eventId = exchange.Form.Int(RequestParamKey.Evid);
        if (eventId <= 0 || exchange.Data.RankingRules.Find(eventId) is null)
            throw new RefusedException(ErrorType.RankingRegistInvalidEventIdError, "there is no such event");
        return exchange.Data.Rankings.Of(eventId, exchange.Now);
    }

    static Ranking Joined(Exchange exchange)
    {
        var ranking = RankingOf(exchange);
        return ranking.Contains(exchange.Player.Id)
            ? ranking
            : throw new RefusedException(ErrorType.RankingNotRegistedUserError, "not in this ranking");
    }
}
