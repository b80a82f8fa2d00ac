using Ostra.Stores;
using Ostra.UI;

namespace Ostra.OutGame.Tutorial;

/// <summary>Explains a feature when the player first meets it.</summary>
public sealed class TutorialPopupView : SimpleViewBase
{
    readonly Subject<Unit> _onClose = new();

    public Observable<Unit> OnClose => _onClose;

    public override void Setup() => TutorialStore.Instance.HelpPagesRequested.Subscribe(pages =>
    {
        var popup = AppServices.PopupProvider.Provide<TutorialSlidePopup>(PopupPaths.TutorialSlidePopup);
        popup.CloseButtonInput.OnClickOnce.Subscribe(_ => EventBus.Instance.Publish(new CompleteTutorialAction(pages[0].HelpId))).AddTo(popup);
        popup.OnClose.Take(1).Subscribe(_onClose.OnNext).AddTo(this);
        popup.Setup(pages, PopupTexts.Close, showsHint: false);
    }).AddTo(this);
}
