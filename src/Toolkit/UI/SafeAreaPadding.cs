namespace Shared.UI.Resolution;

/// <summary>Keeps a rectangle inside the part of the screen that nothing covers. On a desktop that is all of it.</summary>
public sealed class SafeAreaPadding : Component
{
    protected override void OnStart()
    {
        Box.AnchorMin = Vector2.Zero;
        Box.AnchorMax = Vector2.One;
        Box.Delta = Vector2.Zero;
        Box.Anchored = Vector2.Zero;
    }
}
