using Shared.Extension;
using Shared.Utility;

namespace Shared.UI;

/// <summary>
/// Handles Escape, which goes back, and Enter, which confirms. Both tap the button that the player would tap, and only if a tap would reach
/// it. Only in popups with <see cref="BasePopup.TakesEscape"/>, Escape works without a visible button. If a screen only waits for a tap, both
/// keys tap it. Tab focuses the first text field. While the player is typing, the text field itself handles Tab.
/// </summary>
public sealed class KeyboardNavigation : Component
{
    const string StartButton = "_start", CloseButton = "_closeButton", YesButton = "_yesButton";
    static readonly string[] ContinueButtons = ["_nextButton", "_nextStageButton", "_determineButton", StartButton],
        BackButtons = [CloseButton, "_noButton", "_cancelButton", "_goMapButton", "_pauseButton", "_stopButton", "_backButton", "_topBackButton", "_topButton",
            "_mapButton"],
        ConfirmButtons = [YesButton, "_searchButton", .. ContinueButtons, CloseButton];

    // Static, because scenes on top of each other have one component each, but a key press counts only once.
    static bool _wasEscape, _wasEnter, _wasTab;
    static TextField? _focusedBefore;
    static long _handledFrame = -1;

    protected override void OnUpdate()
    {
        if (_handledFrame == Time.Frame) return;
        _handledFrame = Time.Frame;
        var escape = Input.Key(Key.Escape);
        var enter = Input.Key(Key.Enter);
        var tab = Input.Key(Key.Tab);
        // In a text field Escape only ends the typing.
        if (escape && !_wasEscape && _focusedBefore is null) Leave();
        else if (enter && !_wasEnter) Confirm();
        else if (tab && !_wasTab && _focusedBefore is null) All<TextField>().FirstOrDefault(IsTappable)?.Focus();
        _wasEscape = escape;
        _wasEnter = enter;
        _wasTab = tab;
        _focusedBefore = TextField.Focused;
    }

    static void Confirm()
    {
        if (_focusedBefore is { } field) Submit(field);
        else Tap(FindTappable(ConfirmButtons, CanEnterPress) ?? FindOnlyButton());
    }

    /// <summary>Confirms a text field. If the button for that can't be tapped yet, the player continues typing.</summary>
    static void Submit(TextField field)
    {
        var answer = FindTappable(ConfirmButtons, CanEnterPressWhileTyping);
        if (answer is { IsInteractable: false } && field.IsAlive()) field.Focus();
        else Tap(answer);
    }

    static void Leave()
    {
        if (FindHiddenCloseButton() is { } hiddenCloseButton) hiddenCloseButton.Click();
        else Tap(FindTappable(BackButtons) ?? FindTappable(ConfirmButtons, CanEscapePress) ?? FindOnlyButton());

        static bool CanEscapePress(Button button) => button.Node.Name != StartButton && CanEnterPress(button);
    }

    /// <summary>
    /// Whether Enter can press this button. It can press buttons that only continue, all buttons of popups with <see cref="BasePopup.TakesEnter"/>,
    /// and all but the close button of popups with a text field. Anything that costs something asks in another popup, where the player has to tap.
    /// </summary>
    static bool CanEnterPress(Button button)
    {
        if (ContinueButtons.Contains(button.Node.Name)) return true;
        if (button.Node.Above<BasePopup>() is not { } popup) return false;
        if (popup.TakesEnter) return true;
        return NameOf(button) != CloseButton && popup.Node.Below<TextField>() is not null;
    }

    /// <summary>
    /// Whether Enter in a text field can press this button. It can't press buttons of a popup without a text field:
    /// such a popup has only just opened, because the typing ended, and the player has to read it first.
    /// </summary>
    static bool CanEnterPressWhileTyping(Button button)
    {
        if (!CanEnterPress(button)) return false;
        var popup = button.Node.Above<BasePopup>();
        return popup is null || popup.Node.Below<TextField>() is not null;
    }

    /// <summary>Returns the name of a button's node or, for a popup's two buttons, the standard name, whatever their nodes are called.</summary>
    static string NameOf(Button button)
    {
        var popup = button.Node.Above<BasePopup>();
        if ((popup?.CloseButtonInput as Component)?.Node == button.Node) return CloseButton;
        if ((popup?.YesButtonInput as Component)?.Node == button.Node) return YesButton;
        return button.Node.Name;
    }

    static Button? FindHiddenCloseButton()
    {
        foreach (var button in All<Button>())
        {
            if (button.Node.Above<BasePopup>() is not { TakesEscape: true } popup || !IsTappable(button)) continue;
            return (popup.CloseButtonInput as Component)?.Node.Get<Button>();
        }
        return null;
    }

    static Button? FindTappable(string[] names, Func<Button, bool>? isMeant = null)
    {
        var buttons = All<Button>().ToLookup(NameOf);
        var named = names.SelectMany(name => buttons[name]);
        if (isMeant is not null) named = named.Where(isMeant);
        return named.FirstOrDefault(IsTappable);
    }

    /// <summary>
    /// If a screen only waits for a tap, returns the button for it: the only one, or
    /// one that fills the screen. Images that show more when they are held don't count.
    /// </summary>
    static Button? FindOnlyButton()
    {
        Button[] reached = [.. All<Button>()
            .Where(button => button.Node.Name != StartButton && button.Node.Get<LongTapTrigger>() is null && IsTappable(button))];
        return reached is [var only] ? only : Array.Find(reached, button => button.Box.FillsScreen());
    }

    static IEnumerable<T> All<T>() where T : Control => SceneSearch.All<T>()
        .Where(control => control.Node.Above<BasePopup>() is not { NeedsTap: true });

    static bool IsTappable(Control control) => TapPointOf(control) is not null;

    /// <summary>
    /// Returns a point where a tap reaches the control, or null. That is its centre or,
    /// if it fills the screen and something covers the centre, a point above or below.
    /// </summary>
    static Vector2? TapPointOf(Control control)
    {
        var middle = control.Box.MiddleOnScreen;
        if (Input.HitsNode(middle, control.Node)) return middle;
        if (!control.Box.FillsScreen()) return null;
        var offset = new Vector2(0, Camera.Screen.Y * .3f);
        if (Input.HitsNode(middle + offset, control.Node)) return middle + offset;
        if (Input.HitsNode(middle - offset, control.Node)) return middle - offset;
        return null;
    }

    static void Tap(Button? button)
    {
        if (button is null || Input.IsDown || TapPointOf(button) is not { } at) return;
        Input.PressAt(0, at);
        Input.ReleaseAt(0, at);
    }
}
