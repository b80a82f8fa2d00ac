using System.Globalization;
using Ostra.InGame;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The player's stamina. It recovers one by one, up to a limit. Stamina that the player buys or receives is added even beyond that limit.</summary>
public sealed class StaminaStore : LazySingleton<StaminaStore>, IRefreshedStore
{
    readonly ReactiveProperty<int> _stamina = new();
    readonly ReactiveProperty<long> _recoveryRemainingSeconds = new();
    long _nextAt;

    static int RecoveryCap => CommonConstants.GetInt("stamina_recovery_max_count");

    /// <summary>Seconds until one point recovers. At least 1, because it is a divisor.</summary>
    static long RecoveryInterval => Math.Max(1, CommonConstants.GetInt("stamina_recovery_interval"));

    public ReadOnlyReactiveProperty<int> Stamina => _stamina;

    /// <summary>Seconds until the next point recovers, or 0 if nothing has to recover.</summary>
    public ReadOnlyReactiveProperty<long> RecoveryRemainingSeconds => _recoveryRemainingSeconds;
    public Signal<(int AdRecoveryCountToday, int StageId, StaminaRecoveryOrigin Origin)> RecoveryRequested { get; } = new();
    public bool IsFull => _stamina.Value >= RecoveryCap;

    public void Initialize() => Recompute(TimeUtility.NowSeconds);
    void IStore.Recount() => _stamina.Value = StatusAPI.GetStaminaCount();

    public void RegisterActions(EventBus bus)
    {
        bus.Register<AddStaminaAction>(action => AddStamina(action.Amount, TimeUtility.NowSeconds));
        bus.Register<UseStaminaAction>(action => UseStamina(action.Amount, action.StageId, TimeUtility.NowSeconds));
        bus.Register<StaminaTickAction>(_ => Tick());
        bus.Register<RefreshStaminaAction>(_ => Recompute(TimeUtility.NowSeconds));
        bus.Register<RequestStaminaRecoveryAction>(action => RequestRecovery(action.Origin, action.StageId));
        bus.Register<SetStaminaAdCountAction>(action => SetAdRecoveryCount(action.Count));
    }

    /// <summary>Adds the stamina that has recovered since the last call.</summary>
    public void Recompute(long now)
    {
        var stamina = StatusAPI.GetStaminaCount();
        if (stamina >= RecoveryCap)
        {
            _recoveryRemainingSeconds.Value = 0;
            _stamina.Value = stamina;
            return;
        }
        var begin = GivenTimeAPI.Begin(GivenTimeAPI.Stamina, TimeUtility.ParseToSeconds(StatusAPI.GetStaminaRecoveryDate()), now);
        var (elapsed, rest) = Math.DivRem(Math.Max(0, now - begin), RecoveryInterval);
        var gained = (int)Math.Min(elapsed, RecoveryCap - stamina);
        RecordStore.Instance.InTransaction(() =>
        {
            StatusAPI.SetStaminaCount(stamina + gained);
            StatusAPI.SetStaminaRecoveryDate(TimeUtility.FormatDate(now - rest));
            if (gained > 0) GivenTimeAPI.MarkGiven(GivenTimeAPI.Stamina, begin + gained * RecoveryInterval);
        });
        _stamina.Value = stamina + gained;
        _recoveryRemainingSeconds.Value = IsFull ? 0 : Math.Max(0, begin - now) + RecoveryInterval - rest;
        _nextAt = now + _recoveryRemainingSeconds.Value;
    }

    public void AddStamina(int amount, long now) => RecordStore.Instance.InTransaction(() =>
    {
        // Add what has recovered first, because nothing recovers beyond the limit.
        Recompute(now);
        StatusAPI.SetStaminaCount((int)Math.Min((long)StatusAPI.GetStaminaCount() + amount, int.MaxValue));
        Recompute(now);
    });

    /// <summary>Takes the whole amount, even if there is less. Callers have to check that first.</summary>
    /// <returns>False if there is no stamina at all. Nothing is taken then.</returns>
    public bool UseStamina(int amount, int stageId, long now)
    {
        _stamina.Value = StatusAPI.GetStaminaCount();
        if (_stamina.Value < 1) return false;
        RecordStore.Instance.InTransaction(() =>
        {
            if (IsFull) StatusAPI.SetStaminaRecoveryDate(TimeUtility.FormatDate(now));
            _stamina.Value -= amount;
            StatusAPI.SetStaminaCount(_stamina.Value);
            Recompute(now);
        });
        ActionLog.Send(ActionLogType.UseStamina, string.Create(CultureInfo.InvariantCulture, $"{stageId},{amount}"));
        return true;
    }

    /// <summary>Takes the stamina for a stage. If the game ends before the stage begins, it is refunded, so both are saved together.</summary>
    public static void PayForStage(StageKey stage, int amount) => RecordStore.Instance.InTransaction(() =>
    {
        if (amount > 0) EventBus.Instance.Publish(new UseStaminaAction(amount, stage.StageId));
        LastInGameStateAPI.MarkPaid(stage.StageId, stage.Type);
    });

    /// <summary>Gives the stamina for a watched ad. The ad may only count if its stamina is added, too.</summary>
    public static void AddStaminaForAd(int amount) => RecordStore.Instance.InTransaction(() =>
    {
        EventBus.Instance.Publish(new SetStaminaAdCountAction(GetAdRecoveryCountToday() + 1));
        EventBus.Instance.Publish(new AddStaminaAction(amount));
    });

    /// <summary>Updates the remaining time. Uses the clock, because there are no frames while the computer sleeps.</summary>
    public void Tick()
    {
        if (IsFull) return;
        var now = TimeUtility.NowSeconds;
        // If more time remains than before, the clock was set back.
        var remaining = _nextAt - now;
        if (remaining > 0 && remaining <= _recoveryRemainingSeconds.Value) _recoveryRemainingSeconds.Value = remaining;
        else Recompute(now);
    }

    public void RequestRecovery(StaminaRecoveryOrigin origin, int stageId) =>
        RecoveryRequested.Publish((GetAdRecoveryCountToday(), stageId, origin));

    public static int GetAdRecoveryCountToday()
    {
        if (TimeUtility.HasDayChangedSince(TimeUtility.ParseToSeconds(DateAPI.Get()?.StaminaAdRewardRecoveryCountResetDate
            ?? AppConstants.UnsetText)))
            RecordStore.Instance.InTransaction(() =>
            {
                StatusAPI.SetStaminaAdRewardRecoveryCount(0);
                DateAPI.StampStaminaAdReset();
            });
        return StatusAPI.GetStaminaAdRewardRecoveryCount();
    }

    public static void SetAdRecoveryCount(int count) => StatusAPI.SetStaminaAdRewardRecoveryCount(count);
}
