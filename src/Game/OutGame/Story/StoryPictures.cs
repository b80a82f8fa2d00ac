namespace Ostra.OutGame.Story;

/// <summary>Everything that moves when the whole screen shakes.</summary>
public sealed class StoryBaseView : Component
{
    Box _rectTransform = null!;

    /// <inheritdoc cref="StoryMessageView.ReceiveCommandShake"/>
    public void ReceiveCommandShake(float duration, float strength, int vibrato) =>
        _rectTransform.Node.Shake(duration, strength > 0 ? strength : 60, vibrato > 0 ? vibrato : 30);
}

/// <summary>The background of a story.</summary>
public sealed class StoryBgView : Component
{
    Image _bgImage = null!;

    public void Hide() => _bgImage.Node.Active = false;

    public void Show(string path)
    {
        _bgImage.Sprite = AppServices.ResourceProvider?.LoadOnScene<Sprite>(path, Scenes.Active.Name);
        _bgImage.Node.Active = true;
    }
}

/// <summary>A picture that is shown instead of the figures.</summary>
public sealed class StoryCutInView : Component
{
    Image _cutInImage = null!;

    // Hides the whole node, as the picture has a frame.
    public void Hide() => Node.Active = false;

    public void Show(string name)
    {
        _cutInImage.Sprite = ResourceLoader.LoadStoryCutInSprite(name);
        Node.Active = true;
    }
}
