/*
 * Runs the flows that start from the title's menu. Each choice hides the menu and opens a
 * question; a refusal leads through Return to a newly provided menu, while a yes publishes an
 * action on the EventBus. Clearing the cache and deleting data report back through TitleStore, and
 * whether they succeed or fail, the last dialog restarts the title. Since the menu is hidden
 * before the work begins, long tasks run on the owner node that is passed from step to step.
 */
using Ostra.Stores;

namespace Ostra.OutGame.UI.Popup;

/// <summary>
/// The title's menu: clearing the cache, transferring data to another device, deleting it, support, and
/// the privacy policy. Only one of its popups is open at a time.
/// </summary>
public sealed class TitleMenuPopup : BasePopup
{
    CommonButton _close = null!, _cacheClear = null!, _dataMigration = null!, _dataDeletion = null!, _contact = null!;
    CommonButton _privacyPolicy = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _close;

    /// <param name="owner">The node on which the chosen actions run. They end with it.</param>
    public void Setup(Node owner)
    {
        _close.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        GoOn(_cacheClear, () => AskCacheClear(owner));
        // Runs on owner rather than on this popup, which GoOn has already hidden by then.
        GoOn(_dataMigration, () => owner.Run(() => LoadingScreen.Instance.CoverAsync(OpenDataMigration)));
        GoOn(_dataDeletion, () => AskDeletion(owner));
        GoOn(_contact, () => AskContact(owner));
        // Closing the menu already plays a sound.
        _privacyPolicy.SetSeEnabled(false);
        _privacyPolicy.WhenTapped(() =>
        {
            InfoPages.Open(CommonTexts.GetText("privacy_url", Deployment.Get("privacy.address")));
            Hide();
        });
        Show();

        Task OpenDataMigration() => EventBus.Instance.PublishAsync(new OpenDataMigrationAction(), owner.Life);
    }

    /// <summary>
    /// Hides the menu before the next step opens its own popup, so that the two don't overlap.
    /// </summary>
    void GoOn(CommonButton button, Action next) => button.OnClickOnce.Subscribe(_ =>
    {
        HideImmediately();
        next();
    }).AddTo(this);

    public static void Open(Node owner) => AppServices.PopupProvider.Provide<TitleMenuPopup>().Setup(owner);

    static void AskCacheClear(Node owner)
    {
        var question = Ask("const-popup-confirm", "title-menu-popup-cache-clear-description-open", "const-button-yes",
            "const-button-cancel");
        question.CloseButtonInput.OnClickOnce.Subscribe(_ => Return(question, owner)).AddTo(question);
        question.YesButtonInput.OnClickOnce.Subscribe(_ =>
        {
            // Locks both buttons while the cache is being cleared, so that cancel can't lead back
            // to the menu in the meantime.
            question.SetButtonsInteraction(false);
            TitleStore.Instance.CacheCleared.Take(1).Subscribe(_ =>
            {
                question.HideImmediately();
                Restart(Ask("const-popup-confirm", "title-menu-popup-cache-clear-description-confirm", "literal-ok", ""));
            }).AddTo(question);
            TitleStore.Instance.CacheClearFailed.Take(1).Subscribe(_ =>
            {
                question.HideImmediately();
                Restart(Ask("const-popup-confirm", "const-exception-unexpected-exception", "literal-ok", ""));
            }).AddTo(question);
            // Published only after both results are subscribed to, as a result that came during
            // the call would otherwise be missed.
            EventBus.Instance.Publish(new ClearCacheAction());
        }).AddTo(question);
    }

    /// <summary>
    /// Cancel returns to the menu from either step, as Provide binds it for both popups. Only a yes
    /// to the second, which needs the ticked box, reaches Delete.
    /// </summary>
    static void AskDeletion(Node owner)
    {
        var warning = Provide(isConfirmation: false);
        warning.YesButtonInput.OnClickOnce.Subscribe(_ =>
        {
            warning.HideImmediately();
            var confirmation = Provide(isConfirmation: true);
            confirmation.YesButtonInput.OnClickOnce.Subscribe(_ => Delete(owner)).AddTo(confirmation);
        }).AddTo(warning);

        DataDeletionPopup Provide(bool isConfirmation)
        {
            var popup = AppServices.PopupProvider.Provide<DataDeletionPopup>();
            popup.Setup(isConfirmation);
            popup.CloseButtonInput.OnClickOnce.Subscribe(_ => Return(popup, owner)).AddTo(popup);
            return popup;
        }
    }

    static void Delete(Node owner)
    {
        var store = TitleStore.Instance;
        // Both subscriptions are tied to owner, so they don't depend on the life of the
        // confirmation popup. As with the cache, they must exist before the action is published.
        store.UserDataDeleted.Take(1).Subscribe(_ => Restart(Ask("title-menu-popup-use-data-deletion-popup-title",
            "title-menu-popup-use-data-deletion-popup-description", "const-popup-close", ""))).AddTo(owner);
        store.UserDataDeleteFailed.Take(1).Subscribe(error =>
        {
            // Only a communication error has its own message; other errors share the general one.
            // Either way the player goes back to the title.
            var reason = error == UserDataDeleteError.CommunicationError
                ? "const-exception-default-exception-message" : "const-exception-unexpected-exception";
            Restart(Ask("const-popup-confirm", reason, "error-popup-utility-show-error-popup-go-to-title-button", ""));
        }).AddTo(owner);
        EventBus.Instance.Publish(new DeleteUserDataAction());
    }

    static void AskContact(Node owner)
    {
        var question = Ask("title-menu-popup-contact-popup-title", "title-menu-popup-contact-popup-description", "const-button-yes",
            "const-button-cancel");
        question.CloseButtonInput.OnClickOnce.Subscribe(_ => Return(question, owner)).AddTo(question);
        question.YesButtonInput.OnClickOnce.Subscribe(_ =>
        {
            question.HideImmediately();
            owner.Run(async () =>
            {
                // Two empty labels hide both buttons, so the player can't dismiss this notice;
                // only the code below removes it.
                var waiting = Ask("title-menu-popup-go-to-contact-popup-title", "title-menu-popup-go-to-contact-popup-content", "", "");
                try
                {
                    await EventBus.Instance.PublishAsync(new ContactSupportAction(), owner.Life);
                }
                finally
                {
                    // In a finally block, because a notice without buttons would stay on the
                    // screen if the action failed or was cancelled with owner.
                    waiting.HideImmediately();
                }
            });
        }).AddTo(question);
    }

    /// <summary>
    /// Takes text keys, not finished texts. An empty key for yes or close leaves that button out.
    /// </summary>
    static TitleMenuCommonPopup Ask(string title, string content, string yes, string close)
    {
        var popup = AppServices.PopupProvider.Provide<TitleMenuCommonPopup>();
        popup.Setup(LocalizedText.Get(title), LocalizedText.Get(content), Label(yes), Label(close));
        return popup;

        // An empty key skips the lookup and stays empty, which is what TitleMenuCommonPopup.Setup
        // checks to hide a button.
        static string Label(string key) => key is "" ? "" : LocalizedText.Get(key);
    }

    /// <summary>Returns to the menu.</summary>
    static void Return(BasePopup from, Node owner)
    {
        from.HideImmediately();
        Open(owner);
    }

    /// <summary>
    /// Waits for yes, the only button on these dialogs since the callers pass no close label. It
    /// then resets the starter's initialization before changing to the title scene; keep that
    /// order.
    /// </summary>
    static void Restart(TitleMenuCommonPopup last) => last.YesButtonInput.OnClickOnce.Subscribe(_ =>
    {
        last.HideImmediately();
        OstraApplicationStarter.Runner.ResetInitialize();
        SceneNavigator.ChangeScene(new TitleSceneContext());
    });
}
