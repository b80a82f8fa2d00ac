using System.Reflection;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Finds all stores by reflection, so that a new one doesn't have to be registered anywhere.</summary>
public static class AllStores
{
    static readonly Func<IStore>[] Found = [.. typeof(IStore).Assembly.GetTypes().Where(IsStore).Select(GetterOf)];

    static bool _isCounting;

    static bool IsStore(Type type) => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(IStore));

    /// <summary>Returns the getter of the store's `Instance`, which a base class declares.</summary>
    static Func<IStore> GetterOf(Type store)
    {
        var instance = store.GetProperty("Instance", BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy);
        return instance!.GetMethod!.CreateDelegate<Func<IStore>>();
    }

    /// <summary>Registers the handlers of all stores on a new bus.</summary>
    public static void Listen(EventBus bus)
    {
        foreach (var store in Found) store().RegisterActions(bus);
    }

    /// <summary>Makes the stores refresh what they have published. Called after a transaction was rolled back.</summary>
    public static void Recount()
    {
        // Some stores save something while they refresh. If that is rolled back too, it must not start another refresh.
        if (_isCounting) return;
        _isCounting = true;
        try
        {
            EventPoints.Recount();
            ForAll(store => store.Recount());
        }
        finally
        {
            _isCounting = false;
        }
    }

    /// <summary>Refreshes the stores that show data changed elsewhere. Called for each new active scene, before it sets itself up.</summary>
    public static void Refresh() => ForAll(store => (store as IRefreshedStore)?.Initialize());

    static void ForAll(Action<IStore> look)
    {
        foreach (var store in Found)
        {
            try
            {
                look(store());
            }
            catch (Exception failure)
            {
                // Go on with the other stores: only the screens that use this one are affected.
                Log.Exception(failure);
            }
        }
    }
}
