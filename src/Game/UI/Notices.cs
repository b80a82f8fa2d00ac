namespace Ostra.UI;

/// <summary>Says something that the player only has to read.</summary>
public static class Notices
{
    public static CommonPopup Tell(string title, string message) => Open(title, message, yes: PopupTexts.Ok);
    public static CommonPopup TellWithClose(string title, string message) => Open(title, message, close: PopupTexts.Close);

    static CommonPopup Open(string title, string message, string yes = "", string close = "")
    {
        var popup = AppServices.PopupProvider.Provide<CommonPopup>();
        popup.Setup(title, message, yes, close);
        return popup;
    }
}
