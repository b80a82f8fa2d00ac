using Shared.UI;

namespace Ostra;

/// <summary>
/// Nothing lies over the scene: no popup, no other page, nothing that loads. What it tells by itself waits for that, and covers nothing that
/// somebody is reading.
/// </summary>
public static class FreeScreen
{
    public static Task WaitAsync(CancellationToken token) =>
        Wait.Until(() => !LoadingScreen.Instance.IsShowing && !PopupProvider.Instance.HasPopup && Scenes.Names.All(BelongsToScene), token);

    static bool BelongsToScene(string name) => name == Scenes.Active.Name || name is SceneNames.OutGameHeader or SceneNames.OutGameFooter;
}
