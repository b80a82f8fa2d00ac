namespace Shared.UI.Resolution;

/// <summary>Keeps a rectangle inside the part of the screen that nothing covers. On a desktop that is all of it.</summary>
public sealed class SafeAreaPadding : Component
{
    protected override void OnStart()
    {
        (Box.AnchorMin, Box.AnchorMax) = (Vector2.Zero, Vector2.One);
        (Box.Delta, Box.Anchored) = (Vector2.Zero, Vector2.Zero);
    }
}
