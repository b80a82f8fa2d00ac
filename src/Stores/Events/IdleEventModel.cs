using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The night ride that is on.</summary>
public sealed partial class IdleEventModel : LazySingleton<IdleEventModel>
{
    public IdleBaseEntity? EventMaster { get; private set; }
    public int EventId => EventMaster?.IdleId ?? 0;

    public void Initialize()
    {
        EventMaster = IdleEventAPI.GetOpenEvent();
        if (EventMaster is { IsMaintenance: false }) IdleAPI.GetOrCreate(EventId);
    }
}
