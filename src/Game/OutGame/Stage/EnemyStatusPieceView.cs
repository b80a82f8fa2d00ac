using Ostra.InGame;
using Ostra.InGame.Define.Parameter;

namespace Ostra.OutGame.Stage;

public sealed class EnemyStatusPieceView : Component
{
    Image _thumb = null!;
    Text? _count;

    public void SetImage(TargetPieceParameter piece) =>
        _thumb.Sprite = ResourceLoader.LoadPieceThumbSprite(piece.PieceData, piece.GimmickType, piece.PieceStatusType);

    /// <summary>Shows a piece without a number.</summary>
    public void SetImage(PieceData piece)
    {
        _thumb.Sprite = ResourceLoader.LoadPieceThumbSprite(piece);
        if (_count is not null) _count.Node.Active = false;
    }

    public void SetCount(int count)
    {
        if (_count is not null) _count.Value = $"{count}";
    }
}
