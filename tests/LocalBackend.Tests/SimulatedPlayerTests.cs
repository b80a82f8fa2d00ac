/*
 * Tests the simulated players who surround a real one: they ask for friendship, answer requests,
 * send likes, gain levels, compete in rankings and own teams and hideouts. Each test joins a
 * player, moves the shared Clock and then looks at the result through KestruneClient or directly
 * in Backend.Data. Several restart the backend after the clock has moved, so that what they check
 * must hold across a restart as well.
 */
using System.Text.Json.Nodes;
using Kestrune;
using LocalBackend;

namespace LocalBackendTests;

public sealed class SimulatedPlayerTests : BackendTest
{
    [Fact]
    public async Task A_new_player_finds_other_players_requests_and_a_hideout_to_visit()
    {
        await Join();

        var trending = (await KestruneClient.FetchTrendUsers(new())).TrendUsers;
        var asked = (await KestruneClient.FetchFriendRequests(new())).FriendList!;
        var host = (await KestruneClient.FetchRecommendUser(new())).DisplayableRecommendUserUserId;
        var profile = await KestruneClient.FetchOtherUserInformation(new(host));

        // Counts distinct names, so two trending players with the same nickname would make a list
        // of twenty fail.
        Assert.Equal(20, trending.Select(user => user.Nickname).Distinct().Count());
        Assert.All(trending, user => Assert.InRange(user.Nickname.Length, 2, 12));
        Assert.All(trending, user => Assert.InRange(user.DeckPower, 1_000, 60_000));
        Assert.Equal(2, asked.Count);
        // The one to visit may be one of those who have asked.
        var hasAsked = asked.Any(friend => friend.DisplayableFriendId == host);
        Assert.Equal(hasAsked ? FriendParamStatusType.RequestedFrom : FriendParamStatusType.Requestable, profile.FriendParamStatus);
    }

    [Fact]
    public async Task Simulated_players_answer_requests_and_like_the_hideout_while_time_passes()
    {
        var (_, me) = await Join();
        var other = (await KestruneClient.FetchTrendUsers(new())).TrendUsers[0].DisplayableUserId;
        await KestruneClient.FriendRequest(new(other));
        // Right after sending, the request is still open. The answer may only come with the time
        // that passes below.
        Assert.Equal(FriendParamStatusType.RequestedTo, (await KestruneClient.SearchFriend(new(other))).FriendParamStatus);

        Clock.Pass(TimeSpan.FromHours(40));

        Assert.Equal(other, Assert.Single((await KestruneClient.FetchFriendList(new())).FriendList!).DisplayableFriendId);
        var likes = await KestruneClient.GetReceivedLikeInformation(new());
        Assert.InRange(likes.LikedUsers.Length, 5, 30);
        Assert.Equal(likes.LikedUsers.Length, likes.LikeStatus.LikeCountUntilNow);
        // Nobody may like the hideout twice on the same day of the game's clock, but the same
        // sender may appear again on another day.
        Assert.Distinct(Backend.Data.Players.Find(me)!.Account!.Likes.Received.Select(like => (like.From, Backend.Data.Clock.DayOf(like.At))));
    }

    [Fact]
    public async Task A_player_with_a_full_friend_list_gets_no_requests()
    {
        await Join();
        var limit = Backend.Data.Settings.FriendLimit;
        // Accepts at most one request a day until the list is full. The bound of 400 days turns a
        // lack of requests into a failure instead of an endless loop.
        for (var day = 0; (await KestruneClient.FetchFriendList(new())).FriendList!.Count < limit; day++)
        {
            Assert.True(day < 400, "a year is enough to find that many friends");
            foreach (var asking in (await KestruneClient.FetchFriendRequests(new())).FriendList!.Take(1))
                await KestruneClient.PermitFriendRequest(new(asking.DisplayableFriendId));
            Clock.Pass(TimeSpan.FromDays(1));
        }
        // Requests still open when the list became full are cleared away, so that anything found
        // in the following 30 days must be new.
        foreach (var asking in (await KestruneClient.FetchFriendRequests(new())).FriendList!)
            await KestruneClient.RejectFriendRequest(new(asking.DisplayableFriendId));

        for (var day = 0; day < 30; day++)
        {
            Clock.Pass(TimeSpan.FromDays(1));
            Assert.Empty((await KestruneClient.FetchFriendRequests(new())).FriendList!);
        }
    }

    [Fact]
    public async Task Simulated_players_gain_levels_with_time_and_keep_their_identity()
    {
        await Join();
        // Level and faces are taken before the clock moves. The local functions read Backend.Data
        // at each call, so the later calls see the state after the restart.
        var level = MiddleLevel();
        var faces = Faces();
        Clock.Pass(TimeSpan.FromDays(60));
        Restart();
        Assert.InRange(MiddleLevel(), level + 5, level + 25);
        Assert.Equal(faces, Faces());

        double MiddleLevel() => Backend.Data.Players.Simulated.Average(neighbour => neighbour.Profile.Level);
        (string, string, string)[] Faces() =>
            [.. Backend.Data.Players.Simulated.Select(neighbour => (neighbour.Id, neighbour.Profile.Nickname, neighbour.Profile.Thumbnail))];
    }

    /// <summary>The player fights eight battles a day. Each scores about 70 times the team's power, and more with bonus couriers.</summary>
    [Theory]
    [InlineData(0, 11_000, 1.9)]
    [InlineData(30, 28_600, 2.4)]
    [InlineData(90, 50_000, 2.7)]
    public async Task Half_an_hour_a_day_brings_a_high_rank_but_not_the_first_in_any_month(int days, int power, double bonus)
    {
        const int totals = 22;
        await Join();
        Clock.Pass(TimeSpan.FromDays(days));
        Restart();
        // The result isn't needed. The call makes the ranking be read on the first day, before the
        // thirteen days pass.
        Scores();
        Clock.Pass(TimeSpan.FromDays(13));
        // The right side is the player's total after 13 days of 8 battles. For the first case it
        // is 13 * 8 * 70 * 11,000 * 1.9 = 152,152,000. Between 3 and 100 simulated scores above it
        // put the player between rank 4 and rank 101.
        Assert.InRange(Scores().Count(score => score > 13 * 8 * 70 * power * bonus), 3, 100);

        // The event is over by then. The simulated players get stronger, but their scores stay.
        Clock.Pass(TimeSpan.FromDays(20));
        var final = Scores();
        Clock.Pass(TimeSpan.FromDays(100));
        Restart();
        // Compares up to 400 places in order, so neither a score nor the number of entries may
        // change in the 100 days or through the restart.
        Assert.Equal(final, Scores());

        List<long> Scores() => [.. Backend.Data.Rankings.Of(totals, Backend.Data.Clock.Now).Places(1, 400).Select(place => place.Score)];
    }

    [Fact]
    public async Task A_friend_request_sent_while_the_clock_was_ahead_is_answered()
    {
        var (me, _) = await Join();
        var other = (await KestruneClient.FetchTrendUsers(new())).TrendUsers[0].DisplayableUserId;
        Clock.Pass(TimeSpan.FromDays(300));
        await Return(me);
        await KestruneClient.FriendRequest(new(other));
        // The request now carries a time 300 days ahead. Waiting for the clock to reach it would
        // leave it unanswered for most of a year.
        Clock.Pass(TimeSpan.FromDays(-300));
        // Lets the backend see the clock after it went back. The request must then be answered
        // within the next two hours.
        await KestruneClient.FetchFriendList(new());
        Clock.Pass(TimeSpan.FromHours(2));
        Assert.Single((await KestruneClient.FetchFriendList(new())).FriendList!);
    }

    /// <summary>
    /// Day 0 covers players as they start out, day 400 those who have had more than a year to
    /// develop.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(400)]
    public async Task Every_simulated_player_has_a_team_and_a_furnished_hideout(int days)
    {
        await Join();
        Clock.Pass(TimeSpan.FromDays(days));
        Restart();
        var snapshots = new SimulatedSnapshots(Backend.Data.Players);
        foreach (var player in Backend.Data.Players.Simulated)
        {
            var deck = JsonNode.Parse(snapshots.Find($"torva/Deck/prd/{player.Id}.json"))!["Datas"]!.AsArray();
            var hideout = JsonNode.Parse(snapshots.Find($"torva/hideout-layout/prd/{player.Id}.json"))!;
            var placed = hideout["restore_characters"]!.AsArray().Concat(hideout["restore_furnitures"]!.AsArray()).ToArray();

            // Holds for each simulated player: four to six entries in the team, and 9 to 45
            // couriers and pieces of furniture together.
            Assert.InRange(deck.Count, 4, 6);
            Assert.InRange(placed.Length, 9, 45);
            // Couriers only sit on furniture that exists.
            var pieces = hideout["restore_furnitures"]!.AsArray().Select(piece => $"{piece!["layout_id"]}_1").Append("").ToHashSet();
            // A courier names its seat by the layout_id of the piece with _1 after it, so a piece
            // with the id 7 is referred to as 7_1.
            Assert.All(hideout["restore_characters"]!.AsArray(), courier => Assert.Contains(courier!["parent_layout_id"]!.ToString(), pieces));
        }
        // The id 1 belongs to no simulated player, and an unknown one must give null rather than a
        // made-up team.
        Assert.Null(snapshots.Find("torva/Deck/prd/1.json"));
    }
}
