using System.Net;
using System.Text.Json;
using Kestrune;
using LocalBackend;

namespace LocalBackendTests;

public sealed class AccountTests : BackendTest
{
    static readonly UpdateUserInformationRequest Profile = new("Tamsin", 10, "1_r3", 4, 2, 900, 1_000, 50, true, 0);

    [Fact]
    public async Task A_session_is_good_for_its_own_player_only()
    {
        var (ada, _) = await Join();
        var (ben, _) = await Join();
        await Return(ada);
        var cipher = new Encryptor(16, Settings.ServerKey);
        var adaToken = Backend.Data.Players.FindAccount(ada.KestruneUserId)!.Account!.Token;
        using var http = new HttpClient(new BackendHandler(Backend));

        var answer = await http.PostAsync("http://backend/api/gfl", new FormUrlEncodedContent(
            [new("tn", adaToken), new("td", cipher.Encrypt(ben.KestruneUserId))]));

        Assert.Contains("5003", await answer.Content.ReadAsStringAsync());
        Assert.Equal(ErrorType.LoginTokenError, await Refused(() => KestruneClient.Setup(Config, ben.KestruneUserId, ada.LoginToken)));
    }

    [Fact]
    public async Task The_client_recovers_from_a_session_that_is_over()
    {
        await Join();
        KestruneClient.DebugSetInvalidToken();

        Assert.Equal("Tamsin", (await KestruneClient.UpdateUserInformation(Profile)).Nickname);
        Assert.Equal(ErrorType.MasterValidationError, await Refused(() => KestruneClient.UpdateUserInformation(Profile with { Level = -1 })));
    }

    [Fact]
    public async Task An_account_moves_to_another_device_once()
    {
        var (old, oldId) = await Join();
        await KestruneClient.UpdateUserInformation(Profile);
        var pass = (await KestruneClient.PutMigrateData(null)).MigrationId;
        await KestruneClient.SendUserDeleteRequest(new("1"));
        var (device, _) = await Join();

        Assert.Equal(ErrorType.MigrationNotFoundError, await Refused(() => KestruneClient.FetchMigrateData(new("nonsense"))));
        Assert.Equal(ErrorType.MigrationInputUserError, await Refused(() => KestruneClient.DoDataMigration(new("1", pass))));
        var known = await KestruneClient.FetchMigrateData(new(pass));
        Assert.Equal((pass, oldId, "2", 0), (known.MigrationId, known.MigrationUserSubId, known.MigrationPlatformId, known.MigrationCount));
        await KestruneClient.DoDataMigration(new(oldId, pass));

        Assert.Equal("Tamsin", (await KestruneClient.FetchUserInformation(new(0))).Nickname);
        Restart();
        Clock.Pass(TimeSpan.FromDays(31));
        await KestruneClient.Setup(Config, old.KestruneUserId, device.LoginToken);
        Assert.Equal(1, (await KestruneClient.FetchMigrateData(new(pass))).MigrationCount);
        await Join();
        Assert.Equal(ErrorType.MigrationValidateError, await Refused(() => KestruneClient.DoDataMigration(new(oldId, pass))));
    }

    [Fact]
    public async Task A_registration_whose_answer_is_lost_creates_one_account()
    {
        var lost = 2;
        await Join(Config with { Handler = new Line(Config.Handler!, Lose) });
        Assert.Equal((-1, 1), (lost, Backend.Data.Players.All.Count(player => player.Account is not null)));

        void Lose(string path)
        {
            if (path == "/api/rgt" && lost-- > 0) throw new HttpRequestException("no way back");
        }
    }

    /// <summary>The player's own game is intact, and nobody else has the credentials of the account.</summary>
    [Fact]
    public async Task A_player_can_log_in_again_after_the_backends_state_file_was_lost()
    {
        var (ada, _) = await Join();
        Backend.Dispose();
        File.Delete(Path.Combine(Settings.DataFolder, "backend.state"));
        Restart();

        await Return(ada);
        Assert.Equal(ErrorType.LoginTokenError, await Refused(() => KestruneClient.Setup(Config, ada.KestruneUserId, "another token")));
    }

    /// <summary>The request reuses an id that another path has answered before, so that it looks like a repetition.</summary>
    [Fact]
    public async Task A_used_migration_code_does_not_work_for_others()
    {
        var (_, oldId) = await Join();
        var pass = (await KestruneClient.PutMigrateData(null)).MigrationId;
        await Join();
        await KestruneClient.DoDataMigration(new(oldId, pass));
        var (thief, _) = await Join();
        var cipher = new Encryptor(16, Settings.ServerKey);
        var token = Backend.Data.Players.FindAccount(thief.KestruneUserId)!.Account!.Token;
        using var http = new HttpClient(new BackendHandler(Backend)) { DefaultRequestHeaders = { { Const.RequestIdHeader, "again" } } };

        await Send("/api/cglad", ("lad", cipher.Encrypt("1")));
        var answer = await Send("/api/mmg", ("rd", cipher.Encrypt($"{token},{pass}")), ("miu", cipher.Encrypt($"{token},{oldId}")));
        Assert.Contains($"{(int)ErrorType.MigrationValidateError}", answer);

        async Task<string> Send(string path, params (string Name, string Value)[] fields)
        {
            var values = fields.Select(field => new KeyValuePair<string, string>(field.Name, field.Value));
            var form = new FormUrlEncodedContent([new("tn", token), new("td", cipher.Encrypt(thief.KestruneUserId)), .. values]);
            return await (await http.PostAsync("http://backend" + path, form)).Content.ReadAsStringAsync();
        }
    }

    [Fact]
    public async Task The_state_file_contains_no_usable_token()
    {
        var (ada, _) = await Join();
        var session = Backend.Data.Players.FindAccount(ada.KestruneUserId)!.Account!.Token;
        Backend.Dispose();
        var book = File.ReadAllText(Path.Combine(Settings.DataFolder, "backend.state"));
        Assert.Contains(ada.KestruneUserId, book);
        Assert.DoesNotContain(JsonEncodedText.Encode(ada.LoginToken).ToString(), book);
        Assert.DoesNotContain(JsonEncodedText.Encode(session).ToString(), book);
    }

    [Theory]
    [InlineData("/api/lgn", 2_000_000)]
    [InlineData("/store/purchase", 2_000_000)]
    public async Task Requests_that_are_too_large_are_refused(string path, int size)
    {
        using var http = new HttpClient();
        var answer = await http.PostAsync(ConfigOverPort().DomainPath + path, new ByteArrayContent(new byte[size]));
        Assert.Equal(HttpStatusCode.RequestEntityTooLarge, answer.StatusCode);
    }

    [Fact]
    public async Task Grants_can_be_claimed_once()
    {
        var (_, id) = await Join();
        var now = Backend.Data.Clock.Now;
        Backend.Data.Players.Find(id)!.Account!.Grants.AddRange(
        [
            new(GrantKind.Compensation, "7", "Sorry for the rain", 7, 0, 100, 100, now, now.AddDays(1)),
            new(GrantKind.ExternalPayment, "t-1", "pack", 0, 9, 2, 0, now, now.AddDays(1), 480),
        ]);

        var account = await KestruneClient.FetchUserInformation(new(0));
        await KestruneClient.ReceiveCompensation(new([account.Compensations.Single().CompensationId]));

        Assert.Equal("Sorry for the rain", account.Compensations.Single().Message);
        Assert.Equal(9, account.ExternalPaymentRewards.Single().Items.Single().OapProductId);
        Assert.Empty((await KestruneClient.FetchUserInformation(new(0))).Compensations);
        Assert.Equal(ErrorType.ReceiveCompensationDuplicatedError, await Refused(() => KestruneClient.ReceiveCompensation(new([7]))));
        Assert.Equal(ErrorType.ReceiveCompensationNotRegisteredError, await Refused(() => KestruneClient.ReceiveCompensation(new([8]))));
        await KestruneClient.ReceiveExternalPaymentReward(new(["t-1"]));
        var twice = await Assert.ThrowsAsync<KestruneReceiveExternalPaymentRewardDuplicatedException>(
            () => KestruneClient.ReceiveExternalPaymentReward(new(["t-1"])));
        Assert.Equal("t-1", twice.DuplicateRewards.Single().Id);
    }

    [Fact]
    public async Task The_offer_wall_needs_a_signed_address_and_pays_once()
    {
        await Join();
        var address = (await KestruneClient.FetchOfferWallAddress()).Address;
        using var http = new HttpClient(new BackendHandler(Backend));

        Assert.Equal(HttpStatusCode.Forbidden, (await http.GetAsync(address.Replace("identifier=", "identifier=1", StringComparison.Ordinal))).StatusCode);
        foreach (var answer in new[] { 1, 2, 2 }) Assert.True((await http.GetAsync($"{address}&offer=noodles&answer={answer}")).IsSuccessStatusCode);

        var reward = (await KestruneClient.FetchUserInformation(new(0))).OfferWallRewards.Single();
        await KestruneClient.ReceiveOfferWallReward(new([reward.AchievedId]));
        await http.GetAsync($"{address}&offer=noodles&answer=2");
        Assert.Empty((await KestruneClient.FetchUserInformation(new(0))).OfferWallRewards);
    }

    [Fact]
    public async Task A_player_who_asked_for_deletion_and_stays_away_is_deleted()
    {
        const int bestScores = 11;
        var (stays, friend) = await Join();
        await KestruneClient.SendUserDeleteRequest(new("1"));
        var (leaves, id) = await Join();
        await KestruneClient.FriendRequest(new(friend));
        await KestruneClient.SendLike(new(friend));
        await KestruneClient.RegisterRanking(new(bestScores));
        await KestruneClient.SendRankingScore(new SendRankingScoreRequest(bestScores, 1_000_000));
        await KestruneClient.TrackGetFreeCurrency(new([("gems", 5, 1, 0, "")]));
        string[] left = [$"torva/Deck/prd/{id}.json", $"Fernquill/prd/{leaves.KestruneUserId}/1_Master.db"], others = [$"torva/Deck/prd/{id}1.json"];
        foreach (var name in left.Concat(others)) await Backend.Data.Objects.PutAsync("fernquill", name, _ => Task.CompletedTask);
        await KestruneClient.SendUserDeleteRequest(new("1"));
        await Return(stays);
        await KestruneClient.PermitFriendRequest(new(id));

        Clock.Pass(TimeSpan.FromDays(31));

        await Return(stays);
        Assert.Equal(FriendParamStatusType.NoUser, (await KestruneClient.SearchFriend(new(id))).FriendParamStatus);
        Assert.Equal(0, (await KestruneClient.FetchUserInformation(new(0))).FriendCount);
        Assert.False(Backend.Data.Rankings.Of(bestScores, Backend.Data.Clock.Now).Contains(id));
        Assert.All(left, name => Assert.Null(Backend.Data.Objects.Find("fernquill", name)));
        Assert.All(others, name => Assert.NotNull(Backend.Data.Objects.Find("fernquill", name)));
        Assert.All(Directory.GetFiles(Settings.DataFolder, "backend.state*"), book => Assert.DoesNotContain(id, File.ReadAllText(book)));
        Restart();
        Assert.Equal(ErrorType.LoginTokenError, await Refused(() => Return(leaves)));
    }

    /// <summary>A login usually cancels the deletion, as the player has come back. Here, it only belongs to the repeated request.</summary>
    [Fact]
    public async Task A_deletion_request_counts_even_if_its_answer_and_the_session_are_lost()
    {
        var (me, _) = await Join();
        var account = Backend.Data.Players.FindAccount(me.KestruneUserId)!.Account!;
        var isLost = false;
        await KestruneClient.Setup(Config with { Handler = new Line(Config.Handler!, Answer) }, me.KestruneUserId, me.LoginToken);

        await KestruneClient.SendUserDeleteRequest(new("1"));

        Assert.True(isLost);
        Assert.NotNull(account.DeletionRequestedAt);

        void Answer(string path)
        {
            if (isLost || path != "/api/udrq") return;
            isLost = true;
            account.Token = "";
            throw new HttpRequestException("no way back");
        }
    }

    sealed class Line(HttpMessageHandler backend, Action<string> answered) : DelegatingHandler(backend)
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            var answer = await base.SendAsync(request, cancellationToken);
            answered(request.RequestUri!.AbsolutePath);
            return answer;
        }
    }

    [Fact]
    public async Task Actions_are_logged_one_to_a_line()
    {
        var (_, id) = await Join();
        await KestruneClient.TrackActionLog(new("clear_mission", ["5", "a\nb"]));
        Backend.Dispose();

        Assert.EndsWith($"{id}\tclear_mission\t5\ta b", File.ReadLines(Path.Combine(Settings.DataFolder, "actions.log")).Last());
    }
}
