using System.Text.Json.Nodes;
using Kestrune;

namespace LocalBackend;

static class LikeOperations
{
    public static readonly Operation[] All =
    [
        new("/api/sgd", Send),
        new("/api/ggrl", Respond: WriteReceivedLikes),
        new("/api/rugrd", TakeGift, WriteCounters, IsPayment: true, IsDurable: true),
    ];

    static void Send(Exchange exchange)
    {
        var other = exchange.Data.Players.Find(exchange.Form.Secret(RequestParamKey.Gtod))
            ?? throw new RefusedException(ErrorType.GoodNofFoundUserError, "there is no such player");
        if (other == exchange.Player) throw new RefusedException(ErrorType.GoodNotMyselfError, "nobody can like their own hideout");
        if (PlayerRelations.HasLikedToday(exchange, other.Id)) throw new RefusedException(ErrorType.GoodAlreadySendError, "one like a day");
        var today = exchange.Data.Clock.Today;
        var given = exchange.Account.Likes.GivenOn;
        foreach (var old in given.Where(entry => entry.Value != today).Select(entry => entry.Key).ToArray()) given.Remove(old);
        given[other.Id] = today;
        other.LikeCount++;
        other.Account?.Likes.Add(new(Guid.NewGuid().ToString("N"), exchange.Player.Id, exchange.Now));
        exchange.Data.Players.Save(other);
    }

    static void WriteReceivedLikes(Exchange exchange)
    {
        exchange.Data.Simulation.CatchUp(exchange.Player, exchange.Now);
        WriteCounters(exchange);
        var summaries = new List<JsonNode>();
        foreach (var like in exchange.Account.Likes.Received)
        {
            if (exchange.Data.Players.Find(like.From) is not { } from) continue;
            var summary = PlayerRelations.Summary(exchange, from);
            summary[ResponseParamKey.Tugd] = like.Id;
            summaries.Add(summary);
        }
        exchange.Reply.List(ResponseParamKey.Gdl, summaries);
    }

    static void TakeGift(Exchange exchange)
    {
        exchange.Data.Simulation.CatchUp(exchange.Player, exchange.Now);
        BeginDay(exchange);
        var likes = exchange.Account.Likes;
        var settings = exchange.Data.Settings;
        if (likes.GiftsTaken >= Math.Min(CountLikesForGifts(exchange) / settings.LikesForGift, settings.GiftsPerDay))
            throw new RefusedException(ErrorType.GoodAlreadyRewardedError, "no gift is waiting");
        likes.GiftsTaken++;
    }

    /// <summary>On a new day, keeps the gifts that the player has earned before but not taken, up to the limit for one day.</summary>
    static void BeginDay(Exchange exchange)
    {
        var likes = exchange.Account.Likes;
        var settings = exchange.Data.Settings;
        var clock = exchange.Data.Clock;
        if (likes.GiftDay == clock.Today) return;
        var earned = likes.Received.CountBy(like => clock.DayOf(like.At)).ToDictionary(day => day.Key, day => day.Value / settings.LikesForGift);
        var left = Math.Min(likes.GiftsKept + earned.GetValueOrDefault(likes.GiftDay), settings.GiftsPerDay) - likes.GiftsTaken;
        var since = earned.Where(day => day.Key > likes.GiftDay && day.Key < clock.Today).Sum(day => day.Value);
        likes.GiftsKept = Math.Min(Math.Max(left, 0) + since, settings.GiftsPerDay);
        likes.GiftDay = clock.Today;
        likes.GiftsTaken = 0;
    }

    /// <summary>Counts today's likes, and those of earlier days whose gifts haven't been taken yet.</summary>
    static int CountLikesForGifts(Exchange exchange) =>
        exchange.Account.Likes.Received.Count(like => exchange.Data.Clock.DayOf(like.At) == exchange.Data.Clock.Today)
        + exchange.Account.Likes.GiftsKept * exchange.Data.Settings.LikesForGift;

    static void WriteCounters(Exchange exchange)
    {
        BeginDay(exchange);
        exchange.Reply.Secret(ResponseParamKey.Gdrg, new JsonObject
        {
            [ResponseParamKey.Gdc] = exchange.Player.LikeCount,
            [ResponseParamKey.Gdrp] = CountLikesForGifts(exchange),
            [ResponseParamKey.Rpdnt] = exchange.Data.Settings.LikesForGift,
            [ResponseParamKey.Rwvct] = exchange.Account.Likes.GiftsTaken,
            [ResponseParamKey.Rwam] = exchange.Data.Settings.GiftsPerDay,
        });
    }
}
