/*
 * Checks that free currency and payments are booked exactly once, whatever happens to the answers
 * on the way. Currency is earned in two steps, recorded under an id and then received into the
 * wallet, which Earn combines. To disturb or copy the traffic, the tests put a DelegatingHandler
 * between the client and the backend: UnreliableLine spoils one answer, Recorder keeps the last
 * request body. The balance afterwards shows how often a payment was booked.
 */
using Kestrune;

namespace LocalBackendTests;

public sealed class CurrencyTests : BackendTest
{
    /// <summary>
    /// The amounts default to zero, so a test names just what it spends. Nothing is checked here,
    /// which lets tests pass negative or unaffordable amounts through to the backend.
    /// </summary>
    static TrackConsumeCurrencyRequest Spending(int paid = 0, int free = 0, int tickets = 0, int ticketId = 0) =>
        new(paid, free, tickets, ticketId, 0, "test", 1, null);

    /// <summary>
    /// Both steps use the same id, and an id can be used once per player. With a ticketId, the
    /// amount counts tickets of that kind instead of gems.
    /// </summary>
    static async Task Earn(string id, int amount, int ticketId = 0)
    {
        await KestruneClient.TrackGetFreeCurrency(new([(id, amount, 0, ticketId, "test")]));
        await KestruneClient.ReceiveFreeCurrency(new([id]));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Currency_is_earned_and_spent_once_also_after_a_restart(bool overPort)
    {
        var (credentials, _) = await Join(overPort ? ConfigOverPort() : null);
        await Earn("mission.1", 300);
        await Earn("login.1", 2, ticketId: 1);

        var balance = await KestruneClient.TrackConsumeCurrency(Spending(free: 120, tickets: 1, ticketId: 1));

        // 300 - 120 = 180 gems, and 2 - 1 = 1 ticket of kind 1.
        Assert.Equal((0, 180, new TicketResponse(1, 1)), (balance.PaidCurrencyAmount, balance.FreeCurrencyAmount, balance.Tickets.Single()));
        Restart();
        await Return(credentials);
        Assert.Equal(180, (await KestruneClient.FetchUserInformation(new(0))).FreeCurrencyAmount);
        // Used ids must survive the restart, or a mission could pay out again. Both steps refuse
        // the id on their own and name it in the exception.
        var again = await Assert.ThrowsAsync<KestruneAcquireFreeCurrencyException>(
            () => KestruneClient.TrackGetFreeCurrency(new([("mission.1", 300, 0, 0, "test")])));
        Assert.Equal("mission.1", again.DuplicateFreeGems.Single().Id);
        var twice = await Assert.ThrowsAsync<KestruneReceiveFreeCurrencyException>(() => KestruneClient.ReceiveFreeCurrency(new(["mission.1"])));
        Assert.Equal("mission.1", twice.DuplicateFreeGems.Single().Id);
    }

    [Fact]
    public async Task Absurd_or_unknown_amounts_are_refused_and_change_nothing()
    {
        await Join();
        await Earn("a", 10);

        Assert.Equal(ErrorType.SpendCoinError, await Refused(() => KestruneClient.TrackConsumeCurrency(Spending(free: 11))));
        // A negative price would raise the balance if it were simply subtracted.
        Assert.Equal(ErrorType.SpendCoinError, await Refused(() => KestruneClient.TrackConsumeCurrency(Spending(free: -5))));
        Assert.Equal(ErrorType.SpendCoinError, await Refused(() => KestruneClient.TrackConsumeCurrency(Spending(paid: 1))));
        Assert.Equal(ErrorType.SpendCoinError, await Refused(() => KestruneClient.TrackConsumeCurrency(Spending(tickets: 1, ticketId: 9))));
        Assert.Equal(ErrorType.MasterValidationError, await Refused(() => KestruneClient.TrackGetFreeCurrency(new([("b", int.MaxValue, 0, 0, "")]))));
        // One bad entry refuses the whole batch: the 5 for "b" must not be recorded because "c" is
        // negative. The attempt to receive "b" below proves that.
        Assert.Equal(ErrorType.MasterValidationError, await Refused(() => KestruneClient.TrackGetFreeCurrency(new([("b", 5, 0, 0, ""), ("c", -5, 0, 0, "")]))));
        Assert.Equal(ErrorType.ReceiveCoinError, await Refused(() => KestruneClient.ReceiveFreeCurrency(new(["b"]))));

        Assert.Equal(10, (await KestruneClient.FetchUserInformation(new(0))).FreeCurrencyAmount);
    }

    /// <summary>The answer to a payment is lost in different ways. The player pays once and gets the goods.</summary>
    [Theory]
    [InlineData(Loss.ConnectionBreaks)]
    [InlineData(Loss.Garbled)]
    [InlineData(Loss.CutOff)]
    [InlineData(Loss.Late)]
    public async Task A_payment_whose_answer_was_lost_is_booked_once(Loss loss)
    {
        var line = new UnreliableLine(new LocalBackend.BackendHandler(Backend));
        // A late answer ends with the client's timeout, so that case gets a short one. The others
        // get 20 seconds so that a slow machine does not cause a second loss.
        await Join(Config with { Handler = line, Timeout = TimeSpan.FromSeconds(loss == Loss.Late ? 0.3 : 20) });
        await Earn("a", 100);
        // Set after joining and earning, so that the loss hits the payment.
        line.Next = loss;

        var balance = 0;
        // Zero means that no answer has arrived yet. This works because the true balance after the
        // payment is 70.
        for (var attempt = 0; attempt < 2 && balance == 0; attempt++)   // the player taps again after an error
        {
            try
            {
                balance = (await KestruneClient.TrackConsumeCurrency(Spending(free: 30))).FreeCurrencyAmount;
            }
            catch (KestruneUnknownException)
            {
            }
        }

        // 100 - 30 = 70. Booking the repeated payment as well would leave 40.
        Assert.Equal(70, balance);
        // A new payment of the same amount must still cost something, so the backend may not
        // mistake it for a repetition.
        Assert.Equal(40, (await KestruneClient.TrackConsumeCurrency(Spending(free: 30))).FreeCurrencyAmount);
    }

    [Fact]
    public async Task A_recorded_payment_that_is_sent_again_is_not_booked()
    {
        var line = new Recorder(new LocalBackend.BackendHandler(Backend));
        await Join(Config with { Handler = line });
        await Earn("a", 100);
        await KestruneClient.TrackConsumeCurrency(Spending(free: 30));

        // Sends the copied bytes past the client, which would otherwise build a new request. This
        // has to happen before the next client call, because that overwrites line.Last.
        using var http = new HttpClient(new LocalBackend.BackendHandler(Backend));
        await http.PostAsync("http://backend/api/sp", new StringContent(line.Last, null, "application/x-www-form-urlencoded"));

        Assert.Equal(70, (await KestruneClient.FetchUserInformation(new(0))).FreeCurrencyAmount);
    }

    sealed class Recorder(HttpMessageHandler backend) : DelegatingHandler(backend)
    {
        public string Last { get; private set; } = "";

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            // Reading buffers the content, so the same request can still be sent afterwards.
            Last = await request.Content!.ReadAsStringAsync(cancellationToken);
            return await base.SendAsync(request, cancellationToken);
        }
    }

    /// <summary>
    /// Public because a public test method takes it as a parameter.
    /// </summary>
    public enum Loss
    {
        None,
        ConnectionBreaks,
        Garbled,
        CutOff,
        Late,
    }

    sealed class UnreliableLine(HttpMessageHandler backend) : DelegatingHandler(backend)
    {
        public Loss Next { get; set; }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            // The backend handles the request first. The payment is therefore already booked when
            // its answer gets lost.
            var response = await base.SendAsync(request, cancellationToken);
            // Taken and cleared at once, so one answer is spoiled and a repeated request gets
            // through.
            var loss = Next;
            Next = Loss.None;
            var body = await response.Content.ReadAsByteArrayAsync(cancellationToken);
            switch (loss)
            {
                case Loss.ConnectionBreaks:
                    throw new HttpRequestException("gone");
                case Loss.Garbled:
                    body[12] ^= 1;   // in the user's id
                    break;
                case Loss.CutOff:
                    body = body[..(body.Length / 2)];
                    break;
                case Loss.Late:
                    // Ends by cancellation, which throws, so the late answer never reaches the
                    // client.
                    await Task.Delay(Timeout.Infinite, cancellationToken);
                    break;
            }
            response.Content = new ByteArrayContent(body);
            return response;
        }
    }
}
