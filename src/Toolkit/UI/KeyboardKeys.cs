using Shared.Utility;
namespace Shared.UI;

/// <summary>
/// Escape leaves what is in front, Enter agrees to it: each taps the button that the player would tap, and only if a tap would reach it.
/// Where a tap is all that is waited for, both are one. Tab gives the keyboard to the first text field; between fields it does so itself.
/// </summary>
public sealed class KeyboardKeys : Component
{
    const string Start = "_start", Close = "_closeButton", Yes = "_yesButton";
    static readonly string[] GoingOn = ["_nextButton", "_nextStageButton", "_determineButton", Start],
        Leaving = [Close, "_noButton", "_cancelButton", "_goMapButton", "_pauseButton", "_stopButton", "_backButton", "_topBackButton", "_topButton",
            "_mapButton"],
        Agreeing = [Yes, "_searchButton", .. GoingOn, Close];

    // Scenes that lie on each other have one each, but a press counts once.
    static bool _wasEscape, _wasEnter, _wasTab;
    static TextField? _typedIn;
    static long _answered = -1;

    protected override void OnUpdate()
    {
        if (_answered == Time.Frame) return;
        _answered = Time.Frame;
        var (escape, enter, tab) = (Input.Key(Key.Escape), Input.Key(Key.Enter), Input.Key(Key.Tab));
        // In a text field Escape only ends the typing.
        if (escape && !_wasEscape && _typedIn is null) Leave();
        else if (enter && !_wasEnter && _typedIn is { } field) Submit(field);
        else if (enter && !_wasEnter) Tap(Reachable(Agreeing, IsQuestion) ?? AllThatWaits());
        else if (tab && !_wasTab && _typedIn is null) All<TextField>().FirstOrDefault(IsReached)?.Focus();
        (_wasEscape, _wasEnter, _wasTab, _typedIn) = (escape, enter, tab, TextField.Focused);
    }

    /// <summary>Whoever agrees to what can't be taken yet goes on typing.</summary>
    static void Submit(TextField field)
    {
        var answer = Reachable(Agreeing, IsForTyped);
        if (answer is { IsInteractable: false } && field.IsAlive()) field.Focus();
        else Tap(answer);
    }

    static void Leave()
    {
        if (HiddenWayBack() is { } back) back.Click();
        else Tap(Reachable(Leaving) ?? Reachable(Agreeing, button => button.Node.Name != Start && IsQuestion(button)) ?? AllThatWaits());
    }

    /// <summary>Whatever costs something has a popup of its own, and wants to be tapped.</summary>
    static bool IsQuestion(Button button) => GoingOn.Contains(button.Node.Name)
        || button.Node.Above<BasePopup>() is { } popup && (popup.TakesEnter || NameOf(button) != Close && popup.Node.Below<TextField>() is not null);

    /// <summary>Not what has only opened because the typing ended: that wants to be read first.</summary>
    static bool IsForTyped(Button button) =>
        IsQuestion(button) && (button.Node.Above<BasePopup>() is not { } popup || popup.Node.Below<TextField>() is not null);

    /// <summary>A popup's own two may be called otherwise there.</summary>
    static string NameOf(Button button)
    {
        var popup = button.Node.Above<BasePopup>();
        return (popup?.CloseButtonInput as Component)?.Node == button.Node ? Close
            : (popup?.YesButtonInput as Component)?.Node == button.Node ? Yes : button.Node.Name;
    }

    static Button? HiddenWayBack()
    {
        var reached = All<Button>().FirstOrDefault(button => button.Node.Above<BasePopup>() is { TakesEscape: true } && IsReached(button));
        return (reached?.Node.Above<BasePopup>()!.CloseButtonInput as Component)?.Node.Get<Button>();
    }

    static Button? Reachable(string[] names, Func<Button, bool>? isMeant = null)
    {
        Button[] buttons = [.. All<Button>().Where(button => names.Contains(NameOf(button)))];
        return names.SelectMany(name => buttons.Where(button => NameOf(button) == name))
            .FirstOrDefault(button => isMeant?.Invoke(button) != false && IsReached(button));
    }

    /// <summary>
    /// The only button, or the one that lies under the whole screen. Pictures that tell more when they are held don't count.
    /// </summary>
    static Button? AllThatWaits()
    {
        Button[] reached = [.. All<Button>()
            .Where(button => button.Node.Name != Start && button.Node.Get<LongTapTrigger>() is null && IsReached(button))];
        return reached is [var only] ? only
            : Array.Find(reached, FillsScreen);
    }

    static IEnumerable<T> All<T>() where T : Control => SceneSearch.All<T>()
        .Where(control => control.Node.Above<BasePopup>() is not { NeedsTap: true });

    static bool FillsScreen(Control control) => control.Box.Size is var size && size.X >= Camera.Screen.X && size.Y >= Camera.Screen.Y;

    static bool IsReached(Control control) => PlaceOf(control) is not null;

    /// <summary>Where a tap meets it: in its middle, or beside the sheet that lies before the middle of a whole screen.</summary>
    static Vector2? PlaceOf(Control control)
    {
        var middle = control.Box.MiddleOnScreen;
        if (Input.Meets(middle, control.Node)) return middle;
        if (!FillsScreen(control)) return null;
        var aside = new Vector2(0, Camera.Screen.Y * .3f);
        return Input.Meets(middle + aside, control.Node) ? middle + aside : Input.Meets(middle - aside, control.Node) ? middle - aside : null;
    }

    static void Tap(Button? button)
    {
        if (button is null || Input.IsDown || PlaceOf(button) is not { } at) return;
        Input.PressAt(0, at);
        Input.ReleaseAt(0, at);
    }
}
