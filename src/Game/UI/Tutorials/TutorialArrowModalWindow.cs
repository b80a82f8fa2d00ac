namespace Ostra.UI;

/// <summary>Where the arrow points.</summary>
public enum ArrowDirection { Up = 0, Down = 1, Left = 2, Right = 3 }

/// <summary>A copy of the thing to tap, above the darkness, and an arrow that points at it.</summary>
public sealed class TutorialArrowModalWindow : Component
{
    Node _root = null!, _arrow = null!;
    [States("Up", "Down", "Left", "Right")]
    ClipPlayer _arrowAnime = null!;
    ArrowDirection _direction;

    /// <param name="distance">Between the target's edge and the arrow.</param>
    /// <returns>The copy.</returns>
    public Node Setup(Node target, ArrowDirection direction, float distance)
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
        return copy;
    }

    public void PlayArrow() => _arrowAnime.Play(_direction.ToString());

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
