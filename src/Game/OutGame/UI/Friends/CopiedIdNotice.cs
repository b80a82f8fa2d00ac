namespace Ostra.OutGame.UI;

/// <summary>Puts the player's id where it can be pasted from, and says so.</summary>
public static class CopiedIdNotice
{
    public static void Copy(string userId, string titleKey, string messageKey)
    {
        App.Copy(userId);
        Notices.TellWithClose(LocalizedText.Get(titleKey), LocalizedText.Get(messageKey));
    }
}
