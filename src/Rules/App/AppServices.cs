using Shared.UI;
using Shared.Utility;
using Shared.Utility.Resource.Provider;
using ZQ.Lumenfold;

namespace Ostra;

/// <summary>The services that the start registers. Each is looked up anew, so that a later one counts at once.</summary>
public static class AppServices
{
    public static ISceneConnectProvider? SceneLoader => Locator.Instance.Resolve<ISceneConnectProvider>();
    public static IResourceProvider? ResourceProvider => Locator.Instance.Resolve<IResourceProvider>();
    public static ILoadingScreen? LoadingScreen => Locator.Instance.Resolve<ILoadingScreen>();
    /// <summary>The way into the game: data, session, first questions.</summary>
    public static ISharedSetupRunner? Start => Locator.Instance.Resolve<ISharedSetupRunner>();
    /// <exception cref="InvalidOperationException">The game hasn't started.</exception>
    public static IPopupProvider PopupProvider =>
        Locator.Instance.Resolve<IPopupProvider>() ?? throw new InvalidOperationException("no popups before the start");
    /// <exception cref="InvalidOperationException">The game hasn't started.</exception>
    public static IErrorPopupProvider ErrorPopupProvider =>
        Locator.Instance.Resolve<IErrorPopupProvider>() ?? throw new InvalidOperationException("no popups before the start");
}
