using Engine;

namespace Shared.UI;

/// <summary>
/// Escape leaves what is in front, Enter agrees to it: each taps the button that the player would tap, and only if a tap would reach it.
/// </summary>
public sealed class KeyboardKeys : Component
{
    static readonly string[] Leaving = ["_closeButton", "_noButton", "_cancelButton", "_pauseButton", "_backButton"], Agreeing = ["_yesButton", "_searchButton", "_closeButton"];

    bool _wasEscape, _wasEnter, _wasTyping;

    protected override void OnUpdate()
    {
        var (escape, enter) = (Input.Key(Key.Escape), Input.Key(Key.Enter));
        // In a text field Escape only ends the typing.
        if (escape && !_wasEscape && !_wasTyping) Tap(Reachable(Leaving) ?? Reachable(Agreeing, IsQuestion));
        else if (enter && !_wasEnter) Tap(Reachable(Agreeing, IsQuestion));
        (_wasEscape, _wasEnter, _wasTyping) = (escape, enter, TextField.Focused is not null);
    }

    /// <summary>Whatever costs something has a popup of its own, and wants to be tapped.</summary>
    static bool IsQuestion(Button button) =>
        button.Node.Above<CommonPopup>() is { TakesEnter: true } || button.Node.Above<BasePopup>()?.Node.Below<TextField>() is not null;

    static Button? Reachable(string[] names, Func<Button, bool>? isMeant = null)
    {
        Button[] buttons = [.. Scenes.All.SelectMany(scene => scene.Roots).SelectMany(root => root.All<Button>()).Where(button => button.Node.IsActive && names.Contains(button.Node.Name))];
        return names.SelectMany(name => buttons.Where(button => button.Node.Name == name)).FirstOrDefault(button => isMeant?.Invoke(button) != false && IsReached(button));
    }

    static bool IsReached(Button button)
    {
        var met = Input.Hits(MiddleOf(button)).FirstOrDefault();
        while (met is not null && met != button.Node) met = met.Parent;
        return met is not null;
    }

    static Vector2 MiddleOf(Button button)
    {
        var corners = button.Box.Corners();
        return (button.Node.Above<Canvas>()?.Camera ?? Camera.Main!).ToScreen((corners[0] + corners[2]) / 2);
    }

    static void Tap(Button? button)
    {
        if (button is null || Input.IsDown) return;
        var at = MiddleOf(button);
        Input.PressAt(0, at);
        Input.ReleaseAt(0, at);
    }
}
