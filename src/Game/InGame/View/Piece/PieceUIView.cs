namespace Ostra.InGame.View.Piece;

/// <summary>A kind of piece as a picture in the interface.</summary>
public sealed class PieceUIView : InGameView
{
    Image _thumb = null!;

    public void SetImage(PieceColor color, PieceType type) => _thumb.Sprite = ResourceLoader.LoadPieceThumbSprite(new(color, type));
}
