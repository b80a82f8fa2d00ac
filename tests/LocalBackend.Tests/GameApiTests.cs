/*
 * Tests the game's own Api layer on top of the client: signing in, the wallet it shows, how errors
 * are translated, and the loading indicator. Calls go through Api to the backend of the test, and
 * the results are read from the state that Api keeps, such as FreeCoin, TicketCounts and Screen.
 * Some tests call Api.Setup again with a handler that delays or breaks the traffic, which has to
 * happen before they sign in.
 */
using Kestrune;
using Ostra;
using Ostra.Tests;

namespace LocalBackendTests;

public sealed class GameApiTests : ClientTest
{
    /// <summary>
    /// Notes the failure and returns, which lets the login try again.
    /// </summary>
    sealed class RecordingErrorHandler : IApiErrorHandler
    {
        public List<Exception> Failures { get; } = [];

        public Task HandleAsync(Exception failure)
        {
            Failures.Add(failure);
            return Task.CompletedTask;
        }
    }

    [Fact]
    public async Task The_first_start_registers_an_account_and_the_next_one_uses_it()
    {
        await Api.LoginWithRetryAsync(new RecordingErrorHandler());
        var id = AccountAPI.GetDisplayableUserId();
        var token = AccountAPI.GetLoginToken();

        // Signing in again must find the saved account. A second registration would change the id
        // and the token.
        await Api.LoginWithRetryAsync(new RecordingErrorHandler());

        Assert.NotEmpty(id);
        Assert.Equal((id, token), (AccountAPI.GetDisplayableUserId(), AccountAPI.GetLoginToken()));
    }

    [Fact]
    public async Task The_wallet_shows_the_balance_that_the_backend_reports()
    {
        await Api.RegisterOrLoginServer();
        var tickets = new List<KeyValuePair<int, int>>();
        // Subscribed before anything is earned, so the list shows each change in order.
        using var subscription = Api.TicketCounts.Changed.Subscribe(tickets.Add);

        await Api.TrackGetFreeCurrency([("a", 50, 50, 0, "x"), ("b", 3, 3, 1, "x")]);
        await Api.ReceiveFreeCurrency(["a", "b"]);
        await Api.TrackConsumeCurrency(0, 20, 1, 1, 0, "gacha", 1, [(ItemType.Bolt, "0", 5)]);

        // 50 - 20 = 30 gems. The tickets change to 3 when received and to 2 when one is spent;
        // recording them beforehand changes nothing.
        Assert.Equal((0, 30), (Api.PaidCoin.CurrentValue, Api.FreeCoin.CurrentValue));
        Assert.Equal([new(1, 3), new(1, 2)], tickets);
    }

    /// <summary>The player's new level is reported while the gems for the same stage are being received.</summary>
    [Fact]
    public async Task A_late_answer_with_an_old_balance_takes_no_gems_away()
    {
        var line = new HeldResponses(Config.Handler!);
        Api.Setup(Config with { Handler = line }, null, null);
        await Api.RegisterOrLoginServer();
        await Api.TrackGetFreeCurrency([("a", 50, 50, 0, "x")]);
        line.Hold("/api/stu");
        // Not awaited, as its answer is held back. The loop below waits until the backend has
        // answered, so that this answer still contains the balance before the gems.
        var reported = Api.UpdateUserInformation("Tamsin", 0, "", 2, 0, 0, 0, 0, false, 0);
        while (!line.HasAnswer) await Task.Delay(1);
        await Api.ReceiveFreeCurrency(["a"]);
        // The old answer with 0 gems now arrives after the newer one with 50 and must not replace
        // it.
        line.Release();
        await reported;
        Assert.Equal(50, Api.FreeCoin.CurrentValue);
    }

    [Fact]
    public async Task Backend_errors_become_exceptions_with_a_code_and_a_follow_up()
    {
        await Api.RegisterOrLoginServer();
        await Api.TrackGetFreeCurrency([("a", 50, 50, 0, "x")]);

        // The 50 gems are recorded but not received, so the wallet is empty and even 5 are too
        // many.
        var poor = await Assert.ThrowsAsync<BackendErrorException>(() => Api.TrackConsumeCurrency(0, 5, 0, 0, 0, "", 1, null));
        var twice = await Assert.ThrowsAsync<DuplicateFreeCoinException>(() => Api.TrackGetFreeCurrency([("a", 50, 50, 0, "x")]));
        // This exception reaches the caller in the client's own type, with the ids that were not
        // registered.
        var raw = await Assert.ThrowsAsync<KestruneReceiveOfferWallRewardNotRegisteredException>(() => Api.ReceiveOfferWallReward(["w"]));

        Assert.Equal((25022, ErrorType.SpendCoinError, FollowUpAction.Through), (poor.ErrorCode, poor.ErrorType, poor.FollowUp));
        Assert.Equal(("a", "25023"), (twice.DuplicateFreeGems.Single().Id, twice.Code));
        Assert.Equal(["w"], raw.NotRegisteredAchievedIds);
        // The failed calls must also have taken the loading indicator away.
        Assert.False(Screen.IsShowing);
    }

    [Fact]
    public async Task A_device_whose_account_has_moved_away_has_to_quit()
    {
        await Api.RegisterOrLoginServer();
        DataMigrationAPI.SetPassword("used");
        // Changes the account directly in the backend's data, so the device keeps a login that is
        // no longer accepted.
        var account = Backend.Data.Players.FindAccount(AccountAPI.GetUserId())!.Account!;
        account.LoginTokens.Clear();
        account.Token = "";

        var refused = await Assert.ThrowsAsync<BackendErrorException>(() => Api.FetchFriendList());

        Assert.Equal(FollowUpAction.ApplicationQuit, refused.FollowUp);
    }

    [Fact]
    public async Task The_loading_indicator_disappears_when_the_last_call_has_ended_or_failed()
    {
        using var view = new CancellationTokenSource();

        // The indicator is visible while the call runs and must go even when the view is closed
        // and the call ends with an exception, which is passed on.
        await Assert.ThrowsAsync<OperationCanceledException>(() => Api.CallGuardedAsync<int>(() =>
        {
            Assert.True(Screen.IsShowing);
            view.Cancel();
            throw new OperationCanceledException();
        }, view.Token));
        Assert.False(Screen.IsShowing);

        // Two calls overlap. The end of the first must not hide the indicator while the second is
        // still waiting.
        TaskCompletionSource<int> first = new(), second = new();
        Task[] calls = [Api.CallGuardedAsync(() => first.Task, default), Api.CallGuardedAsync(() => second.Task, default)];
        first.SetResult(1);
        await calls[0];
        Assert.True(Screen.IsShowing);
        second.SetResult(2);
        await calls[1];
        Assert.False(Screen.IsShowing);
    }

    [Fact]
    public async Task A_login_is_tried_until_it_succeeds()
    {
        var errors = new RecordingErrorHandler();
        // Without retries in the client, the single failure reaches the error handler. Otherwise
        // the client might hide it.
        Api.Setup(Config with { Handler = new FailsOnce(new LocalBackend.BackendHandler(Backend)), MaxRetryCount = 0 }, null, null);

        await Api.LoginWithRetryAsync(errors);

        Assert.IsType<TransportException>(errors.Failures.Single());
    }

    sealed class FailsOnce(HttpMessageHandler backend) : DelegatingHandler(backend)
    {
        bool _failed;

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            if (_failed) return base.SendAsync(request, cancellationToken);
            // Set before throwing, so the next request goes through to the backend.
            _failed = true;
            throw new HttpRequestException("no way through");
        }
    }
}
