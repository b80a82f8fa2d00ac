namespace Ostra.UI;

/// <summary>Where the arrow points.</summary>
public enum ArrowDirection { Up = 0, Down = 1, Left = 2, Right = 3 }

/// <summary>Shows a copy of the thing to tap above the darkened screen, and an arrow that points at it.</summary>
public sealed class TutorialArrowModalWindow : Component
{
    /// <summary>The distance from the arrow's tip to its centre, and from there to any side.</summary>
    const float ArrowMiddle = 58, ArrowReach = 46;

    Node _root = null!, _arrow = null!;
    [States("Up", "Down", "Left", "Right")]
    ClipPlayer _arrowAnime = null!;
    ArrowDirection _direction;

    /// <param name="direction">The preferred direction. Another one is used if the arrow would cover text or leave the screen.</param>
    /// <param name="distance">Between the target's edge and the arrow.</param>
    /// <returns>The copy.</returns>
    public Node Setup(Node target, ArrowDirection direction, float distance)
    {
        var (copy, middle, half) = Show(target);
        var away = half + new Vector2(distance);
        var words = FindTextBounds(target).ToList();
        var opposite = (ArrowDirection)((int)direction ^ 1);
        ArrowDirection[] choices =
            [direction, opposite, ArrowDirection.Right, ArrowDirection.Left, ArrowDirection.Down, ArrowDirection.Up];
        _direction = choices.FirstOrDefault(IsFree, direction);
        _arrow.Box!.Anchored = middle + Side(_direction) * away;
        return copy;

        bool IsFree(ArrowDirection candidate)
        {
            var at = middle + Side(candidate) * (away + new Vector2(ArrowMiddle));
            var room = Node.Box!.Size / 2 - new Vector2(ArrowReach);
            var isOnScreen = MathF.Abs(at.X) < room.X && MathF.Abs(at.Y) < room.Y;
            return isOnScreen && !words.Exists(word => Covers(at, word));
        }

        static bool Covers(Vector2 arrow, (Vector2 Min, Vector2 Max) word)
        {
            var toWord = Vector2.Abs(Vector2.Clamp(arrow, word.Min, word.Max) - arrow);
            return MathF.Max(toWord.X, toWord.Y) < ArrowReach;
        }
    }

    /// <summary>Returns the direction from the target to the arrow.</summary>
    static Vector2 Side(ArrowDirection direction) => direction switch
    {
        ArrowDirection.Up => -Vector2.UnitY,
        ArrowDirection.Down => Vector2.UnitY,
        ArrowDirection.Left => Vector2.UnitX,
        _ => -Vector2.UnitX,
    };

    /// <summary>The bounds of all texts in the target's popup or scene.</summary>
    IEnumerable<(Vector2 Min, Vector2 Max)> FindTextBounds(Node target)
    {
        var (from, to) = Cameras(target);
        var page = target.Above<BasePopup>()?.Node ?? target.Above<Canvas>()?.Node ?? target;
        foreach (var text in page.All<Text>())
        {
            if (text.Value.Length == 0 || text.Node.Box is null) continue;
            var one = At(text.CoveredArea.Min);
            var other = At(text.CoveredArea.Max);
            yield return (Vector2.Min(one, other), Vector2.Max(one, other));

            Vector2 At(Vector2 corner)
            {
                _root.Box!.ToLocal(from.ToScreen(text.Place.ToWorld(new(corner, 0))), to, out var at);
                return at;
            }
        }
    }

    public void PlayArrow() => _arrowAnime.Play(_direction.ToString());

    /// <summary>Puts a copy of the target where the player sees the target, whichever camera draws that.</summary>
    (Node Copy, Vector2 Middle, Vector2 Half) Show(Node target)
    {
        var (from, to) = Cameras(target);
        var copy = target.Copy(_root);
        copy.SetLayer(_root.Layer);
        var scale = PixelsPerUnit(from, target) / PixelsPerUnit(to, _root);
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

    (Camera From, Camera To) Cameras(Node target) => (target.ShownBy!, Node.ShownBy!);

    /// <summary>Returns how many pixels wide one unit of the node is on the screen.</summary>
    static float PixelsPerUnit(Camera camera, Node node) =>
        (camera.ToScreen(node.Place.Position + new Vector3(node.Place.WorldScale.X, 0, 0)) - camera.ToScreen(node.Place.Position)).Length();
}
