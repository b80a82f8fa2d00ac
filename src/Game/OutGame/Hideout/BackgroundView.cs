namespace Ostra.OutGame.Hideout;

/// <summary>Floor and wall of the room are one picture.</summary>
public sealed class BackgroundView : Component
{
    Picture _picture = null!;

    public void Show(int backgroundId)
    {
        if (ResourceLoader.LoadHideoutBackgroundSprite(backgroundId) is { } sprite) _picture.Sprite = sprite;
    }
}
