using System.Globalization;
using Shared.Utility;

namespace Ostra.Stores;

public sealed record AcquireGasolineAction(int EventId, int Amount, RewardRouteKey Route);
public sealed record SpendGasolineAction(int EventId, int Amount);

/// <summary>The fuel of the running idle event.</summary>
public sealed class GasolineStore : Singleton<GasolineStore>, IRefreshedStore
{
    readonly ReactiveProperty<int> _gasoline = new();
    int _eventId;

    public ReadOnlyReactiveProperty<int> Gasoline => _gasoline;

    public void Initialize()
    {
        _eventId = IdleEventAPI.GetOpenEvent()?.IdleId ?? 0;
        Refresh();
    }

    void IStore.Recount() => Refresh();
    void Refresh() => _gasoline.Value = IdleAPI.Find(_eventId)?.GasolineCount ?? 0;

    public void RegisterActions(EventBus bus)
    {
        // No screen publishes these actions at present.
        bus.Register<AcquireGasolineAction>(action => Acquire(action.EventId, action.Amount, action.Route));
        bus.Register<SpendGasolineAction>(action => Spend(action.EventId, action.Amount));
    }

    public void Acquire(int eventId, int amount, RewardRouteKey route)
    {
        if (IdleAPI.GetOrCreate(eventId) is not { } player) return;
        IdleAPI.SetTotalGasolineCount(eventId, player.TotalGasolineCount + amount);
        Set(eventId, player.GasolineCount + amount);
        ActionLog.Send(ActionLogType.AcquireGasoline,
            string.Create(CultureInfo.InvariantCulture, $"{eventId},{amount},{player.GasolineCount},{route.Type},{route.SuffixText}"));
    }

    /// <summary>Spends fuel. If there isn't enough, takes none and returns false.</summary>
    public bool Spend(int eventId, int amount)
    {
        if (IdleAPI.Find(eventId) is not { } player || amount < 0 || player.GasolineCount < amount) return false;
        Set(eventId, player.GasolineCount - amount);
        ActionLog.Send(ActionLogType.SpendGasoline,
            string.Create(CultureInfo.InvariantCulture, $"{eventId},{amount},{player.GasolineCount}"));
        return true;
    }

    void Set(int eventId, int count)
    {
        IdleAPI.SetGasolineCount(eventId, count);
        if (eventId == _eventId) _gasoline.Value = count;
    }
}
