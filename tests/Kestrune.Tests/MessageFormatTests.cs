using Kestrune;

namespace KestruneTests;

/// <summary>What the operations send, and how they read damaged or sparse answers.</summary>
public sealed class MessageFormatTests
{
    static readonly (string, string)[] Purse = [("_cn", "1200"), ("_fcn", "a,b,7")];

    [Theory]
    [InlineData(0, "Content-Type td tn psp fsp tcsp otd am rotd odl")]
    [InlineData(4, "Content-Type td tn psp fsp tcsp tcd otd am rotd odl")]
    public async Task Spent_amounts_are_encrypted_together_with_the_user_id(int ticketId, string keys)
    {
        var backend = await ScriptedBackend.LoggedIn();
        backend.Answers(Purse);

        var balance = await KestruneClient.TrackConsumeCurrency(new(150, -2, 1, ticketId, 9, "gacha", 1, [("Bolt.", 3)]));

        var sent = backend.Requests.Single();
        Assert.Equal(keys, string.Join(' ', sent.Form.Select(field => field.Key)));
        Assert.Equal(("me,150", "me,-2"), (backend.Cipher.Decrypt(sent["psp"]), backend.Cipher.Decrypt(sent["fsp"])));
        Assert.Equal("""{"data":[{"itd":"Bolt.","am":3}]}""", backend.Cipher.Decrypt(sent["odl"]));
        Assert.Equal((1200, 7, 0), (balance.PaidCurrencyAmount, balance.FreeCurrencyAmount, balance.Tickets.Count));
    }

    [Fact]
    public async Task Lists_are_sent_as_one_text_and_empty_ones_as_an_empty_text()
    {
        var backend = await ScriptedBackend.LoggedIn();
        backend.Answers(Purse).Answers().Answers().Answers();

        await KestruneClient.TrackGetFreeCurrency(new([("id", 5, 1, 0, "r"), ("jd", 6, 2, 2, "s")]));
        await KestruneClient.ReceiveCompensation(new([3, 7, 7]));
        await KestruneClient.ReceiveOfferWallReward(new([]));
        await KestruneClient.TrackActionLog(new("chara_level_up", ["12", "say \"é\"", ""]));

        Assert.Equal(
            ["""{"data":[{"atd":"id","am":5,"itd":1,"rotd":"r"},{"atd":"jd","am":6,"itd":2,"rotd":"s","tcd":2}]}""",
             """{"data":[3,7,7]}""", "", """{"data":["12","say \"é\"",""]}"""],
            new[] { "afdl", "tvas", "rvas", "prms" }.Select((key, i) => backend.Cipher.Decrypt(backend.Requests[i][key])));
    }

    [Fact]
    public async Task Migration_values_are_encrypted_with_the_token_and_the_answer_switches_the_user()
    {
        var backend = await ScriptedBackend.LoggedIn();
        backend.Answers(("_rd", "x,y,pass"))
            .Answers(("_rd", "t,pass"), ("_mtd", "t,sub"), ("_mpt", "t,2"), ("_mgc", "t,0"))
            .AnswersAs("old me", "new token")
            .AnswersAs("old me", "new token");

        var put = await KestruneClient.PutMigrateData(null);
        var fetched = await KestruneClient.FetchMigrateData(new("pass"));
        await KestruneClient.DoDataMigration(new("s,ub", "pass"));
        await KestruneClient.UpdateLocale(new("en"));

        Assert.Equal("pass", put.MigrationId);
        Assert.Equal(("sub", "2", 0), (fetched.MigrationUserSubId, fetched.MigrationPlatformId, fetched.MigrationCount));
        Assert.Equal("token,2", backend.Cipher.Decrypt(backend.Requests[0]["mpt"]));
        Assert.Equal("token,s,ub", backend.Cipher.Decrypt(backend.Requests[2]["miu"]));
        Assert.Equal("old me", backend.Cipher.Decrypt(backend.Requests[3]["td"]));
    }

    [Fact]
    public async Task A_damaged_friend_does_not_break_the_friend_list()
    {
        var backend = await ScriptedBackend.LoggedIn();
        backend.Answers(("_scul", """[{"_ncn":"Pip","_lv":"12","_ifd":1,"_lgt":"2024/05/01 13:04:05"},{"_ncn":"Bram","_lv":"abc","_ifd":"x"}]"""))
            .Answers();

        var friends = (await KestruneClient.FetchFriendList(new())).FriendList!;

        Assert.Equal([("Pip", 12, true), ("Bram", 1, false)], friends.Select(friend => (friend.Nickname, friend.UserLevel, friend.IsFriend)));
        Assert.Equal(new DateTime(2024, 5, 1, 13, 4, 5), friends[0].LastLoginAt);
        Assert.Null((await KestruneClient.FetchFriendRequests(new())).FriendList);
    }

    [Fact]
    public async Task An_unreadable_rank_or_list_throws_instead_of_looking_like_an_answer()
    {
        var backend = await ScriptedBackend.LoggedIn();
        backend.Answers(("_grk", "1"), ("_grs", "5000000000")).Answers(("_rkl", "not json")).Answers(("_scul", "not json"))
            .Answers(("_scul", "null"))
            .Answers(("_grk", "3"), ("_grs", "5000000000"), ("_pn", "900"))
            .Answers(("_rkl", """[{"_elm":"","_grs":5000000000}]"""));

        await Assert.ThrowsAsync<KestruneUnknownException>(() => KestruneClient.FetchRankingUserInformation(new(1)));
        await Assert.ThrowsAsync<KestruneUnknownException>(() => KestruneClient.FetchRankingUserList(new(1, 1, 10)));
        await Assert.ThrowsAsync<KestruneUnknownException>(() => KestruneClient.FetchTrendUsers(new()));
        await Assert.ThrowsAsync<KestruneUnknownException>(() => KestruneClient.FetchFriendList(new()));
        var place = await KestruneClient.FetchRankingUserInformation(new(1));
        var row = (await KestruneClient.FetchRankingUserList(new(1, 1, 10))).RankingUserList.Single();

        Assert.Equal((3, 5_000_000_000, 900), (place.Rank, place.Score, place.RankingUserCount));
        Assert.Equal(new RankingUserResponse("", "", "1", 1, 1, 0, 0, 5_000_000_000), row);
    }

    [Theory]
    [InlineData("7", "", FriendParamStatusType.NoUser, 99)]
    [InlineData("6", """{"_lv":"x"}""", FriendParamStatusType.Invalid, 99)]
    [InlineData("12", """{"_lv":1,"_elm":1,"_dcp":5,"_trp":6}""", (FriendParamStatusType)12, 5)]
    public async Task A_search_that_finds_nobody_is_still_an_answer(string status, string player, FriendParamStatusType expected, int power)
    {
        var backend = await ScriptedBackend.LoggedIn();
        backend.Answers(("_fsr", status), ("_fro", player));

        var response = await KestruneClient.SearchFriend(new("id"));

        Assert.Equal((expected, power), (response.FriendParamStatus, response.SearchFriendResult.DeckPower));
    }

    [Fact]
    public async Task The_account_is_read_with_all_its_pending_rewards()
    {
        var backend = await ScriptedBackend.LoggedIn();
        (string, string)[] members =
        [
            .. Purse, ("_ncn", "Tamsin"), ("_lgt", "2026/01/02 03:04:05"), ("_gst", "2025/01/02 03:04:05"), ("_thb", "101"), ("_lv", "8"),
            ("_elm", "2"), ("_dcp", "3"), ("_trp", "4"), ("_gdc", "5"), ("_frc", "6"), ("_frl", "30"),
            ("_cpsl", """[{"_cmpsd":1,"_dscm":"Sorry","_itp":7,"_itd":0,"_itv":100,"_vtd":1,"_stdt":"s","_eddt":"e"}]"""),
            ("_otspl", """[{"_trsc":"t","_prc":480,"_pcdt":"2026/01/01 00:00:00","_opdl":[{"_opd":9,"_am":2,"_lce":"pack"}]}]"""),
        ];
        backend.Answers(members).Answers([.. members.Where(member => member.Item1 != "_lv")]);

        var account = await KestruneClient.FetchUserInformation(new(3));

        Assert.Equal("3", backend.Requests.Single()["sgi"]);
        Assert.Equal(("Tamsin", 8, 30, 7), (account.Nickname, account.Level, account.FriendCountMax, account.FreeCurrencyAmount));
        Assert.Equal(("Sorry", 100), (account.Compensations.Single().Message, account.Compensations.Single().ItemAmount));
        Assert.Equal(new ExternalPaymentItemResponse(9, 2, "pack"), account.ExternalPaymentRewards.Single().Items.Single());
        Assert.Empty(account.OfferWallRewards);
        await Assert.ThrowsAsync<KestruneUnknownException>(() => KestruneClient.FetchUserInformation(new(3)));
    }

    [Fact]
    public async Task A_deferred_score_is_worked_out_for_every_attempt()
    {
        var backend = await ScriptedBackend.LoggedIn();
        backend.Refuses(5003).Answers().Answers();
        var score = 0L;

        await KestruneClient.SendRankingScore(new SendScratchRankingScoreRequest(5, () => score -= 1));

        Assert.Equal("-2", backend.Cipher.Decrypt(backend.Requests[^1]["grs"]));
    }
}
