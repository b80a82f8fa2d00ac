using System.Text.Json.Nodes;
using Kestrune;

namespace LocalBackend;

static class LikeOperations
{
    public static readonly Operation[] All =
    [
        new("/api/sgd", Send),
        new("/api/ggrl", Respond: WriteReceivedLikes),
        new("/api/rugrd", TakeGift, WriteCounters, IsPayment: true, IsLasting: true),
    ];

    static void Send(Exchange exchange)
    {
        var other = exchange.Town.Players.Find(exchange.Form.Secret(RequestParamKey.Gtod))
            ?? throw new RefusedException(ErrorType.GoodNofFoundUserError, "there is no such player");
        if (other == exchange.Player) throw new RefusedException(ErrorType.GoodNotMyselfError, "nobody can like their own hideout");
        if (People.HasLikedToday(exchange, other.Id)) throw new RefusedException(ErrorType.GoodAlreadySendError, "one like a day");
        var today = exchange.Town.Clock.Today;
        var given = exchange.Account.Likes.GivenOn;
        foreach (var old in given.Where(entry => entry.Value != today).Select(entry => entry.Key).ToArray()) given.Remove(old);
        given[other.Id] = today;
        other.LikeCount++;
        other.Account?.Likes.Add(new(Guid.NewGuid().ToString("N"), exchange.Player.Id, exchange.Now));
        exchange.Town.Players.Save(other);
    }

    static void WriteReceivedLikes(Exchange exchange)
    {
        exchange.Town.Life.CatchUp(exchange.Player, exchange.Now);
        WriteCounters(exchange);
        var summaries = new List<JsonNode>();
        foreach (var like in exchange.Account.Likes.Received)
        {
            if (exchange.Town.Players.Find(like.From) is not { } from) continue;
            var summary = People.Summary(exchange, from);
            summary[ResponseParamKey.Tugd] = like.Id;
            summaries.Add(summary);
        }
        exchange.Reply.List(ResponseParamKey.Gdl, summaries);
    }

    static void TakeGift(Exchange exchange)
    {
        exchange.Town.Life.CatchUp(exchange.Player, exchange.Now);
        BeginDay(exchange);
        var likes = exchange.Account.Likes;
        var settings = exchange.Town.Settings;
        if (likes.GiftsTaken >= Math.Min(Today(exchange) / settings.LikesForGift, settings.GiftsPerDay))
            throw new RefusedException(ErrorType.GoodAlreadyRewardedError, "no gift is waiting");
        likes.GiftsTaken++;
    }

    /// <summary>On a new day, keeps the gifts that the player has earned before but not taken, up to the limit for one day.</summary>
    static void BeginDay(Exchange exchange)
    {
        var likes = exchange.Account.Likes;
        var settings = exchange.Town.Settings;
        var clock = exchange.Town.Clock;
        if (likes.GiftDay == clock.Today) return;
        var earned = likes.Received.CountBy(like => clock.DayOf(like.At)).ToDictionary(day => day.Key, day => day.Value / settings.LikesForGift);
        var left = Math.Min(likes.GiftsKept + earned.GetValueOrDefault(likes.GiftDay), settings.GiftsPerDay) - likes.GiftsTaken;
        var since = earned.Where(day => day.Key > likes.GiftDay && day.Key < clock.Today).Sum(day => day.Value);
        likes.GiftsKept = Math.Min(Math.Max(left, 0) + since, settings.GiftsPerDay);
        likes.GiftDay = clock.Today;
        likes.GiftsTaken = 0;
    }

    /// <summary>Counts today's likes, and those of earlier days whose gifts haven't been taken yet.</summary>
    static int Today(Exchange exchange) =>
        exchange.Account.Likes.Received.Count(like => exchange.Town.Clock.DayOf(like.At) == exchange.Town.Clock.Today)
        + exchange.Account.Likes.GiftsKept * exchange.Town.Settings.LikesForGift;

    static void WriteCounters(Exchange exchange)
    {
        BeginDay(exchange);
        exchange.Reply.Secret(ResponseParamKey.Gdrg, new JsonObject
        {
            [ResponseParamKey.Gdc] = exchange.Player.LikeCount,
            [ResponseParamKey.Gdrp] = Today(exchange),
            [ResponseParamKey.Rpdnt] = exchange.Town.Settings.LikesForGift,
            [ResponseParamKey.Rwvct] = exchange.Account.Likes.GiftsTaken,
            [ResponseParamKey.Rwam] = exchange.Town.Settings.GiftsPerDay,
        });
    }
}
