namespace Ostra.OutGame.Story;

/// <summary>A figure of stories, with one picture for each mood.</summary>
public sealed class StoryCharaObjectView : Component
{
    List<Node> _headList = [];

    public void Setup(StoryViewSetting? tuned)
    {
        SetHead(_headList[0].Name);
        StoryFigurePose.Apply(tuned, Box);
    }

    public void SetHead(string name)
    {
        foreach (var head in _headList) head.Active = head.Name == name;
    }

    public void SetImageActive(bool isActive)
    {
        foreach (var image in Node.All<Image>(inactive: true)) image.Color = StoryFigureColor.Of(isActive);
    }
}

/// <summary>A figure that is one still picture.</summary>
public sealed class StoryCharaSpriteView : Component
{
    Image _image = null!;
    Box _imageRect = null!;

    public void Setup(Sprite? sprite, StoryViewSetting? tuned)
    {
        _image.Sprite = sprite;
        if (sprite is not null) _imageRect.Size = sprite.Size;
        StoryFigurePose.Apply(tuned, _imageRect);
    }

    public void SetImageActive(bool isActive) => _image.Color = StoryFigureColor.Of(isActive);
}

/// <summary>Places figures that are too tall or too wide for the usual position.</summary>
static class StoryFigurePose
{
    public static void Apply(StoryViewSetting? tuned, Box figure)
    {
        if (tuned is null) return;
        new PicturePose(tuned.StoryRealCharaPosition, tuned.StoryRealCharaRotation, tuned.StoryRealCharaScale).Apply(figure);
    }
}

/// <summary>Darkens the figures that only listen.</summary>
static class StoryFigureColor
{
    static readonly Color Dimmed = new(.5f, .5f, .5f);

    public static Color Of(bool isActive) => isActive ? Color.White : Dimmed;
}
