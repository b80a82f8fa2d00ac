namespace Ostra.OutGame.UI.Popup;

/// <summary>Asks before a show is passed over. The world stands still under the question, and goes on however it is answered.</summary>
public static class SkipQuestion
{
    public static void Ask(string title, string content, Action skip)
    {
        var popup = AppServices.PopupProvider.Provide<CommonPopup>();
        popup.Setup(LocalizedText.Get(title), LocalizedText.Get(content), LocalizedText.Get("const-button-yes"),
            LocalizedText.Get("const-button-no"));
        Ask(popup, skip);
    }

    public static void Ask(BasePopup popup, Action skip)
    {
        var isAnswered = false;
        // An answer may come before the popup has settled.
        popup.OnShowAnimeEnd.Where(_ => !isAnswered).Subscribe(_ => Time.Scale = 0).AddTo(popup);
        popup.YesButtonInput!.OnClickOnce.Subscribe(_ =>
        {
            GoOn();
            skip();
        }).AddTo(popup);
        popup.CloseButtonInput!.OnClickOnce.Subscribe(_ => GoOn()).AddTo(popup);
        // Also when a change of scene takes the question along.
        Disposable.Create(GoOn).AddTo(popup);

        void GoOn() => (isAnswered, Time.Scale) = (true, 1);
    }
}
