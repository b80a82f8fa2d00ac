using Ostra.Stores;

namespace Ostra.OutGame.Tutorial;

/// <summary>Leads the player through the first steps: points at things, and has them explained.</summary>
public sealed class TutorialShowView : SimpleViewBase
{
    TutorialArrowPopup? _arrowPopup;
    TutorialMessagePopup? _messagePopup;

    public void ShowTutorialArrowPopup(Node target, Action tapped, ArrowDirection direction, float distance) =>
        OpenArrow()?.Setup(target, tapped, direction, distance);

    public void ShowTutorialArrowPopupDelay(Node target, Action tapped, ArrowDirection direction, float distance, int milliseconds)
    {
        if (OpenArrow() is { } arrow) arrow.Node.Run(() => arrow.SetupDelay(target, tapped, direction, distance, milliseconds));
    }

    public void ShowTutorialMessagePopup(int messageId, Action? shownLast, Action? closed)
    {
        var messages = TutorialMessages.Find((int)TutorialStore.Instance.Step.CurrentValue, messageId);
        if (messages.Length == 0)
        {
            shownLast?.Invoke();
            closed?.Invoke();
            return;
        }
        var popup = _messagePopup = AppServices.PopupProvider.Provide<TutorialMessagePopup>(PopupPaths.TutorialMessagePopup);
        popup.OnClose.Take(1).Subscribe(_ =>
        {
            _messagePopup = null;
            closed?.Invoke();
        }).AddTo(popup);
        popup.OnShownLast.Take(1).Subscribe(_ => shownLast?.Invoke()).AddTo(popup);
        popup.Setup(messages);
        if (TutorialStore.Instance.IsArrowShowing) popup.SetBlockPanelAlpha(0);
    }

    public void SetActiveModalWindow(bool isActive) => _arrowPopup?.SetActiveModalWindow(isActive);

    /// <summary>None while another one is there.</summary>
    TutorialArrowPopup? OpenArrow()
    {
        if (TutorialStore.Instance.IsArrowShowing) return null;
        var popup = _arrowPopup = AppServices.PopupProvider.Provide<TutorialArrowPopup>(PopupPaths.TutorialArrowPopup);
        EventBus.Instance.Publish(new TutorialArrowShownAction());
        popup.OnClose.Take(1).Subscribe(_ =>
        {
            EventBus.Instance.Publish(new TutorialArrowHiddenAction());
            _arrowPopup = null;
            _messagePopup?.Hide();
            _messagePopup = null;
        }).AddTo(popup);
        return popup;
    }
}
