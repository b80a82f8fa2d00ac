/*
 * Checks the client that asks the backend whether the game may go on: maintenance, a required
 * update, a new day or a ban can interrupt it. The test class serves as the logger, and the nested
 * Game plays the game's part by supplying settings, time and ban list and taking in the answers.
 * Gate connects both to the shared TallisClient instance and must run before a check.
 */
using LocalBackend;
using Ostra.Data;
using SharedOutGame.Common;
using SharedOutGame.Tallis;

namespace LocalBackendTests;

public sealed class InterruptionCheckTests : BackendTest, IOutGameLogger
{
    readonly Game _game = new();

    /// <summary>
    /// Replaces _game.Settings and initialises the shared instance again. Tests that need other
    /// settings must therefore change them after this call.
    /// </summary>
    TallisClient Gate(string version = "1.2.0")
    {
        _game.Settings = new("http://backend/api/kapwe", "mn", "prs", "st", 8, Settings.TimeKeyHex, Settings.TimeIvHex, TimeSpan.Zero);
        var gate = TallisClient.Instance;
        gate.Initialize(new TallisSettings(_game, this, new RetrySettings(1_000, 1, 1))
        {
            Http = new HttpClient(new BackendHandler(Backend)), ApplicationVersion = version,
        });
        return gate;
    }

    [Fact]
    public async Task The_session_check_returns_the_first_reason_to_interrupt_the_game()
    {
        // All four reasons apply at first. They are removed one by one, so each answer shows which
        // reason comes next: maintenance, version, date, ban.
        _game.Required = AppVersion.Parse("1.10");
        _game.Now = _game.NextDateUpdateAt;
        _game.Banned = "me";
        Backend.Time.MaintenanceText = "Back at six.";
        var answers = new List<IInterruptionResult>();
        async Task Ask(string version = "1.10.0") => answers.Add(await Gate(version).ValidateInterruptionApplication(default));

        // 1.9.9 is older than 1.10 because the parts are compared as numbers, not as text. 1.10.0
        // is enough later on.
        await Ask("1.9.9");
        Backend.Time.MaintenanceText = null;
        await Ask("1.9.9");
        await Ask();
        // One second before NextDateUpdateAt the day has not changed yet. At that very time it
        // has.
        _game.Now = _game.Now.AddSeconds(-1);
        await Ask();
        _game.Banned = "somebody";
        await Ask();
        // A clock that is 30 days behind the next update also counts as a changed date.
        _game.Now = _game.Now.AddDays(-30);
        await Ask();

        Assert.Equal(
            [
                new MaintenanceInterruption(MaintenanceType.Normal, "Back at six."), new UpdateRequiredInterruption(new(1, 9, 9)),
                new DateChangedInterruption(), new BannedInterruption("me"), NoInterruption.Instance,
                new DateChangedInterruption(),
            ], answers);
        Assert.Equal(Clock.GetUtcNow().DateTime, _game.ServerTime);
    }

    [Theory]
    [InlineData("2024-4-1 10:00:00", 16, "2024-4-1 16:00:00")]
    [InlineData("2024-4-1 16:30:00", 16, "2024-4-2 16:00:00")]
    [InlineData("2024-4-1 10:00:00", 4, "2024-4-2 4:00:00")]
    public async Task A_new_day_sets_the_time_of_the_next_one(string now, int hour, string next)
    {
        _game.Now = TimeUtility.Parse(now);
        // Makes the update due right now. The next one is the first reset hour after now: at 10:00
        // a reset at 16:00 is still to come today, while one at 4:00 comes tomorrow.
        _game.NextDateUpdateAt = _game.Now;
        _game.DateResetTime = TimeSpan.FromHours(hour);

        await Gate().UpdateInAppDate(default);

        Assert.Equal(TimeUtility.Parse(next), _game.NextDateUpdateAt);
    }

    [Fact]
    public async Task A_wrong_key_or_a_missing_answer_throws_with_the_reason()
    {
        var gate = Gate();
        _game.Settings = _game.Settings with { KeyHex = "00" };
        // The gate's settings refer to _game, so initialising again takes over the changed key.
        gate.Initialize(gate.Settings);
        var unreadable = await Assert.ThrowsAsync<ValidateInterruptionApplicationException>(() => gate.ValidateInterruptionApplication(default));
        _game.Settings = _game.Settings with { Url = "http://backend/api/nowhere" };
        gate.Initialize(gate.Settings);
        var missing = await Assert.ThrowsAsync<ReceiveServerTimeException>(() => gate.ReceiveServerTime(default));

        // The check wraps the failure of the time request, so the precise reason is found in the
        // inner exception. With a missing address, the HTTP error lies one level deeper.
        Assert.Equal(ValidateInterruptionApplicationFailReason.FalFetchNTP, unreadable.Reason);
        Assert.Equal(ServerTimeApiFailReason.FailParseResponse, Assert.IsType<ServerTimeApiException>(unreadable.InnerException).Reason);
        Assert.Contains("reason:FalFetchNTP", missing.Message);
        Assert.IsType<HttpRequestException>(missing.InnerException!.InnerException);
    }

    /// <summary>
    /// Checks the prefix of the client's info messages in passing. Warnings may have any text.
    /// </summary>
    void IOutGameLogger.Info(string text) => Assert.StartsWith("[Tallis] ", text);

    void IOutGameLogger.Warning(string text)
    {
    }

    /// <summary>
    /// Is its own ban list and that list's single entry. The player counts as banned when Banned
    /// equals UserId, "me".
    /// </summary>
    sealed class Game : IInAppDateAdapter, IValidateInterruptionAdapter, IBanListSource, IBannedUserData
    {
        public ServerTimeApiSettings Settings { get; set; } = null!;
        public ServerTimeApiSettings ServerTimeApiSettings => Settings;
        public DateTime ServerTime { get; private set; }
        public AppVersion Required { get; set; } = new(1, 0, 0);
        public AppVersion RequiredAppVersion => Required;
        public string Banned { get; set; } = "";
        public string UserId => "me";
        public IEnumerable<IBanListSource> BanListSources => [this];
        public IEnumerable<IBannedUserData> Entries => [this];
        public string BannedId => Banned;
        public DateTime Now { get; set; }
        public DateTime NextDateUpdateAt { get; set; } = new(2026, 3, 6, 16, 0, 0);
        public string DateFormat => "yyyy-M-d H:mm:ss";
        public TimeSpan DateResetTime { get; set; }
        public void ReceiveServerTime(DateTime serverTime) => ServerTime = serverTime;
        public void SetNextDateUpdateAt(DateTime date) => NextDateUpdateAt = date;
    }
}
