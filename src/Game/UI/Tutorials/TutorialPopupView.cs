using Ostra.Stores;

namespace Ostra.UI;

/// <summary>Explains a feature with pages of pictures, when the player first meets it or taps a help button.</summary>
public sealed class TutorialPopupView : SimpleViewBase
{
    readonly Subject<Unit> _onClose = new();

    /// <summary>Emits when an explanation was closed.</summary>
    public Observable<Unit> OnClose => _onClose;

    public override void Setup() => TutorialStore.Instance.HelpPagesRequested.Subscribe(Show).AddTo(this);

    void Show(IReadOnlyList<HelpPage> pages)
    {
        var popup = AppServices.PopupProvider.Provide<TutorialSlidePopup>();
        popup.OnClose.Subscribe(_ =>
        {
            EventBus.Instance.Publish(new CompleteTutorialAction(pages[0].HelpId));
            _onClose.OnNext(Unit.Default);
        }).AddTo(popup);
        popup.Setup(pages, PopupTexts.Close);
    }
}
