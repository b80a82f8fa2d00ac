using Shared.Audio;

namespace Ostra.UI;

/// <summary>Where the arrow points.</summary>
public enum ArrowDirection { Up = 0, Down = 1, Left = 2, Right = 3 }

/// <summary>Darkens the screen but for one thing, which an arrow asks the player to tap. Only that tap goes on.</summary>
public sealed class TutorialArrowPopup : BasePopup
{
    Node _root = null!, _arrow = null!;
    ClipPlayer _arrowPlayer = null!;
    Image _blockPanelImage = null!;
    ArrowDirection _direction;
    CanvasGroup? _hidden;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => ButtonInputs.Empty;

    /// <param name="distance">Between the target's edge and the arrow.</param>
    /// <param name="targetGroup">Hides the target itself while its copy is shown.</param>
    public void Setup(Node target, Action onPress, ArrowDirection direction, float distance, CanvasGroup? targetGroup = null)
    {
        _direction = direction;
        var (copy, middle, half) = Show(target);
        var away = half + new Vector2(distance);
        _arrow.Box!.Anchored = middle + direction switch
        {
            ArrowDirection.Up => new(0, -away.Y),
            ArrowDirection.Down => new(0, away.Y),
            ArrowDirection.Left => new(away.X, 0),
            _ => new Vector2(-away.X, 0),
        };
        copy.Below<CommonButton>(inactive: true)?.OnClickOnce.Subscribe(_ =>
        {
            HideImmediately();
            onPress();
        }).AddTo(this);
        if (targetGroup is not null) (_hidden = targetGroup).Alpha = 0;
        SetActiveModalWindow(true);
        _transition.Play("Show");
        PlaySe(SoundCatalogue.Se.Collect);
    }

    /// <summary>Holds taps back at once and shows the arrow when the screen behind has come to rest.</summary>
    public async Task SetupDelay(Node target, Action onPress, ArrowDirection direction, float distance, int milliseconds, CanvasGroup? targetGroup = null)
    {
        SetActiveModalWindow(false);
        var color = _blockPanelImage.Color;
        _blockPanelImage.Color = color.WithAlpha(0);
        await Wait.Seconds(milliseconds / 1000f, Node.Life);
        _blockPanelImage.Color = color;
        Setup(target, onPress, direction, distance, targetGroup);
    }

    public void SetActiveModalWindow(bool active)
    {
        _root.Active = _arrow.Active = active;
        if (active) _arrowPlayer.Play(_direction.ToString());
    }

    public override void Hide() => HideImmediately();

    public override void HideImmediately()
    {
        if (_hidden.IsAlive()) _hidden!.Alpha = 1;
        base.HideImmediately();
    }

    /// <summary>Puts a copy of the target where the player sees the target, whichever camera draws that.</summary>
    (Node Copy, Vector2 Middle, Vector2 Half) Show(Node target)
    {
        var (from, to) = ((target.Above<Canvas>()?.Camera ?? Camera.Main)!, Node.Above<Canvas>()!.Camera!);
        var copy = target.Copy(_root);
        copy.SetLayer(_root.Layer);
        var scale = Pixels(from, target) / Pixels(to, _root);
        copy.Place.LocalScale = new(scale, scale, 1);
        if (target.Box is not { } original)
        {
            _root.Box!.ToLocal(from.ToScreen(target.Place.Position), to, out var at);
            copy.Place.LocalPosition = new(at, 0);
            return (copy, at, default);
        }
        var box = copy.Box!;
        box.AnchorMin = box.AnchorMax = new(.5f);
        box.Size = original.Size;
        _root.Box!.ToLocal(from.ToScreen(target.Place.Position), to, out var pivot);
        box.Anchored = pivot;
        return (copy, pivot + (new Vector2(.5f) - original.Pivot) * original.Size * scale, original.Size * scale / 2);
    }

    /// <summary>How long one unit of the node is on the screen.</summary>
    static float Pixels(Camera camera, Node node) =>
        (camera.ToScreen(node.Place.Position + new Vector3(node.Place.WorldScale.X, 0, 0)) - camera.ToScreen(node.Place.Position)).Length();
}
