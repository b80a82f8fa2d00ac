using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Handles actions and publishes the state that screens show. <see cref="AllStores"/> finds every implementation.</summary>
public interface IStore
{
    /// <summary>
    /// Registers the handlers. This runs in the constructor of the bus, and may run the store's constructor too: using
    /// `EventBus.Instance` in either would create another bus, recursively without end. The tables may not be loaded yet.
    /// </summary>
    void RegisterActions(EventBus bus);

    /// <summary>Refreshes what the store has published, after a rollback. Saving may fail here, too, as the disk may still be full.</summary>
    void Recount() { }
}

/// <summary>A store that also shows data changed elsewhere. It is refreshed whenever another scene becomes the active one.</summary>
public interface IRefreshedStore : IStore
{
    /// <summary>
    /// Reads the current state. If a store's screen passes it a selection, the store has an overload for that, and
    /// implements this method explicitly, so that other code can't reset the selection by calling it by accident.
    /// </summary>
    void Initialize();
}
