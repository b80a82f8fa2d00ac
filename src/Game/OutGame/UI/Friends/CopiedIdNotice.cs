namespace Ostra.OutGame.UI;

/// <summary>Copies the player's id to the clipboard, and says so.</summary>
public static class CopiedIdNotice
{
    public static void Copy(string userId, string titleKey, string messageKey)
    {
        App.Copy(userId);
        Notices.TellWithClose(LocalizedText.Get(titleKey), LocalizedText.Get(messageKey));
    }
}
