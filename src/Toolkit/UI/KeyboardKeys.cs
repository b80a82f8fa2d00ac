namespace Shared.UI;

/// <summary>
/// Escape leaves what is in front, Enter agrees to it: each taps the button that the player would tap, and only if a tap would reach it.
/// </summary>
public sealed class KeyboardKeys : Component
{
    const string Start = "_start", Close = "_closeButton";
    static readonly string[] GoingOn = ["_nextButton", Start], Leaving = [Close, "_noButton", "_cancelButton", "_pauseButton", "_backButton"], Agreeing = ["_yesButton", "_searchButton", .. GoingOn, Close];

    // Scenes that lie on each other have one each, but a press counts once.
    static bool _wasEscape, _wasEnter, _wasTyping;
    static long _answered = -1;

    protected override void OnUpdate()
    {
        if (_answered == Time.Frame) return;
        _answered = Time.Frame;
        var (escape, enter) = (Input.Key(Key.Escape), Input.Key(Key.Enter));
        // In a text field Escape only ends the typing.
        if (escape && !_wasEscape && !_wasTyping) Tap(Reachable(Leaving) ?? Reachable(Agreeing, button => button.Node.Name != Start && IsQuestion(button)));
        else if (enter && !_wasEnter) Tap(Reachable(Agreeing, IsQuestion));
        (_wasEscape, _wasEnter, _wasTyping) = (escape, enter, TextField.Focused is not null);
    }

    /// <summary>Whatever costs something has a popup of its own, and wants to be tapped.</summary>
    static bool IsQuestion(Button button) => GoingOn.Contains(button.Node.Name)
        || button.Node.Above<BasePopup>() is { } popup && (popup.TakesEnter || NameOf(button) != Close && popup.Node.Below<TextField>() is not null || popup.Node.All<Button>().Length == 1);

    /// <summary>What closes a popup may be called otherwise there.</summary>
    static string NameOf(Button button) => button.Node.Above<BasePopup>()?.CloseButtonInput is Component close && close.Node == button.Node ? Close : button.Node.Name;

    static Button? Reachable(string[] names, Func<Button, bool>? isMeant = null)
    {
        Button[] buttons = [.. Scenes.All.SelectMany(scene => scene.Roots).SelectMany(root => root.All<Button>())
            .Where(button => button.Node.IsActive && names.Contains(NameOf(button)) && button.Node.Above<BasePopup>() is not { NeedsTap: true })];
        return names.SelectMany(name => buttons.Where(button => NameOf(button) == name)).FirstOrDefault(button => isMeant?.Invoke(button) != false && IsReached(button));
    }

    static bool IsReached(Button button)
    {
        var met = Input.Hits(button.Box.MiddleOnScreen).FirstOrDefault();
        while (met is not null && met != button.Node) met = met.Parent;
        return met is not null;
    }

    static void Tap(Button? button)
    {
        if (button is null || Input.IsDown) return;
        var at = button.Box.MiddleOnScreen;
        Input.PressAt(0, at);
        Input.ReleaseAt(0, at);
    }
}
