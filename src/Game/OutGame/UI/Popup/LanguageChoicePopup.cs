using Ostra.Stores;

namespace Ostra.OutGame.UI.Popup;

/// <summary>
/// Lets the player choose one of the game's four languages, each of which is written in its own language. On the first start, the player has to choose one.
/// </summary>
public sealed class LanguageChoicePopup : BasePopup
{
    CommonButton _buttonEnglish = null!, _buttonKorean = null!, _buttonTraditionalChinese = null!, _buttonFrench = null!;
    CommonButton _buttonClose = null!;
    Node _footerButtonGroupObject = null!;
    Node[] _marks = [];
    bool _showFooter, _reloadScene;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _buttonClose;

    /// <param name="showFooter">Whether the popup has a button for closing it.</param>
    /// <param name="reloadScene">Whether the title is loaded again, so that all texts are in the new language.</param>
    public void Setup(bool showFooter, bool reloadScene)
    {
        _showFooter = showFooter;
        _reloadScene = reloadScene;
        (CommonButton, Language)[] offers = [(_buttonEnglish, Language.English), (_buttonKorean, Language.Korean),
            (_buttonTraditionalChinese, Language.TraditionalChinese), (_buttonFrench, Language.French)];
        foreach (var (i, (button, language)) in offers.Index())
        {
            Offer(button, language);
            // On the first start none has been chosen yet.
            _marks[i].Active = showFooter && language == TextTables.Language;
        }
        _footerButtonGroupObject.Active = showFooter;
        Show();
    }

    void Offer(CommonButton button, Language language)
    {
        button.WhenTapped(() =>
        {
            Confirm(language, _showFooter, _reloadScene);
            HideImmediately();
        });
    }

    static void Confirm(Language language, bool showFooter, bool reloadScene)
    {
        var popup = AppServices.PopupProvider.Provide<LanguageConfirmPopup>();
        popup.Setup(language, isFirst: !showFooter);
        popup.YesButtonInput.OnClickOnce.Subscribe(_ => popup.Node.Run(() => ChangeAsync(language, reloadScene))).AddTo(popup);
        popup.CloseButtonInput.OnClickOnce.Subscribe(_ =>
        {
            popup.OnClose.Subscribe(_ => Reopen(showFooter, reloadScene));
            popup.HideImmediately();
        }).AddTo(popup);
    }

    static void Reopen(bool showFooter, bool reloadScene)
    {
        var popup = AppServices.PopupProvider.Provide<LanguageChoicePopup>();
        popup.Setup(showFooter, reloadScene);
        if (showFooter) popup.CloseButtonInput.OnClickOnce.Subscribe(_ => popup.HideImmediately()).AddTo(popup);
    }

    static Task ChangeAsync(Language language, bool reloadScene) => LoadingScreen.Instance.CoverAsync(async () =>
    {
        await EventBus.Instance.PublishAsync(new ChangeLocaleAction(language));
        if (reloadScene) EventBus.Instance.Publish(new ReloadTitleAction());
    });
}
