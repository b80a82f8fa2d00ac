using Shared.UI;

namespace Ostra.Stores;

/// <summary>Opens terms, notes and news in the browser.</summary>
public static class InfoPages
{
    const string BuiltInPrefix = "page:";

    /// <param name="address">A web address, or "page:" and the name of a page that comes with the game.</param>
    public static void Open(string address)
    {
        var isBuiltIn = address.StartsWith(BuiltInPrefix, StringComparison.Ordinal);
        if (isBuiltIn) address = App.PageOf(TextTables.Language.Code(), address[BuiltInPrefix.Length..]);
        // Without a browser, tell the player where the page is.
        if (isBuiltIn ? App.OpenPage(address) : App.Open(address)) return;
        // As an error popup, so that it is above the popup from which the page was opened, which may be an error popup itself.
        AppServices.ErrorPopupProvider.Provide<CommonPopup>().Setup(LocalizedText.Get("info-page-not-opened-title"),
            LocalizedText.Format("info-page-not-opened-content", address), close: PopupTexts.Close);
    }
}
