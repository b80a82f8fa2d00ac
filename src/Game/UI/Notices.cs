namespace Ostra.UI;

/// <summary>Says something that only needs an OK.</summary>
public static class Notices
{
    public static CommonPopup Tell(string title, string message)
    {
        var popup = AppServices.PopupProvider.Provide<CommonPopup>();
        popup.Setup(title, message, yes: "OK");
        return popup;
    }
}
