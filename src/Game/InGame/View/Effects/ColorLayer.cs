namespace Ostra.InGame.View;

/// <summary>A layer of an effect that was drawn in each of the pieces' colours: {0} in its path is the colour.</summary>
public sealed class ColorLayer : Component
{
    string _path = "";

    public void Show(PieceColor color)
    {
        var sprite = Assets.Load<Sprite>(string.Format(_path, color.ToString().ToLowerInvariant()));
        if (Get<Picture>() is { } picture) picture.Sprite = sprite;
        if (Get<Image>() is { } image) image.Sprite = sprite;
        if (Get<Particles>() is { } particles) particles.Sprite = sprite;
    }
}
