namespace Ostra.UI;

/// <summary>Some doors of the town have no room behind them yet. The player is told so in a line, and stays.</summary>
public static class Doors
{
    /// <summary>Tells the player if it isn't.</summary>
    public static bool IsOpen(string sceneName)
    {
        if (Scenes.Exists(sceneName)) return true;
        TellClosed();
        return false;
    }

    /// <summary>Opens the scene that the context is for, if there is one yet.</summary>
    public static void Enter<T>(T context) where T : SceneContextBase
    {
        if (IsOpen(SceneAttribute.Of<T>())) SceneNavigator.ChangeScene(context);
    }

    public static void TellClosed() => AppServices.PopupProvider.Provide<CommonPopup>()
        .Setup(PopupTexts.Confirm, LocalizedText.Get("door-not-open-yet"), close: PopupTexts.Close);
}
