using ZQ.Lumenfold;

namespace Ostra;

/// <summary>
/// Waits until nothing covers the scene: no popup, no other page, no loading screen. For what the game shows unasked,
/// so that it never covers something that the player is reading, and never appears on a page that the player is leaving.
/// </summary>
public static class FreeScreen
{
    public static Task WaitAsync(CancellationToken token) => Wait.Until(IsFree, token);

    static bool IsFree()
    {
        if (LoadingScreen.Instance.IsShowing || SceneTransitionManager.Instance.IsLeaving) return false;
        return !PopupProvider.Instance.HasPopup && Scenes.Names.All(BelongsToScene);
    }

    static bool BelongsToScene(string name) => name == Scenes.Active.Name || name is SceneNames.OutGameHeader or SceneNames.OutGameFooter;
}
