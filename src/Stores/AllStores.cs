using System.Reflection;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Finds the stores by their interface: no screen has to switch one on, and a new one need not be entered anywhere.</summary>
public static class AllStores
{
    static readonly Func<IStore>[] Found =
    [
        .. typeof(IStore).Assembly.GetTypes()
            .Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(IStore)))
            .Select(type => type.GetProperty("Instance",
                BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy)!.GetMethod!.CreateDelegate<Func<IStore>>()),
    ];

    static bool _isCounting;

    /// <summary>For every bus, as soon as it begins.</summary>
    public static void Listen(EventBus bus)
    {
        foreach (var store in Found) store().RegisterActions(bus);
    }

    /// <summary>For every change that the disk refuses, or that breaks off in the middle.</summary>
    public static void Recount()
    {
        // Some note what they find missing. That is refused as well, and must not begin it all anew.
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

    /// <summary>For every screen that takes the place of all others, before it sets itself up.</summary>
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
                // Only the screens that show it miss something.
                Log.Exception(failure);
            }
        }
    }
}
