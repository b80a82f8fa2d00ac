namespace Ostra.OutGame.Hideout;

/// <summary>Floor and wall of the room are one picture, in front of which a little happens: a leak drips, a lighthouse turns.</summary>
public sealed class BackgroundView : Component
{
    /// <summary>Seconds until the way in is over.</summary>
    const float Arrival = 2.5f;

    Picture _picture = null!;
    Node? _life;

    public void Show(int backgroundId)
    {
        if (ResourceLoader.LoadHideoutBackgroundSprite(backgroundId) is not { } sprite) return;
        _picture.Sprite = sprite;
        if (_life.IsAlive()) _life.Destroy();
        _life = ResourceLoader.LoadHideoutBackgroundLife(backgroundId)?.Create(Node);
        // Loft and cellar lie beyond the edge: they get ready before somebody looks there.
        if (_life.IsAlive()) Later.Call(Arrival, () => Display.Prepare(Node, IHideoutSceneContext.Current.WorldCamera), _life);
    }
}
