using Shared.Extension;
using Shared.Utility;

namespace Shared.UI;

/// <summary>
/// Handles Escape, which goes back, and Enter, which confirms. Both tap the button that the player would tap, and only if a tap would reach
/// it. Only in popups with <see cref="BasePopup.TakesEscape"/>, Escape works without a visible button. If a screen only waits for a tap, both
/// keys tap it. Tab focuses the first text field. While the player is typing, the text field itself handles Tab.
/// </summary>
public sealed class KeyboardKeys : Component
{
    const string Start = "_start", Close = "_closeButton", Yes = "_yesButton";
    static readonly string[] GoingOn = ["_nextButton", "_nextStageButton", "_determineButton", Start],
        Leaving = [Close, "_noButton", "_cancelButton", "_goMapButton", "_pauseButton", "_stopButton", "_backButton", "_topBackButton", "_topButton",
            "_mapButton"],
        Agreeing = [Yes, "_searchButton", .. GoingOn, Close];

    // Static, because scenes on top of each other have one component each, but a key press counts only once.
    static bool _wasEscape, _wasEnter, _wasTab;
    static TextField? _typedIn;
    static long _answered = -1;

    protected override void OnUpdate()
    {
        if (_answered == Time.Frame) return;
        _answered = Time.Frame;
        var escape = Input.Key(Key.Escape);
        var enter = Input.Key(Key.Enter);
        var tab = Input.Key(Key.Tab);
        // In a text field Escape only ends the typing.
        if (escape && !_wasEscape && _typedIn is null) Leave();
        else if (enter && !_wasEnter) Confirm();
        else if (tab && !_wasTab && _typedIn is null) All<TextField>().FirstOrDefault(IsReached)?.Focus();
        _wasEscape = escape;
        _wasEnter = enter;
        _wasTab = tab;
        _typedIn = TextField.Focused;
    }

    static void Confirm()
    {
        if (_typedIn is { } field) Submit(field);
        else Tap(Reachable(Agreeing, IsQuestion) ?? AllThatWaits());
    }

    /// <summary>Confirms a text field. If the button for that can't be tapped yet, the player continues typing.</summary>
    static void Submit(TextField field)
    {
        var answer = Reachable(Agreeing, IsForTyped);
        if (answer is { IsInteractable: false } && field.IsAlive()) field.Focus();
        else Tap(answer);
    }

    static void Leave()
    {
        if (HiddenWayBack() is { } back) back.Click();
        else Tap(Reachable(Leaving) ?? Reachable(Agreeing, CanEscapePress) ?? AllThatWaits());

        static bool CanEscapePress(Button button) => button.Node.Name != Start && IsQuestion(button);
    }

    /// <summary>
    /// Whether Enter can press this button. It can press buttons that only continue, all buttons of popups with <see cref="BasePopup.TakesEnter"/>,
    /// and all but the close button of popups with a text field. Anything that costs something asks in another popup, where the player has to tap.
    /// </summary>
    static bool IsQuestion(Button button)
    {
        if (GoingOn.Contains(button.Node.Name)) return true;
        if (button.Node.Above<BasePopup>() is not { } popup) return false;
        if (popup.TakesEnter) return true;
        return NameOf(button) != Close && popup.Node.Below<TextField>() is not null;
    }

    /// <summary>
    /// Whether Enter in a text field can press this button. It can't press buttons of a popup without a text field:
    /// such a popup has only just opened, because the typing ended, and the player has to read it first.
    /// </summary>
    static bool IsForTyped(Button button)
    {
        if (!IsQuestion(button)) return false;
        var popup = button.Node.Above<BasePopup>();
        return popup is null || popup.Node.Below<TextField>() is not null;
    }

    /// <summary>Returns the name of a button's node or, for a popup's two buttons, the standard name, whatever their nodes are called.</summary>
    static string NameOf(Button button)
    {
        var popup = button.Node.Above<BasePopup>();
        if ((popup?.CloseButtonInput as Component)?.Node == button.Node) return Close;
        if ((popup?.YesButtonInput as Component)?.Node == button.Node) return Yes;
        return button.Node.Name;
    }

    static Button? HiddenWayBack()
    {
        foreach (var button in All<Button>())
        {
            if (button.Node.Above<BasePopup>() is not { TakesEscape: true } popup || !IsReached(button)) continue;
            return (popup.CloseButtonInput as Component)?.Node.Get<Button>();
        }
        return null;
    }

    static Button? Reachable(string[] names, Func<Button, bool>? isMeant = null)
    {
        var buttons = All<Button>().ToLookup(NameOf);
        var named = names.SelectMany(name => buttons[name]);
        if (isMeant is not null) named = named.Where(isMeant);
        return named.FirstOrDefault(IsReached);
    }

    /// <summary>
    /// If a screen only waits for a tap, returns the button for it: the only one, or
    /// one that fills the screen. Images that show more when they are held don't count.
    /// </summary>
    static Button? AllThatWaits()
    {
        Button[] reached = [.. All<Button>()
            .Where(button => button.Node.Name != Start && button.Node.Get<LongTapTrigger>() is null && IsReached(button))];
        return reached is [var only] ? only : Array.Find(reached, button => button.Box.FillsScreen());
    }

    static IEnumerable<T> All<T>() where T : Control => SceneSearch.All<T>()
        .Where(control => control.Node.Above<BasePopup>() is not { NeedsTap: true });

    static bool IsReached(Control control) => PlaceOf(control) is not null;

    /// <summary>
    /// Returns a point where a tap reaches the control, or null. That is its centre or,
    /// if it fills the screen and something covers the centre, a point above or below.
    /// </summary>
    static Vector2? PlaceOf(Control control)
    {
        var middle = control.Box.MiddleOnScreen;
        if (Input.HitsNode(middle, control.Node)) return middle;
        if (!control.Box.FillsScreen()) return null;
        var aside = new Vector2(0, Camera.Screen.Y * .3f);
        if (Input.HitsNode(middle + aside, control.Node)) return middle + aside;
        if (Input.HitsNode(middle - aside, control.Node)) return middle - aside;
        return null;
    }

    static void Tap(Button? button)
    {
        if (button is null || Input.IsDown || PlaceOf(button) is not { } at) return;
        Input.PressAt(0, at);
        Input.ReleaseAt(0, at);
    }
}
