namespace Ostra.OutGame.UI.Popup;

/// <summary>Asks before an animation is skipped. The game stands still meanwhile, and goes on after any answer.</summary>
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
        // The player can answer before the popup's opening animation has ended.
        popup.OnShowAnimeEnd.Where(_ => !isAnswered).Subscribe(_ => Time.Scale = 0).AddTo(popup);
        popup.YesButtonInput!.OnClickOnce.Subscribe(_ =>
        {
            GoOn();
            skip();
        }).AddTo(popup);
        popup.CloseButtonInput!.OnClickOnce.Subscribe(_ => GoOn()).AddTo(popup);
        // The time must also go on if a change of scene removes the popup.
        Disposable.Create(GoOn).AddTo(popup);

        void GoOn()
        {
            isAnswered = true;
            Time.Scale = 1;
        }
    }
}
