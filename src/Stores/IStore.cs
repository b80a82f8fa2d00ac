using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Serves what players do, on every screen: <see cref="AllStores"/> finds it.</summary>
public interface IStore
{
    /// <summary>
    /// Runs while the bus is being made, and so may the store's constructor: there <see cref="EventBus.Instance"/> would make another one,
    /// and so on without end. The tables may not have been loaded by then.
    /// </summary>
    void RegisterActions(EventBus bus);

    /// <summary>A change that it has shown already was taken back. The disk may still be full.</summary>
    void Recount() { }
}

/// <summary>A store that shows what others change, too. It looks anew whenever a screen takes the place of all others.</summary>
public interface IRefreshedStore : IStore
{
    /// <summary>
    /// Takes in how things stand now. Where a screen chooses something it is hidden, so that no other can drop the choice.
    /// </summary>
    void Initialize();
}
