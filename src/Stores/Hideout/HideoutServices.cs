using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The services of the hideout that is open: the player's own or another player's. Its scene registers them.</summary>
public static class HideoutServices
{
    public static IHideoutStore Store => Resolve<IHideoutStore>();
    public static IHideoutActionCreator ActionCreator => Resolve<IHideoutActionCreator>();
    public static IHideoutData LocationData => Resolve<IHideoutData>();

    /// <summary>Whether the hideout that is open is the player's own.</summary>
    public static bool IsAtHome => Locator.Instance.Resolve<IHideoutStore>() == HideoutCoreStore.Instance;

    static T Resolve<T>() where T : class =>
        Locator.Instance.Resolve<T>() ?? throw new InvalidOperationException($"no hideout is open: there is no {typeof(T).Name}");
}
