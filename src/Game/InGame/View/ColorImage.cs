namespace Ostra.InGame.View;

/// <summary>A picture of the interface that was drawn in each of the pieces' colours: {0} in its path is the colour.</summary>
[Needs(typeof(Image))]
public sealed class ColorImage : Component
{
    string _path = "";

    public void Show(PieceColor color) =>
        Get<Image>()!.Sprite = Assets.Load<Sprite>(string.Format(_path, color.ToString().ToLowerInvariant()));
}
