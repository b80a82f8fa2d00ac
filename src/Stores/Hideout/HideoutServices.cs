using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Whatever belongs to the hideout on show. The scene that shows it has registered it: the player's own, or another's.</summary>
public static class HideoutServices
{
    public static IHideoutStore Store => Resolve<IHideoutStore>();
    public static IHideoutActionCreator ActionCreator => Resolve<IHideoutActionCreator>();
    public static IHideoutData LocationData => Resolve<IHideoutData>();

    /// <summary>The room on show is the player's own.</summary>
    public static bool IsAtHome => Locator.Instance.Resolve<IHideoutStore>() == HideoutCoreStore.Instance;

    static T Resolve<T>() where T : class =>
        Locator.Instance.Resolve<T>() ?? throw new InvalidOperationException($"no hideout is open: there is no {typeof(T).Name}");
}
