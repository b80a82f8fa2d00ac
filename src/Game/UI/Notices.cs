namespace Ostra.UI;

/// <summary>Opens a popup that the player only has to read, or that asks before something is done.</summary>
public static class Notices
{
    public static CommonPopup Tell(string title, string message, string? ok = null) => Open(title, message, yes: ok ?? PopupTexts.Ok);
    public static CommonPopup TellWithClose(string title, string message, string? close = null) => Open(title, message, close: close ?? PopupTexts.Close);

    /// <param name="agreed">Runs if the player says yes. No only closes the popup.</param>
    /// <param name="sound">The sound of the yes button.</param>
    public static CommonPopup Ask(string title, string message, Action agreed, string? yes = null, string? no = null, string sound = "", string attention = "")
    {
        var question = Open(title, message, yes ?? PopupTexts.Ok, no ?? PopupTexts.Close, sound, attention);
        question.YesButtonInput.OnClickOnce.Subscribe(_ => agreed()).AddTo(question);
        return question;
    }

    static CommonPopup Open(string title, string message, string yes = "", string close = "", string sound = "", string attention = "")
    {
        var popup = AppServices.PopupProvider.Provide<CommonPopup>();
        popup.Setup(title, message, yes, close, yesSe: sound, attention: attention);
        return popup;
    }
}
