namespace Ostra.InGame;

/// <summary>
/// The direction in which the player drags a piece. <see cref="Up"/> means towards larger rows, which is down on the screen.
/// </summary>
public enum SwipeDirection { Up, Down, Right, Left }

public static class SwipeDirectionExtensions
{
    public static BoardCell ToOffset(this SwipeDirection direction) => direction switch
    {
        SwipeDirection.Up => new(0, 1),
        SwipeDirection.Down => new(0, -1),
        SwipeDirection.Right => new(1, 0),
        SwipeDirection.Left => new(-1, 0),
        _ => default,
    };
}
