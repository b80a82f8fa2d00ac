namespace Ostra.OutGame.Hideout;

/// <summary>Floor and wall of the room are one picture, in front of which a little happens: a leak drips, a lighthouse turns.</summary>
public sealed class BackgroundView : Component
{
    Picture _picture = null!;
    Node? _life;

    public void Show(int backgroundId)
    {
        if (ResourceLoader.LoadHideoutBackgroundSprite(backgroundId) is not { } sprite) return;
        _picture.Sprite = sprite;
        if (_life.IsAlive()) _life.Destroy();
        _life = ResourceLoader.LoadHideoutBackgroundLife(backgroundId)?.Create(Node);
    }
}
