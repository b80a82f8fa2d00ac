using Ostra.Stores;

namespace Ostra.UI;

/// <summary>Guides new players: an arrow shows what to tap next, and the voice on the radio explains it.</summary>
public sealed class TutorialShowView : SimpleViewBase
{
    /// <summary>How dark the screen is behind a message, unless an arrow darkens it already.</summary>
    const float ShadeAlpha = .5f;

    TutorialArrowPopup? _arrow;
    TutorialMessagePopup? _message;

    public override void Setup() { }

    /// <summary>Only one arrow is on the screen at a time; a second one is dropped together with its action.</summary>
    public void ShowTutorialArrowPopup(Node target, Action onPress, ArrowDirection direction, float distance) =>
        OpenArrow()?.Setup(target, onPress, direction, distance);

    /// <summary>For a target that may still be moving in: popups and pages come to rest in half a second.</summary>
    public void ShowTutorialArrowPopupDelay(Node target, Action onPress, ArrowDirection direction = ArrowDirection.Down, float distance = 0,
        int milliseconds = 500, CanvasGroup? targetGroup = null)
    {
        if (OpenArrow() is { } arrow)
            arrow.Node.Run(() => arrow.SetupDelay(target, onPress, direction, distance, milliseconds, targetGroup));
    }

    TutorialArrowPopup? OpenArrow()
    {
        if (TutorialStore.Instance.IsArrowShowing) return null;
        var arrow = _arrow = AppServices.PopupProvider.Provide<TutorialArrowPopup>();
        EventBus.Instance.Publish(new TutorialArrowShownAction());
        arrow.OnClose.Subscribe(_ =>
        {
            EventBus.Instance.Publish(new TutorialArrowHiddenAction());
            _arrow = null;
            _message?.Hide();
            _message = null;
        }).AddTo(arrow);
        return arrow;
    }

    /// <summary>If there is no message for the player's current step, both actions run at once.</summary>
    public void ShowTutorialMessagePopup(int messageId, Action? onShowLast = null, Action? onCloseAfter = null)
    {
        var messages = TutorialMessages.Find((int)TutorialStore.Instance.Step.CurrentValue, messageId);
        if (messages.Length == 0)
        {
            onShowLast?.Invoke();
            onCloseAfter?.Invoke();
            return;
        }
        var popup = _message = AppServices.PopupProvider.Provide<TutorialMessagePopup>();
        popup.OnClose.Subscribe(_ =>
        {
            if (_message == popup) _message = null;
            onCloseAfter?.Invoke();
        }).AddTo(popup);
        popup.OnShownLast.Subscribe(_ => onShowLast?.Invoke()).AddTo(popup);
        popup.SetBlockPanelAlpha(TutorialStore.Instance.IsArrowShowing ? 0 : ShadeAlpha);
        popup.Setup([.. messages.Select(row => new TutorialMessage(row.Message,
            (TutorialMessagePosition)row.TutorialMessagePosition == TutorialMessagePosition.Bottom,
            (TutorialCharaImageType)row.TutorialMessageCharaImageType))]);
    }

    public void SetActiveModalWindow(bool active) => _arrow?.SetActiveModalWindow(active);
}
