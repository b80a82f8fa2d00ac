/*
 * Tests a player's dealings with others, both simulated townsfolk and further real players:
 * friendship, likes, rankings and hideouts. Each test that uses the client joins a player first;
 * Join and Return decide who the following KestruneClient calls speak for, so their order matters
 * when two players take part. Time passes only through Clock.Pass, and the outcome is read through
 * the client or directly from Backend.Town. Errors are compared by passing the refused call to
 * Refused.
 */
using System.Text.Json.Nodes;
using Kestrune;
using LocalBackend;

namespace LocalBackendTests;

public sealed class TownTests : BackendTest
{
    [Fact]
    public async Task A_new_player_finds_other_players_requests_and_a_hideout_to_visit()
    {
        await Join();

        var trending = (await KestruneClient.FetchTrendUsers(new())).TrendUsers;
        var asked = (await KestruneClient.FetchFriendRequests(new())).FriendList!;
        var host = (await KestruneClient.FetchRecommendUser(new())).DisplayableRecommendUserUserId;
        var profile = await KestruneClient.FetchOtherUserInformation(new(host));

        // Twenty different nicknames are needed, so a repeated name in a list of twenty fails
        // here.
        Assert.Equal(20, trending.Select(user => user.Nickname).Distinct().Count());
        Assert.All(trending, user => Assert.InRange(user.Nickname.Length, 2, 12));
        Assert.All(trending, user => Assert.InRange(user.DeckPower, 1_000, 60_000));
        Assert.Equal(2, asked.Count);
        // The one to visit may be one of those who have asked.
        var hasAsked = asked.Any(friend => friend.DisplayableFriendId == host);
        // The expected status depends on who was recommended: a host among the two who have asked
        // shows as RequestedFrom, anybody else can still be asked.
        Assert.Equal(hasAsked ? FriendParamStatusType.RequestedFrom : FriendParamStatusType.Requestable, profile.FriendParamStatus);
    }

    [Fact]
    public async Task Townsfolk_answer_requests_and_like_the_hideout_while_time_passes()
    {
        var (_, me) = await Join();
        var other = (await KestruneClient.FetchTrendUsers(new())).TrendUsers[0].DisplayableUserId;
        await KestruneClient.FriendRequest(new(other));
        // The request must stay open until time passes, or the friendship found after 40 hours
        // would say nothing about waiting.
        Assert.Equal(FriendParamStatusType.RequestedTo, (await KestruneClient.SearchFriend(new(other))).FriendParamStatus);

        // Forty hours must be enough both for the answer and for at least five likes.
        Clock.Pass(TimeSpan.FromHours(40));

        Assert.Equal(other, Assert.Single((await KestruneClient.FetchFriendList(new())).FriendList!).DisplayableFriendId);
        var likes = await KestruneClient.GetReceivedLikeInformation(new());
        Assert.InRange(likes.LikedUsers.Length, 5, 30);
        Assert.Equal(likes.LikedUsers.Length, likes.LikeStatus.LikeCountUntilNow);
        // A sender may come back on another day of the game, but must not appear twice within the
        // same one.
        Assert.Distinct(Backend.Town.Players.Find(me)!.Account!.Likes.Received.Select(like => (like.From, Backend.Town.Clock.DayOf(like.At))));
    }

    [Fact]
    public void A_new_day_begins_in_the_afternoon()
    {
        var afternoon = new DateTime(2027, 1, 1, 16, 0, 0);
        // Days are counted from the one that began at 16:00 the day before. One second before
        // 16:00 still belongs to it and gives 0. At 16:00 the next day begins and gives 1, and so
        // does 15:59:59 a day later.
        Assert.Equal([0, 1, 1], new[] { -1, 0, 24 * 3600 - 1 }.Select(seconds =>
            Backend.Town.Clock.DayOf(afternoon.AddSeconds(seconds)) - Backend.Town.Clock.DayOf(afternoon.AddDays(-1))));
    }

    [Fact]
    public void The_newest_likes_are_remembered()
    {
        var book = new LikeBook();
        // Of the likes 1 to 120 only the last hundred are kept, newest first: 120 down to 21.
        for (var i = 1; i <= 120; i++) book.Add(new($"{i}", "a friend", default));
        Assert.Equal(Enumerable.Range(21, 100).Reverse(), book.Received.Select(like => int.Parse(like.Id)));
    }

    [Fact]
    public async Task A_player_with_a_full_friend_list_gets_no_requests()
    {
        await Join();
        var limit = Backend.Town.Settings.FriendLimit;
        // One accepted request a day fills the list slowly. The check of the day inside stops the
        // loop if the requests dry up before the limit is reached.
        for (var day = 0; (await KestruneClient.FetchFriendList(new())).FriendList!.Count < limit; day++)
        {
            Assert.True(day < 400, "a year is enough to find that many friends");
            foreach (var asking in (await KestruneClient.FetchFriendRequests(new())).FriendList!.Take(1))
                await KestruneClient.PermitFriendRequest(new(asking.DisplayableFriendId));
            Clock.Pass(TimeSpan.FromDays(1));
        }
        // Open requests from before would otherwise be found below and look like new ones.
        foreach (var asking in (await KestruneClient.FetchFriendRequests(new())).FriendList!)
            await KestruneClient.RejectFriendRequest(new(asking.DisplayableFriendId));

        // A single day without requests could be chance, so the list is looked at on each of 30
        // days.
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
        // Taken before time passes, as the level is compared with its later value and the faces
        // must not change at all.
        var level = MiddleLevel();
        var faces = Faces();
        Clock.Pass(TimeSpan.FromDays(60));
        Restart();
        // Sixty days must raise the average level by 5 to 25, so both standing still and racing
        // ahead fail.
        Assert.InRange(MiddleLevel(), level + 5, level + 25);
        Assert.Equal(faces, Faces());

        // Both local functions go through Backend.Town when called, so after the restart they read
        // what was loaded then.
        double MiddleLevel() => Backend.Town.Players.Townsfolk.Average(neighbour => neighbour.Profile.Level);
        (string, string, string)[] Faces() =>
            [.. Backend.Town.Players.Townsfolk.Select(neighbour => (neighbour.Id, neighbour.Profile.Nickname, neighbour.Profile.Thumbnail))];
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
        // Only reads the ranking at the start of the period and drops the result. The scores that
        // count are read 13 days later.
        Scores();
        Clock.Pass(TimeSpan.FromDays(13));
        // In the second case the player reaches 13 * 8 * 70 * 28,600 * 2.4 = 499,699,200. At least
        // three simulated scores must be higher, so the player doesn't win, and at most 100, so
        // the rank is still a high one.
        Assert.InRange(Scores().Count(score => score > 13 * 8 * 70 * power * bonus), 3, 100);

        // The event is over by then. The simulated players get stronger, but their scores stay.
        Clock.Pass(TimeSpan.FromDays(20));
        var final = Scores();
        Clock.Pass(TimeSpan.FromDays(100));
        Restart();
        // The lists must match place by place, although the townsfolk had 100 more days to get
        // stronger.
        Assert.Equal(final, Scores());

        List<long> Scores() => [.. Backend.Town.Rankings.Of(totals, Backend.Town.Clock.Now).Places(1, 400).Select(place => place.Score)];
    }

    [Fact]
    public async Task A_friend_request_sent_while_the_clock_was_ahead_is_answered()
    {
        var (me, _) = await Join();
        var other = (await KestruneClient.FetchTrendUsers(new())).TrendUsers[0].DisplayableUserId;
        Clock.Pass(TimeSpan.FromDays(300));
        await Return(me);
        await KestruneClient.FriendRequest(new(other));
        // Leaves a request dated 300 days after the present. It must not have to wait until the
        // clock gets there.
        Clock.Pass(TimeSpan.FromDays(-300));
        // The backend is asked once at the earlier time before the two hours begin, in which the
        // answer has to come.
        await KestruneClient.FetchFriendList(new());
        Clock.Pass(TimeSpan.FromHours(2));
        Assert.Single((await KestruneClient.FetchFriendList(new())).FriendList!);
    }

    [Fact]
    public async Task Two_players_become_friends_and_part_again()
    {
        var (ada, adaId) = await Join();
        // The second Join makes Ben the current player, so the request below goes from him to Ada.
        var (ben, benId) = await Join();

        await KestruneClient.FriendRequest(new(adaId));
        await Return(ada);
        Assert.Contains((await KestruneClient.FetchFriendRequests(new())).FriendList!, friend => friend.DisplayableFriendId == benId);
        await KestruneClient.PermitFriendRequest(new(benId));
        // Ada tries to ask somebody who is already her friend.
        Assert.Equal(ErrorType.FriendAlreadyFriendError, await Refused(() => KestruneClient.FriendRequest(new(benId))));
        await Return(ben);
        Assert.True(Assert.Single((await KestruneClient.FetchFriendList(new())).FriendList!).IsFriend);
        // Ben ends the friendship that Ada accepted. It must vanish for both, which the last check
        // confirms from Ada's side.
        await KestruneClient.CancelFriend(new(adaId));

        Assert.Equal(ErrorType.FriendNotFriendedError, await Refused(() => KestruneClient.CancelFriend(new(adaId))));
        Assert.Equal(ErrorType.FriendNotRequestedError, await Refused(() => KestruneClient.PermitFriendRequest(new(adaId))));
        // No player has the id 1.
        Assert.Equal(ErrorType.FriendNotFoundUserError, await Refused(() => KestruneClient.FriendRequest(new("1"))));
        // Ben is still the current player here, so this is a request to himself.
        Assert.Equal(ErrorType.FriendNotCreatedError, await Refused(() => KestruneClient.FriendRequest(new(benId))));
        await Return(ada);
        Assert.Empty((await KestruneClient.FetchFriendList(new())).FriendList!);
    }

    [Fact]
    public async Task A_player_can_like_each_hideout_once_a_day_and_every_third_like_brings_a_gift()
    {
        var (host, hostId) = await Join();
        for (var guest = 0; guest < 3; guest++)
        {
            // Each round joins a new guest, because one guest could not give three likes on the
            // same day.
            await Join();
            await KestruneClient.SendLike(new(hostId));
            Assert.Equal(ErrorType.GoodAlreadySendError, await Refused(() => KestruneClient.SendLike(new(hostId))));
        }
        await Return(host);
        Assert.Equal(ErrorType.GoodNotMyselfError, await Refused(() => KestruneClient.SendLike(new(hostId))));

        // Three likes from three guests are just enough for one gift. Claiming again without new
        // likes is refused below.
        var status = (await KestruneClient.ReceiveLikeReward(new())).ReceivedLikeStatus;

        Assert.Equal(new ReceivedLikeStatus(3, 3, 3, 1, 3), status);
        Assert.Equal(ErrorType.GoodAlreadyRewardedError, await Refused(() => KestruneClient.ReceiveLikeReward(new())));
        await Join();
        await KestruneClient.SendLike(new(hostId));
        // The same guest may like the hideout again once a day has passed. The last call has no
        // assertion, as a refusal would throw and fail the test.
        Clock.Pass(TimeSpan.FromDays(1));
        await KestruneClient.SendLike(new(hostId));
    }

    [Fact]
    public async Task Ranking_scores_are_never_negative_after_the_clock_was_ahead()
    {
        const int totals = 22;
        var (me, _) = await Join();
        Clock.Pass(TimeSpan.FromDays(30));
        await KestruneClient.RegisterRanking(new(totals));
        // Puts the registration 30 days ahead of the present, where the time passed since then is
        // negative.
        Clock.Pass(TimeSpan.FromDays(-30));
        Restart();
        await Return(me);

        var ranked = (await KestruneClient.FetchRankingUserList(new(totals, 1, 1_000))).RankingUserList;
        Assert.All(ranked, player => Assert.True(player.Score >= 0, $"{player.Nickname} has {player.Score}"));
    }

    [Fact]
    public async Task A_ranking_takes_the_best_score_and_shows_the_ranks_around_it()
    {
        const int bestScores = 11;
        var (_, id) = await Join();
        Assert.Equal(ErrorType.RankingNotRegistedUserError, await Refused(() => KestruneClient.FetchRankingUserInformation(new(bestScores))));
        await KestruneClient.RegisterRanking(new(bestScores));
        Assert.Equal(ErrorType.RankingRegistAlreadyRegistedError, await Refused(() => KestruneClient.RegisterRanking(new(bestScores))));
        await KestruneClient.SendRankingScore(new SendRankingScoreRequest(bestScores, 1_000_000));
        // Sending a worse score is no error, but the best one must stay.
        await KestruneClient.SendRankingScore(new SendRankingScoreRequest(bestScores, 500));
        var endless = new SendRankingScoreRequest(bestScores, long.MaxValue);
        // The largest long is refused as a score, and the checks below still find the million.
        Assert.Equal(ErrorType.RankingSendScoreInvalidScoreError, await Refused(() => KestruneClient.SendRankingScore(endless)));

        var mine = await KestruneClient.FetchRankingUserInformation(new(bestScores));
        // The player's row is expected in the middle, so the million must leave at least one
        // player above and one below.
        var around = (await KestruneClient.FetchRankingUserList(new(bestScores, mine.Rank - 1, mine.Rank + 1))).RankingUserList;

        Assert.Equal(1_000_000, mine.Score);
        Assert.InRange(mine.RankingUserCount, 150, 400);
        Assert.Equal([mine.Rank - 1, mine.Rank, mine.Rank + 1], around.Select(row => row.Rank));
        Assert.Equal(id, around[1].UserSubId);
        Assert.Equal(around.Select(row => row.Score).OrderDescending(), around.Select(row => row.Score));
        // The player has no friends yet and so stands alone in the friends' ranking.
        Assert.Equal(id, Assert.Single((await KestruneClient.FetchRankingFriendList(new(bestScores))).RankingUserList).UserSubId);
        Assert.Equal(ErrorType.RankingInvalidatedPageIndexError, await Refused(() => KestruneClient.FetchRankingUserList(new(bestScores, 10, 1))));
        Restart();
        // Read from the backend's own data after the restart, so the score must have been stored
        // and not only held in memory.
        Assert.Equal(1_000_000, Backend.Town.Rankings.Of(bestScores, Clock.GetUtcNow().UtcDateTime).ScoreOf(id));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(400)]
    public async Task Every_simulated_player_has_a_team_and_a_furnished_hideout(int days)
    {
        await Join();
        Clock.Pass(TimeSpan.FromDays(days));
        Restart();
        // Teams and hideouts are looked up by a path that contains the player's id, and come back
        // as JSON text.
        var snapshots = new LocalBackend.MadeUpSnapshots(Backend.Town.Players);
        foreach (var player in Backend.Town.Players.Townsfolk)
        {
            var deck = JsonNode.Parse(snapshots.Find($"torva/Deck/prd/{player.Id}.json"))!["Datas"]!.AsArray();
            var hideout = JsonNode.Parse(snapshots.Find($"torva/hideout-layout/prd/{player.Id}.json"))!;
            var placed = hideout["restore_characters"]!.AsArray().Concat(hideout["restore_furnitures"]!.AsArray()).ToArray();

            Assert.InRange(deck.Count, 4, 6);
            // Couriers and furniture are counted together.
            Assert.InRange(placed.Length, 9, 45);
            // Couriers only sit on furniture that exists.
            var pieces = hideout["restore_furnitures"]!.AsArray().Select(piece => $"{piece!["layout_id"]}_1").Append("").ToHashSet();
            // The seat is written as the furniture's layout_id followed by _1, such as 12_1 for
            // the piece 12. A courier whose piece is missing from the same hideout fails here.
            Assert.All(hideout["restore_characters"]!.AsArray(), courier => Assert.Contains(courier!["parent_layout_id"]!.ToString(), pieces));
        }
        // An id that none of the townsfolk has must give null, not an invented team.
        Assert.Null(snapshots.Find("torva/Deck/prd/1.json"));
    }
}
