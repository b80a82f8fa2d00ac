using Shared.UI;

namespace Ostra.Stores;

/// <summary>Terms, notes and news, which the browser shows.</summary>
public static class InfoPages
{
    const string Shipped = "page:";

    /// <param name="address">On the web, or "page:" and the name of a page that comes with the game.</param>
    public static void Open(string address)
    {
        var isShipped = address.StartsWith(Shipped, StringComparison.Ordinal);
        if (isShipped) address = App.PageOf(Tables.Language.Code(), address[Shipped.Length..]);
        // Without a browser the player reads where the page is.
        if (isShipped ? App.OpenPage(address) : App.Open(address)) return;
        // Over what it was asked from: a notice that leads to the title stays.
        AppServices.ErrorPopupProvider.Provide<CommonPopup>().Setup(LocalizedText.Get("info-page-not-opened-title"),
            LocalizedText.Format("info-page-not-opened-content", address), close: PopupTexts.Close);
    }
}
