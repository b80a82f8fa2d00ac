/*
 * Looks up shared button labels anew at each read; ErrorPopupTexts takes its OK and close labels
 * from here.
 */
namespace Ostra.Data;

/// <summary>Labels that most popups share.</summary>
public static class PopupTexts
{
    public static string Ok => LocalizedText.Get("literal-ok");
    public static string Confirm => LocalizedText.Get("const-popup-confirm");
    public static string Close => LocalizedText.Get("const-popup-close");
}
