/*
 * Tests the login bonus manager without the game around it. The test class is itself the
 * repository, event handler, popup presenter, error handler and resource provider that the manager
 * is given, so the manager's calls come back here and end up in the lists. Each test calls
 * ReceiveAsync with dates of its choice and compares _events, where "2:1" stands for the first day
 * of bonus 2. The bonuses, rewards and view sets further down are the fixed data that the expected
 * values rest on.
 */
using SharedOutGame.LoginBonus;
using ILoginBonusRewardEntity = SharedOutGame.LoginBonus.ILoginBonusRewardEntity;

namespace Ostra.Tests.Start;

public sealed class LoginBonusTests : ILoginBonusRepository, ILoginBonusEventHandler, ILoginBonusPopupPresenter, ILoginBonusErrorHandler,
    ILoginBonusResourceProvider
{
    /// <summary>
    /// Noon lies well after the start of the login day at four, so adding whole days moves on by
    /// exactly one login day.
    /// </summary>
    static readonly DateTime Monday = new(2026, 6, 15, 12, 0, 0);
    readonly List<string> _events = [];
    readonly List<Exception> _errors = [];
    readonly List<Record> _records = [];
    readonly List<LocalRecord> _returns = [];
    readonly LoginBonusManager _manager = new();
    /// <summary>
    /// Id of the bonus whose receipt fails; -1 matches none.
    /// </summary>
    int _failsAt = -1;

    /// <summary>
    /// Setup already creates the records through Save, so tests can use _records before anything is
    /// received.
    /// </summary>
    public LoginBonusTests() =>
        _manager.Setup<Record>(new LoginBonusContext(this, this, this, this, this, TimeSpan.FromHours(4), "yyyy-M-d H:mm:ss"));

    [Fact]
    public async Task Each_day_brings_one_reward_and_a_finished_round_starts_over()
    {
        // Noon plus 15 hours is 3:00 on the next date, still before four and thus the same login
        // day. The eight calls therefore bring rewards on only four days.
        for (var day = 0; day < 4; day++)
        {
            await _manager.ReceiveAsync(Monday.AddDays(day), default);
            // The same login day has nothing more, also after midnight.
            await _manager.ReceiveAsync(Monday.AddDays(day).AddHours(15), default);
        }
        // Bonus 1 goes round after three days, with its next picture; bonus 2 ends after two.
        Assert.Equal(["1:1", "2:1", "1:2", "2:2", "1:3", "1:1"], _events);
        // Three days complete the round, and the fourth starts again at count 1 and moves the
        // picture from 11 to 12.
        Assert.Equal((1, 12), (_records[0].LoginCount, _records[0].ViewResourceId));
        Assert.True(_records[1].IsCompleted);
    }

    [Fact]
    public void Pictures_that_belong_to_another_bonus_by_now_are_not_shown()
    {
        // Resource 21 is in view set 2, while bonus 1 uses set 1, so the service falls back to 11,
        // the first picture of that set.
        _records[0].ViewResourceId = 21;
        Assert.Equal(11, new LoginBonusService(this, TimeSpan.FromHours(4), "yyyy-M-d H:mm:ss").GetLoginBonus(1, 0).ViewResourceId);
    }

    [Fact]
    public async Task A_failing_bonus_is_reported_once_and_received_next_time()
    {
        _failsAt = 2;
        // The IOException thrown below reaches the caller as a LoginBonusReceiveException, and the
        // same kind of exception goes to HandleError once.
        await Assert.ThrowsAsync<LoginBonusReceiveException>(() => _manager.ReceiveAsync(Monday, default));
        Assert.Equal(2, Assert.IsType<LoginBonusReceiveException>(Assert.Single(_errors)).LoginBonus.LoginBonusId);
        _failsAt = -1;
        await _manager.ReceiveAsync(Monday, default);
        // Bonus 1 was received before the failure and is not given again; only bonus 2 is made up
        // for.
        Assert.Equal(["1:1", "2:1"], _events);
    }

    [Fact]
    public async Task Returning_players_get_a_bonus_with_its_own_period()
    {
        // One tick short of the 14 days in Condition, so no bonus is created.
        _manager.CreateLocalPeriodLoginBonuses<LocalRecord>(TimeSpan.FromDays(14) - TimeSpan.FromTicks(1), Monday);
        Assert.Empty(_returns);
        // The first time the player left before receiving anything.
        _manager.CreateLocalPeriodLoginBonuses<LocalRecord>(TimeSpan.FromDays(14), Monday.AddDays(-14));
        // The unused bonus from two weeks before has run out by now, and a new period has to begin
        // on this Monday.
        _manager.CreateLocalPeriodLoginBonuses<LocalRecord>(TimeSpan.FromDays(14), Monday);
        await _manager.ReceiveAsync(Monday, default);
        Assert.Equal(["1:1", "2:1", "3:1"], _events);
        // The period starts at four on the day of return and lasts two days, as many as bonus 3
        // has rewards.
        Assert.Equal(("2026-6-15 4:00:00", "2026-6-17 4:00:00"), (_returns[0].StartDate, _returns[0].EndDate));
        // Wednesday noon is past the end at four that morning, so bonus 3 brings nothing more.
        await _manager.ReceiveAsync(Monday.AddDays(2), default);
        Assert.Equal(1, _events.Count(name => name.StartsWith('3')));
    }

    [Fact]
    public async Task Bonuses_that_began_while_the_clock_was_ahead_continue_when_it_is_right_again()
    {
        _manager.CreateLocalPeriodLoginBonuses<LocalRecord>(TimeSpan.FromDays(14), Monday.AddDays(40));
        await _manager.ReceiveAsync(Monday.AddDays(40), default);
        // The clock is back by 40 days, to before the dates on which the bonuses were begun, yet
        // each goes on with its second day.
        await _manager.ReceiveAsync(Monday, default);
        Assert.Equal(["1:1", "2:1", "3:1", "1:2", "2:2", "3:2"], _events);
    }

    public IReadOnlyList<IPlayerLoginBonus> PlayerLoginBonuses => _records;
    public IReadOnlyList<IPlayerLocalPeriodLoginBonus> PlayerLocalPeriodLoginBonuses => _returns;
    /// <summary>
    /// The last two numbers are the days to complete and the view set. Bonus 3 is the only one tied
    /// to an absence, and shares set 2 with bonus 2.
    /// </summary>
    public IReadOnlyList<ILoginBonus> LoginBonuses { get; } =
    [
        new Bonus(1, LoginBonusContinueType.Loop, LoginBonusFireConditionType.Always, 3, 1),
        new Bonus(2, LoginBonusContinueType.Shot, LoginBonusFireConditionType.Always, 2, 2),
        new Bonus(3, LoginBonusContinueType.Shot, LoginBonusFireConditionType.LoginInterval, 2, 2),
    ];
    public IReadOnlyList<ILoginBonusFireCondition> FireConditions { get; } = [new Condition()];
    /// <summary>
    /// Gives bonus 1 three days and the others two, matching their CompleteLoginCount, seven
    /// rewards in all.
    /// </summary>
    public IReadOnlyList<ILoginBonusRewardEntity> Rewards { get; } =
        [.. from bonus in Enumerable.Range(1, 3) from day in Enumerable.Range(1, bonus == 1 ? 3 : 2) select new Reward(bonus, day)];
    public IReadOnlyList<ILoginBonusViewSet> ViewSets { get; } = [new View(1, 11), new View(1, 12), new View(2, 21)];

    public void Save(IPlayerLoginBonus record)
    {
        // Records are compared by reference and kept as they are, so later changes by the manager
        // show here without another entry. The cast holds because Setup was given Record as the
        // type to create.
        if (!_records.Contains(record)) _records.Add((Record)record);
    }

    public void Save(IPlayerLocalPeriodLoginBonus record)
    {
        if (!_returns.Contains(record)) _returns.Add((LocalRecord)record);
    }

    public Task ReceiveLoginBonus(LoginBonusInfo preview, CancellationToken cancellation)
    {
        // Throws before the event is noted, so _events lists only rewards that were received.
        if (preview.LoginBonusId == _failsAt) throw new IOException("no connection");
        // Single also fails if not exactly one day is marked as received now.
        _events.Add($"{preview.LoginBonusId}:{preview.Days.Single(day => day.IsGotNow).Number}");
        return Task.CompletedTask;
    }

    public void RequestDetail(LoginBonusInfo info) { }
    public void ProgressLoginCount(LoginBonusInfo before) { }
    public void SetupPopup(ILoginBonusEventHandler eventHandler, ILoginBonusResourceProvider resourceProvider, LoginBonusInfo info) { }
    public Task ShowPopupAsync(LoginBonusInfo info, CancellationToken cancellation) => Task.CompletedTask;
    public void HandleError(Exception error) => _errors.Add(error);
    public string LoginBonusSeGroup => "";
    public string TapSeGroup => "";
    public string LoginBonusSePath => "";
    public string TapSePath => "";
    public Sprite? GetRewardSprite(LoginBonusReward reward) => null;
    public Sprite? GetTitleSprite(LoginBonusInfo info) => null;
    public Sprite? GetMainVisualSprite(LoginBonusInfo info) => null;
    public Sprite? GetBackgroundSprite(LoginBonusInfo info) => null;
    /// <summary>
    /// These tests need no real popup, so a request for one is an error.
    /// </summary>
    public T ProvideRewardPopup<T>() where T : class => throw new NotSupportedException();
    public T ProvideLoginBonusPopup<T>() where T : class => throw new NotSupportedException();
    public (string Name, string Unit) GetRewardNameAndUnit(LoginBonusReward reward) => ("", "");

    class Record : IPlayerLoginBonus
    {
        /// <summary>
        /// Plain settable properties, since the manager creates the record itself and updates it
        /// from day to day.
        /// </summary>
        public int PrimaryIndex { get; set; }
        public int LoginBonusId { get; set; }
        public int LoginCount { get; set; }
        public string NextLoginValidateAt { get; set; } = "";
        public bool IsCompleted { get; set; }
        public int ViewResourceId { get; set; }
    }

    sealed class LocalRecord : Record, IPlayerLocalPeriodLoginBonus
    {
        public string StartDate { get; set; } = "";
        public string EndDate { get; set; } = "";
    }

    sealed record Bonus(
        int LoginBonusId, LoginBonusContinueType Continue, LoginBonusFireConditionType Fire, int CompleteLoginCount, int ViewSetId) : ILoginBonus
    {
        /// <summary>
        /// The id serves as index and priority too, which goes with the order 1, 2, 3 in the
        /// expected events.
        /// </summary>
        public int PrimaryIndex => LoginBonusId;
        public int LoginBonusContinueType => (int)Continue;
        public int FireConditionType => (int)Fire;
        public int FireConditionId => 1;
        public string LoginBonusName => "";
        public int Priority => LoginBonusId;
        /// <summary>
        /// Wide enough to cover all the dates used in the tests, even 40 days ahead.
        /// </summary>
        public string StartDate => "2026-1-1 0:00:00";
        public string EndDate => "2036-1-1 0:00:00";
        public bool ValidTerm => false;
    }

    sealed record Reward(int LoginBonusId, int LoginCount) : ILoginBonusRewardEntity
    {
        public int PrimaryIndex => 0;
        public int ItemId => 7;
        public string OptionId => "0";
        public int Amount => 10;
        public bool IsCoreReward => false;
    }

    sealed class Condition : ILoginBonusFireCondition
    {
        public int PrimaryIndex => 1;
        /// <summary>
        /// Matches the FireConditionId of the bonuses.
        /// </summary>
        public int FireConditionId => 1;
        /// <summary>
        /// The 14 days on which the tests for returning players turn.
        /// </summary>
        public int DaysInterval => 14;
    }

    sealed class View(int set, int resource) : ILoginBonusViewSet
    {
        public int PrimaryIndex { get; set; }
        public int LoginBonusViewSetId { get; set; } = set;
        public int ViewResourceId { get; set; } = resource;
        public bool IsCountdownLoginBonus { get; set; }
    }
}
