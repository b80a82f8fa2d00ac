/*
 * Runs a LoginBonusManager against a repository that offers a single bonus. The class is both that
 * repository and the event handler: records that the manager saves go into two lists in memory,
 * while conditions, rewards and view sets come from the game's adapter. ShowNextDayAsync receives
 * the bonus for a simulated date, then moves that date on by one day.
 */
using Ostra.OutGame.LoginBonus;
using SharedOutGame.LoginBonus;
using ILoginBonusRewardEntity = SharedOutGame.LoginBonus.ILoginBonusRewardEntity;

namespace Ostra.Debugging;

/// <summary>Shows one login bonus day by day, with its own calendar and popups. It uses temporary records and gives the player nothing.</summary>
public sealed class LoginBonusPreview : ILoginBonusRepository, ILoginBonusEventHandler
{
    static readonly TimeSpan LongAbsence = TimeSpan.FromDays(3650);

    readonly OstraLoginBonusAdapter _game = new();
    readonly LoginBonusManager _manager = new();
    readonly List<IPlayerLoginBonus> _records = [];
    readonly List<IPlayerLocalPeriodLoginBonus> _returns = [];
    DateTime _day;

    public LoginBonusPreview(ILoginBonus bonus)
    {
        LoginBonuses = [bonus];
        // Must be set before Begin, which creates records for this day.
        _day = bonus.ValidTerm ? TimeUtility.Parse(bonus.StartDate) : TimeUtility.Now;
        Begin();
    }

    /// <summary>Shows the next day. After the last day of a bonus that ends, it starts again.</summary>
    public async Task ShowNextDayAsync(CancellationToken token)
    {
        // Nothing is active on this day, so the records are dropped and created anew. The date
        // itself doesn't go back.
        if (_manager.GetActiveLoginBonuses(_day).Count == 0)
        {
            _records.Clear();
            _returns.Clear();
            Begin();
        }
        await _manager.ReceiveAsync(_day, token);
        // Reached only if receiving succeeded, so a call that throws leaves the same day for the
        // next one.
        _day = _day.AddDays(1);
    }

    void Begin()
    {
        _manager.Setup<PlayerLoginBonusRecord>(new LoginBonusContext(this, this, _game, _game, _game, TimeSpan.Zero,
            TimeUtility.DateFormat));
        _manager.CreateLocalPeriodLoginBonuses<PlayerLocalPeriodLoginBonusRecord>(LongAbsence, _day);
    }

    public IReadOnlyList<IPlayerLoginBonus> PlayerLoginBonuses => _records;
    public IReadOnlyList<IPlayerLocalPeriodLoginBonus> PlayerLocalPeriodLoginBonuses => _returns;
    public IReadOnlyList<ILoginBonus> LoginBonuses { get; }
    public IReadOnlyList<ILoginBonusFireCondition> FireConditions => _game.FireConditions;
    public IReadOnlyList<ILoginBonusRewardEntity> Rewards => _game.Rewards;
    public IReadOnlyList<ILoginBonusViewSet> ViewSets => _game.ViewSets;

    public void Save(IPlayerLoginBonus record) => Keep(_records, record);
    public void Save(IPlayerLocalPeriodLoginBonus record) => Keep(_returns, record);

    /// <summary>
    /// Reports success without granting the reward.
    /// </summary>
    public Task ReceiveLoginBonus(LoginBonusInfo preview, CancellationToken cancellation) => Task.CompletedTask;
    public void RequestDetail(LoginBonusInfo info) => _game.RequestDetail(info);
    public void ProgressLoginCount(LoginBonusInfo before) { }

    static void Keep<T>(List<T> records, T record)
    {
        // Saving a record that is already in the list must not add it twice.
        if (!records.Contains(record)) records.Add(record);
    }
}
