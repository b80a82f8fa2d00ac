using Shared.UI;

namespace Ostra;

/// <summary>Nothing lies over the scene. What it tells by itself waits for that, and covers nothing that somebody is reading.</summary>
public static class FreeScreen
{
    public static Task WaitAsync(CancellationToken token) => Wait.Until(() => !PopupProvider.Instance.HasPopup && Scenes.Names.All(BelongsToScene), token);

    static bool BelongsToScene(string name) => name == Scenes.Active.Name || name is SceneNames.OutGameHeader or SceneNames.OutGameFooter;
}
