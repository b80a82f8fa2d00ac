using Shared.UI;
using Shared.Utility;
using Shared.Utility.Resource.Provider;
using ZQ.Lumenfold;

namespace Ostra;

/// <summary>The services that are registered at startup. They are looked up on each access, so that a replacement takes effect at once.</summary>
public static class AppServices
{
    public static ISceneConnectProvider? SceneLoader => Locator.Instance.Resolve<ISceneConnectProvider>();
    public static IResourceProvider? ResourceProvider => Locator.Instance.Resolve<IResourceProvider>();
    public static ILoadingScreen? LoadingScreen => Locator.Instance.Resolve<ILoadingScreen>();
    /// <summary>Runs the steps of the startup, such as loading the data and logging in.</summary>
    public static ISharedSetupRunner? Start => Locator.Instance.Resolve<ISharedSetupRunner>();
    /// <exception cref="InvalidOperationException">The game hasn't started.</exception>
    public static IPopupProvider PopupProvider =>
        Locator.Instance.Resolve<IPopupProvider>() ?? throw new InvalidOperationException("popups can't be shown before startup");
    /// <exception cref="InvalidOperationException">The game hasn't started.</exception>
    public static IErrorPopupProvider ErrorPopupProvider =>
        Locator.Instance.Resolve<IErrorPopupProvider>() ?? throw new InvalidOperationException("popups can't be shown before startup");
}
