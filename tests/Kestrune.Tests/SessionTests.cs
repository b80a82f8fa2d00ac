using System.Net;
using Kestrune;

namespace KestruneTests;

public sealed class SessionTests
{
    static readonly TrackFreeSpendRequest Spend = new(7, "route", 1, [("Bolt.", 3)]);
    static readonly (string, string)[] Purse = [("_cn", "me,100"), ("_fcn", "50"), ("_tcn", """[{"_tcd":3,"_am":"2"}]""")];

    [Fact]
    public async Task Without_stored_credentials_an_account_is_registered_and_logged_in()
    {
        var backend = new ScriptedBackend();
        backend.Sends(new { _td = backend.Cipher.Encrypt("new"), _lgtn = backend.Cipher.Encrypt("a+b/c") }).AnswersAs("new", "first");
        var config = backend.Config() with { DisplayLanguage = () => "fr", IsAgeOverSixteen = () => 1 };

        var credentials = await KestruneClient.Setup(config, "a user without a key", "");

        Assert.Equal(new RegisterUserResponse("new", "a+b/c"), credentials);
        var registration = backend.Requests[0];
        Assert.Equal(["Content-Type", "rpt", "lad", "iov"], registration.Form.Select(field => field.Key));
        Assert.Equal("2 4 1", string.Join(' ', new[] { "rpt", "lad", "iov" }.Select(key => backend.Cipher.Decrypt(registration[key]))));
        Assert.Equal("a%2Bb%2Fc", backend.Requests[1]["lgtn"]);
    }

    [Fact]
    public async Task A_refused_token_is_renewed_and_the_request_repeated_with_the_new_one()
    {
        var backend = await ScriptedBackend.LoggedIn();
        backend.Refuses("5003").AnswersAs("me", "renewed").Answers(Purse);

        var response = await KestruneClient.TrackFreeSpend(Spend);

        Assert.Equal((100, 50, new TicketResponse(3, 2)), (response.PaidCurrencyAmount, response.FreeCurrencyAmount, response.Tickets.Single()));
        Assert.Equal(["/api/fsp", "/api/lgn", "/api/fsp"], backend.Requests.Select(request => request.Path));
        Assert.Equal("renewed", backend.Requests[2]["tn"]);
        Assert.Equal(["Token不一致のためリトライ:1 (another token, asking again)"], backend.Warnings.Where(line => line.StartsWith("Token")));
    }

    [Fact]
    public async Task A_broken_connection_is_tried_four_times_under_one_request_id()
    {
        var backend = await ScriptedBackend.LoggedIn();
        for (var i = 0; i < 4; i++) backend.SendsText("", HttpStatusCode.BadGateway);

        var failure = await Assert.ThrowsAsync<TransportException>(() => KestruneClient.TrackFreeSpend(Spend));

        Assert.Equal((502, TransportResult.ProtocolError), (failure.ResponseCode, failure.Result));
        Assert.Equal(4, backend.Requests.Count);
        Assert.Single(backend.Requests.Select(request => request.Id).Distinct());
        Assert.Equal(
        [
            "通信エラーのためリトライ:1 (no connection, asking again)",
            "通信エラーのためリトライ:2 (no connection, asking again)",
            "通信エラーのためリトライ:3 (no connection, asking again)",
        ], backend.Warnings.Where(line => line.StartsWith("通信")));
    }

    [Fact]
    public async Task The_same_request_after_a_lost_answer_carries_the_same_id_once()
    {
        var backend = await ScriptedBackend.LoggedIn(timeoutSeconds: 0.05);
        backend.SendsText("", HttpStatusCode.RequestTimeout).Answers(Purse).Answers(Purse);

        var late = await Assert.ThrowsAsync<KestruneUnknownException>(() => KestruneClient.TrackFreeSpend(Spend));
        await KestruneClient.TrackFreeSpend(Spend);
        await KestruneClient.TrackFreeSpend(Spend);

        Assert.IsType<TimeoutException>(late.InnerException);
        Assert.Equal(backend.Requests[0].Id, backend.Requests[1].Id);
        Assert.NotEqual(backend.Requests[1].Id, backend.Requests[2].Id);
    }

    /// <summary>The first attempt may have got through.</summary>
    [Fact]
    public async Task A_request_keeps_its_id_if_the_session_ends_right_after_a_lost_answer()
    {
        var backend = await ScriptedBackend.LoggedIn(retries: 1);
        backend.SendsText("", HttpStatusCode.BadGateway).Refuses(5003).Answers();
        await Assert.ThrowsAsync<KestruneException>(() => KestruneClient.UpdateLocale(new("en")));
        await KestruneClient.UpdateLocale(new("en"));
        Assert.Equal((3, 1), (backend.Requests.Count, backend.Requests.Select(request => request.Id).Distinct().Count()));
    }

    [Fact]
    public async Task A_change_back_after_a_lost_answer_is_a_new_request()
    {
        var backend = await ScriptedBackend.LoggedIn();
        backend.SendsText("cut off {").Answers().Answers();
        await Assert.ThrowsAsync<KestruneUnknownException>(() => KestruneClient.UpdateLocale(new("en")));
        await KestruneClient.UpdateLocale(new("fr"));
        await KestruneClient.UpdateLocale(new("en"));
        Assert.Equal(3, backend.Requests.Select(request => request.Id).Distinct().Count());
    }

    [Theory]
    [InlineData("cut off {")]
    [InlineData("[]")]
    [InlineData("""{"_td":"not enciphered","_tn":""}""")]
    [InlineData("{}")]
    public async Task An_unreadable_answer_fails_the_call_and_leaves_the_session_usable(string answer)
    {
        var backend = await ScriptedBackend.LoggedIn();
        backend.SendsText(answer).AnswersAs("somebody else", "token").Answers();

        await Assert.ThrowsAsync<KestruneUnknownException>(() => KestruneClient.UpdateLocale(new("en")));
        await Assert.ThrowsAsync<KestruneUnknownException>(() => KestruneClient.UpdateLocale(new("en")));
        await KestruneClient.UpdateLocale(new("en"));

        Assert.Equal("me", backend.Cipher.Decrypt(backend.Requests[^1]["td"]));
        Assert.Equal("token", backend.Requests[^1]["tn"]);
    }

    [Fact]
    public async Task An_answer_that_comes_after_the_next_login_leaves_the_new_session_as_it_is()
    {
        var backend = await ScriptedBackend.LoggedIn();
        var late = new TaskCompletionSource();
        backend.Holds(late.Task).Answers().AnswersAs("me", "new").Answers();

        var log = KestruneClient.UpdateLocale(new("en"));
        await KestruneClient.Login(null);
        late.SetResult();
        await log;
        await KestruneClient.UpdateLocale(new("ko"));

        Assert.Equal("new", backend.Requests[^1]["tn"]);
    }

    [Fact]
    public async Task An_answer_without_a_token_makes_the_next_call_log_in_first()
    {
        var backend = await ScriptedBackend.LoggedIn();
        backend.AnswersAs("me", "").AnswersAs("me", "new").Answers();

        await KestruneClient.UpdateLocale(new("ko"));
        await KestruneClient.UpdateLocale(new("ko"));

        Assert.Equal(["/api/cglad", "/api/lgn", "/api/cglad"], backend.Requests.Select(request => request.Path));
    }

    [Fact]
    public async Task A_login_without_credentials_fails_instead_of_recursing()
    {
        var backend = new ScriptedBackend();
        backend.Sends(new { _td = backend.Cipher.Encrypt("me") });   // no login token

        await Assert.ThrowsAsync<KestruneInvalidParameterException>(() => KestruneClient.Setup(backend.Config(), null, null));

        Assert.Single(backend.Requests);
    }

    [Fact]
    public async Task The_log_lists_requests_and_answers_without_their_content()
    {
        var backend = await ScriptedBackend.LoggedIn();
        backend.Answers();

        await KestruneClient.CancelFriend(new("friend"));

        Assert.Contains(backend.Lines, line =>
            line.Contains("/api/cacf , formFields: ", StringComparison.Ordinal) && line.Contains("tn, td", StringComparison.Ordinal));
        foreach (var secret in new[] { "\"token\"", "_td", "_tn" })
            Assert.DoesNotContain(backend.Lines, line => line.Contains(secret, StringComparison.Ordinal));
        Assert.Contains(backend.Lines, line => line.Contains("ResponseData Size", StringComparison.Ordinal));
    }
}
