namespace Ostra.OutGame.Hideout;

/// <summary>Floor and wall of the room are one picture.</summary>
public sealed class BackgroundView : Component
{
    Quad _quad = null!;

    public void Show(int backgroundId)
    {
        if (ResourceLoader.LoadHideoutBackgroundTexture(backgroundId) is { } texture) _quad.Material = new Material { Texture = texture };
    }
}
