/*
 * Covers friend requests, friendships and likes between registered players, including the error
 * code for each refused step. Join leaves the new player signed in and Return signs an earlier one
 * in again, so the order of these calls decides who acts in the lines that follow. The last two
 * tests skip the client and check LikeBook and the clock's change of day directly.
 */
using Kestrune;
using LocalBackend;

namespace LocalBackendTests;

/// <summary>Tests what real players do with each other. There are no simulated ones.</summary>
public sealed class FriendAndLikeTests : BackendTest
{
    /// <summary>
    /// With four players, two friends each is a limit that the random moves can reach, so requests
    /// and acceptances are also tried on full lists.
    /// </summary>
    const int MaxFriends = 2;

    protected override BackendSettings Settings => base.Settings with { FriendLimit = MaxFriends, SimulatedPlayerCount = 0 };

    /// <summary>Random players send, accept and reject friend requests, and end friendships.</summary>
    [Fact]
    public async Task A_friendship_is_always_in_the_lists_of_both_players()
    {
        var dice = new Random(5);
        var players = new (RegisterUserResponse Credentials, string Id)[4];
        for (var i = 0; i < players.Length; i++) players[i] = await Join();
        for (var step = 0; step < 250; step++)
        {
            // The player in front acts on the second one. They differ, so nobody sends a request
            // to themselves.
            dice.Shuffle(players);
            await Return(players[0].Credentials);
            var other = players[1].Id;
            try
            {
                // Out of six equally likely numbers, two send a request, two accept one, one
                // rejects and one ends a friendship. Making and accepting requests are favoured so
                // that friendships do come about.
                await (dice.Next(6) switch
                {
                    0 or 1 => KestruneClient.FriendRequest(new(other)),
                    2 or 3 => KestruneClient.PermitFriendRequest(new(other)),
                    4 => KestruneClient.RejectFriendRequest(new(other)),
                    _ => (Task)KestruneClient.CancelFriend(new(other)),
                });
            }
            catch (KestruneException refused) when (refused.ErrorType != ErrorType.InternalServerErrorNoMessage) { }

            // Collects the lists of the four players before comparing them, because both sides of
            // a friendship must be known.
            var friends = new Dictionary<string, string[]>();
            foreach (var (credentials, id) in players)
            {
                await Return(credentials);
                friends[id] = [.. (await KestruneClient.FetchFriendList(new())).FriendList!.Select(friend => friend.DisplayableFriendId)];
                Assert.InRange(friends[id].Length, 0, MaxFriends);
            }
            Assert.All(friends, entry => Assert.All(entry.Value, friend => Assert.Contains(entry.Key, friends[friend])));
        }
    }

    [Fact]
    public async Task Gifts_for_likes_wait_until_the_player_returns()
    {
        var (host, id) = await Join();
        var guests = new RegisterUserResponse[7];
        for (var i = 0; i < guests.Length; i++) (guests[i], _) = await Join();
        // Seven guests are needed because a player can like a hideout once a day. 7 / 3 leaves two
        // whole gifts for the host's return.
        await Receive(likes: 7);
        Clock.Pass(TimeSpan.FromDays(1));
        Assert.Equal(2, await Take());
        Assert.Equal(0, await Take());

        await Receive(likes: 6);
        Clock.Pass(TimeSpan.FromDays(1));
        // The same guests may like again, as a day has passed. The host has been away since the
        // first six likes, so both days' gifts are waiting.
        await Receive(likes: 6);
        Clock.Pass(TimeSpan.FromDays(5));
        Restart();
        Assert.Equal(Settings.GiftsPerDay, await Take());
        Clock.Pass(TimeSpan.FromDays(1));
        Assert.Equal(0, await Take());

        async Task Receive(int likes)
        {
            foreach (var guest in guests[..likes])
            {
                await Return(guest);
                await KestruneClient.SendLike(new(id));
            }
        }

        async Task<int> Take()
        {
            await Return(host);
            for (var taken = 0; ; taken++)
            {
                var (_, today, needed, received, limit) = (await KestruneClient.GetReceivedLikeInformation(new())).LikeStatus;
                // Integer division counts the whole gifts earned. The loop ends when they are
                // claimed or the daily limit is reached, whichever comes first.
                if (received == limit || today / needed == received)
                {
                    Assert.Equal(ErrorType.GoodAlreadyRewardedError, await Refused(() => KestruneClient.ReceiveLikeReward(new())));
                    return taken;
                }
                await KestruneClient.ReceiveLikeReward(new());
            }
        }
    }

    [Fact]
    public async Task Two_players_become_friends_and_part_again()
    {
        var (ada, adaId) = await Join();
        var (ben, benId) = await Join();

        // Ben joined last, so this request comes from him.
        await KestruneClient.FriendRequest(new(adaId));
        await Return(ada);
        Assert.Contains((await KestruneClient.FetchFriendRequests(new())).FriendList!, friend => friend.DisplayableFriendId == benId);
        await KestruneClient.PermitFriendRequest(new(benId));
        Assert.Equal(ErrorType.FriendAlreadyFriendError, await Refused(() => KestruneClient.FriendRequest(new(benId))));
        await Return(ben);
        Assert.True(Assert.Single((await KestruneClient.FetchFriendList(new())).FriendList!).IsFriend);
        await KestruneClient.CancelFriend(new(adaId));

        // Ending the friendship leaves nothing behind: Ben can neither end it twice nor accept the
        // old request again. An unknown id and his own id are refused with codes of their own.
        Assert.Equal(ErrorType.FriendNotFriendedError, await Refused(() => KestruneClient.CancelFriend(new(adaId))));
        Assert.Equal(ErrorType.FriendNotRequestedError, await Refused(() => KestruneClient.PermitFriendRequest(new(adaId))));
        Assert.Equal(ErrorType.FriendNotFoundUserError, await Refused(() => KestruneClient.FriendRequest(new("1"))));
        Assert.Equal(ErrorType.FriendNotCreatedError, await Refused(() => KestruneClient.FriendRequest(new(benId))));
        // Ben ended the friendship, yet it must vanish from Ada's list too.
        await Return(ada);
        Assert.Empty((await KestruneClient.FetchFriendList(new())).FriendList!);
    }

    [Fact]
    public async Task A_player_can_like_each_hideout_once_a_day_and_every_third_like_brings_a_gift()
    {
        var (host, hostId) = await Join();
        for (var guest = 0; guest < 3; guest++)
        {
            await Join();
            await KestruneClient.SendLike(new(hostId));
            Assert.Equal(ErrorType.GoodAlreadySendError, await Refused(() => KestruneClient.SendLike(new(hostId))));
        }
        await Return(host);
        Assert.Equal(ErrorType.GoodNotMyselfError, await Refused(() => KestruneClient.SendLike(new(hostId))));

        var status = (await KestruneClient.ReceiveLikeReward(new())).ReceivedLikeStatus;

        // The last four numbers are likes today, likes needed per gift, gifts received and the
        // daily limit. 3 / 3 = 1 gift is earned and taken, so the next claim is refused although
        // the limit of 3 is not reached.
        Assert.Equal(new ReceivedLikeStatus(3, 3, 3, 1, 3), status);
        Assert.Equal(ErrorType.GoodAlreadyRewardedError, await Refused(() => KestruneClient.ReceiveLikeReward(new())));
        await Join();
        await KestruneClient.SendLike(new(hostId));
        Clock.Pass(TimeSpan.FromDays(1));
        // The same guest likes again the next day. The test passes if this call does not throw.
        await KestruneClient.SendLike(new(hostId));
    }

    [Fact]
    public void The_newest_likes_are_remembered()
    {
        var book = new LikeBook();
        // Of 120 likes, the book keeps 100 and lists the newest first: 120 down to 21.
        for (var i = 1; i <= 120; i++) book.Add(new($"{i}", "a friend", default));
        Assert.Equal(Enumerable.Range(21, 100).Reverse(), book.Received.Select(like => int.Parse(like.Id)));
    }

    [Fact]
    public void A_new_day_begins_in_the_afternoon()
    {
        var afternoon = new DateTime(2027, 1, 1, 16, 0, 0);
        // Compares with the day that began at 16:00 the afternoon before. At 15:59:59 it is still
        // that day (0), at 16:00:00 the next one has begun (1), and it lasts until 15:59:59
        // tomorrow (1).
        Assert.Equal([0, 1, 1], new[] { -1, 0, 24 * 3600 - 1 }.Select(seconds =>
            Backend.Data.Clock.DayOf(afternoon.AddSeconds(seconds)) - Backend.Data.Clock.DayOf(afternoon.AddDays(-1))));
    }
}
