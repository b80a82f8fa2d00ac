/*
 * Looks up failure messages by fixed keys, anew at each read. They come from LocalizedText.Get,
 * which fills no placeholders, so a text that needs a value has to be read through
 * LocalizedText.Format instead, as ErrorPopupTexts does for its error code.
 */
namespace Ostra.Data;

/// <summary>Texts of failures that several features share.</summary>
public static class ExceptionTexts
{
    public static string NoName => LocalizedText.Get("const-exception-no-name");
    public static string NoDescription => LocalizedText.Get("const-exception-no-description");
    public static string UserProfileFailedInitialize => LocalizedText.Get("const-exception-user-profile-failed-initialize");
    public static string UserProfileFailedRename => LocalizedText.Get("const-exception-user-profile-failed-rename");
    public static string FriendLimitOtherException => LocalizedText.Get("const-exception-friend-limit-other-exception");
    public static string UnexpectedException => LocalizedText.Get("const-exception-unexpected-exception");
    public static string DefaultExceptionMessage => LocalizedText.Get("const-exception-default-exception-message");
}
