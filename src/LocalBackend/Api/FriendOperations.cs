/*
 * Serves friend lists, friend requests and the search for other players. A bond between two real
 * players is kept in both accounts: Asked on one side and WasAsked on the other, or Friends on
 * both. SendRequest, Accept and EndBond find the other player through the form and change both
 * sides together, saving the other player here. The remaining endpoints only write lists or single
 * players, for which PlayerRelations supplies status and summary.
 */
using Kestrune;

namespace LocalBackend;

static class FriendOperations
{
    const int TrendingPlayerCount = 20;

    public static readonly Operation[] All =
    [
        new("/api/gfl", Respond: exchange => WriteBonds(exchange, BondKind.Friends)),
        new("/api/gfrsl", Respond: exchange => WriteBonds(exchange, BondKind.WasAsked)),
        new("/api/frs", SendRequest),
        new("/api/afrs", Accept),
        new("/api/rjfrs", exchange => EndBond(exchange, BondKind.WasAsked, ErrorType.FriendNotRequestedError)),
        new("/api/cacf", exchange => EndBond(exchange, BondKind.Friends, ErrorType.FriendNotFriendedError)),
        new("/api/srfd", Respond: WriteFoundPlayer),
        new("/api/grmu", Respond: WriteRecommended),
        new("/api/gtrus", Respond: WriteTrending),
    ];

    static void WriteBonds(Exchange exchange, BondKind kind)
    {
        // Catching up comes first, so that the bonds are read as they stand afterwards.
        exchange.Data.Simulation.CatchUp(exchange.Player, exchange.Now);
        // The newest bond comes first. Find may return null for an id, and OfType leaves such
        // entries out.
        var others = exchange.Account.Bonds
            .Where(entry => entry.Value.Kind == kind)
            .OrderByDescending(entry => entry.Value.Since)
            .Select(entry => exchange.Data.Players.Find(entry.Key))
            .OfType<Player>();
        exchange.Reply.List(ResponseParamKey.Scul, others.Select(other => PlayerRelations.Summary(exchange, other)));
    }

    /// <summary>
    /// StatusOf decides what happens. Only Requestable creates a new request, and each status
    /// without a case of its own is refused by the default branch.
    /// </summary>
    static void SendRequest(Exchange exchange)
    {
        var other = FindTarget(exchange);
        switch (PlayerRelations.StatusOf(exchange, other))
        {
            case FriendParamStatusType.Requestable:
                SetBonds(exchange, other, BondKind.Asked, BondKind.WasAsked);
                break;
            case FriendParamStatusType.RequestedFrom:
                // Accept reads the same target from the form again and checks both friend lists,
                // so it can still refuse.
                Accept(exchange);   // both want it
                break;
            // Asking again succeeds without a change, and the first request keeps its date.
            case FriendParamStatusType.RequestedTo:
                break;
            case FriendParamStatusType.PlayerReachedMaxFriend:
                throw new RefusedException(ErrorType.FriendLimitMyselfError, "your friend list is full");
            case FriendParamStatusType.TargetReachedMaxFriend:
                throw new RefusedException(ErrorType.FriendLimitOtherError, "their friend list is full");
            case FriendParamStatusType.Friend:
                throw new RefusedException(ErrorType.FriendAlreadyFriendError, "you are friends already");
            default:
                throw new RefusedException(ErrorType.FriendNotCreatedError, "nobody can be their own friend");
        }
    }

    static void Accept(Exchange exchange)
    {
        var other = FindTarget(exchange);
        // Without a bond the kind is null, which also differs from WasAsked, so strangers, friends
        // and players whom one has asked oneself are all refused here.
        if (exchange.Account.Bonds.GetValueOrDefault(other.Id)?.Kind != BondKind.WasAsked)
            throw new RefusedException(ErrorType.FriendNotRequestedError, "there is no such request");
        if (PlayerRelations.IsFriendListFull(exchange.Data, exchange.Account))
            throw new RefusedException(ErrorType.FriendLimitMyselfError, "a friend list is full");
        // Both lists are checked before either is changed. The other account may be null, as
        // simulated players have none.
        if (PlayerRelations.IsFriendListFull(exchange.Data, other.Account))
            throw new RefusedException(ErrorType.FriendLimitOtherError, "a friend list is full");
        SetBonds(exchange, other, BondKind.Friends, BondKind.Friends);
    }

    /// <summary>
    /// Rejects a request or ends a friendship, depending on the kind that the player's own entry
    /// must have. Both entries go, or the other player would still see the bond.
    /// </summary>
    static void EndBond(Exchange exchange, BondKind kind, ErrorType otherwise)
    {
        var other = FindTarget(exchange);
        if (exchange.Account.Bonds.GetValueOrDefault(other.Id)?.Kind != kind) throw new RefusedException(otherwise, "there is nothing to end");
        exchange.Account.Bonds.Remove(other.Id);
        other.Account?.Bonds.Remove(exchange.Player.Id);
        exchange.Data.Players.Save(other);
    }

    /// <summary>Simulated players have no friend list of their own: the entry in the real player's list is enough.</summary>
    static void SetBonds(Exchange exchange, Player other, BondKind mine, BondKind theirs)
    {
        // Replaces an earlier entry and its date, so an accepted request moves to the top of the
        // friend list.
        exchange.Account.Bonds[other.Id] = new(mine, exchange.Now);
        if (other.Account is not null)
        {
            other.Account.Bonds[exchange.Player.Id] = new(theirs, exchange.Now);
            exchange.Data.Players.Save(other);
        }
    }

    static Player FindTarget(Exchange exchange) =>
        exchange.Data.Players.Find(exchange.Form.Secret(RequestParamKey.Gtod))
        ?? throw new RefusedException(ErrorType.FriendNotFoundUserError, "there is no such player");

    /// <summary>
    /// Unlike FindTarget, this doesn't refuse an unknown id: the status is sent in any case, and
    /// the summary only if there is a player and the status isn't Invalid. Spaces around the id are
    /// ignored.
    /// </summary>
    static void WriteFoundPlayer(Exchange exchange)
    {
        var other = exchange.Data.Players.Find(exchange.Form.Secret(RequestParamKey.Gtod).Trim());
        var status = PlayerRelations.StatusOf(exchange, other);
        exchange.Reply.Secret(ResponseParamKey.Fsr, (int)status);
        if (other is not null && status != FriendParamStatusType.Invalid)
            exchange.Reply.Secret(ResponseParamKey.Fro, PlayerRelations.Summary(exchange, other));
    }

    /// <summary>Recommends a random player with a furnished hideout who isn't a friend yet, preferably one that the player hasn't liked today.</summary>
    static void WriteRecommended(Exchange exchange)
    {
        var hosts = exchange.Data.Players.All
            .Where(other => other != exchange.Player && other.Profile.IsRoomEdited && !PlayerRelations.IsFriend(exchange.Account, other.Id))
            .ToArray();
        // The narrower choice applies only if it isn't empty. With three hosts of whom one was
        // liked today, two remain; if all three were liked, all three stay.
        if (Array.FindAll(hosts, host => !PlayerRelations.HasLikedToday(exchange, host.Id)) is { Length: > 0 } others) hosts = others;
        // Without a host the id is empty; indexing the empty array would throw.
        exchange.Reply.Secret(ResponseParamKey.Gtod, hosts.Length == 0 ? "" : hosts[Random.Shared.Next(hosts.Length)].Id);
    }

    /// <summary>Lists popular players: different ones every day, and those with many likes more often.</summary>
    static void WriteTrending(Exchange exchange)
    {
        var day = exchange.Data.Clock.Today;
        // The score is the root of the likes plus one, times a draw from 0 to below 1. With 99
        // likes the factor is 10, without likes it is 1, so a draw of 0.5 gives 5 and beats any
        // newcomer, while a draw of 0.05 gives 0.5 and may lose. Adding one keeps players without
        // likes from always scoring 0, and the root keeps a few very popular ones from filling the
        // list every day.
        var trending = exchange.Data.Players.All
            .Where(other => other != exchange.Player && other.Profile.IsRoomEdited)
            .OrderByDescending(other => Math.Sqrt(other.LikeCount + 1) * SimulatedPlayers.RandomFor(other.Id, day).NextDouble())
            .Take(TrendingPlayerCount);
        exchange.Reply.List(ResponseParamKey.Scul, trending.Select(other => PlayerRelations.Summary(exchange, other)));
    }
}
