/*
 * Plays several accounts against one backend to check that friendships stay mutual and that gifts
 * for likes are kept for an absent player. Calls through KestruneClient act for whoever signed in
 * last, so the tests call Return before they switch to another player. Days pass through
 * Clock.Pass instead of real waiting.
 */
using Kestrune;
using LocalBackend;

namespace LocalBackendTests;

/// <summary>Several real players, without simulated ones.</summary>
public sealed class CrowdTests : BackendTest
{
    /// <summary>
    /// Fewer than the three friends that one of four players could have, so random play can run
    /// into the limit.
    /// </summary>
    const int MostFriends = 2;

    protected override BackendSettings Settings => base.Settings with { FriendLimit = MostFriends, Townsfolk = 0 };

    /// <summary>Random players send, accept and reject friend requests, and end friendships.</summary>
    [Fact]
    public async Task A_friendship_is_always_in_the_lists_of_both_players()
    {
        // The fixed seed gives the same moves in each run, so a failing step can be reproduced.
        var dice = new Random(5);
        var players = new (RegisterUserResponse Credentials, string Id)[4];
        for (var i = 0; i < players.Length; i++) players[i] = await Join();
        for (var step = 0; step < 250; step++)
        {
            dice.Shuffle(players);
            await Return(players[0].Credentials);
            var other = players[1].Id;
            try
            {
                // Refusals, such as for accepting a request that nobody sent, are expected and
                // swallowed. An InternalServerErrorNoMessage does not pass the filter below and
                // fails the test.
                await (dice.Next(6) switch
                {
                    0 or 1 => KestruneClient.FriendRequest(new(other)),
                    2 or 3 => KestruneClient.PermitFriendRequest(new(other)),
                    4 => KestruneClient.RejectFriendRequest(new(other)),
                    _ => (Task)KestruneClient.CancelFriend(new(other)),
                });
            }
            catch (KestruneException refused) when (refused.ErrorType != ErrorType.InternalServerErrorNoMessage) { }

            var friends = new Dictionary<string, string[]>();
            foreach (var (credentials, id) in players)
            {
                await Return(credentials);
                friends[id] = [.. (await KestruneClient.FetchFriendList(new())).FriendList!.Select(friend => friend.DisplayableFriendId)];
                Assert.InRange(friends[id].Length, 0, MostFriends);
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
        await Receive(likes: 7);
        Clock.Pass(TimeSpan.FromDays(1));
        Assert.Equal(2, await Take());
        Assert.Equal(0, await Take());

        // Two days with 6 likes, at three likes a gift, earn four gifts. That is more than one day
        // allows, so Take stops at GiftsPerDay, and the surplus is gone the day after.
        await Receive(likes: 6);
        Clock.Pass(TimeSpan.FromDays(1));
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
            // Claims until the limit is reached or the whole gifts earned are claimed: 7 likes / 3
            // = 2. One more claim must then be refused.
            for (var taken = 0; ; taken++)
            {
                var (_, today, needed, received, limit) = (await KestruneClient.GetReceivedLikeInformation(new())).LikeStatus;
                if (received == limit || today / needed == received)
                {
                    Assert.Equal(ErrorType.GoodAlreadyRewardedError, await Refused(() => KestruneClient.ReceiveLikeReward(new())));
                    return taken;
                }
                await KestruneClient.ReceiveLikeReward(new());
            }
        }
    }
}
