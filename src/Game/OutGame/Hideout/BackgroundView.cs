namespace Ostra.OutGame.Hideout;

/// <summary>The room's floor and wall: one picture, with small animations such as a dripping leak or a turning lighthouse.</summary>
public sealed class BackgroundView : Component
{
    /// <summary>Seconds until the camera has zoomed into the room.</summary>
    const float ZoomSeconds = 2.5f;

    Picture _picture = null!;
    Node? _life;

    public void Show(int backgroundId)
    {
        if (ResourceLoader.LoadHideoutBackgroundSprite(backgroundId) is not { } sprite) return;
        _picture.Sprite = sprite;
        if (_life.IsAlive()) _life.Destroy();
        _life = ResourceLoader.LoadHideoutBackgroundLife(backgroundId)?.Create(Node);
        // Loft and cellar are off screen: prepare their images before the player scrolls there.
        if (_life.IsAlive()) Later.Call(ZoomSeconds, () => Display.Prepare(Node, IHideoutSceneContext.Current.WorldCamera), _life);
    }
}
