namespace Ostra.InGame.View;

/// <summary>Moves the board so that the columns which a stage uses stand in the middle.</summary>
public sealed class FieldScalerView : SimpleViewBase
{
    List<Node> _puzzleAreaObjects = [];

    public override void Setup() => BoardModel.Instance.StageStarted.Take(1).Subscribe(CenterBoard).AddTo(this);

    void CenterBoard(StageSetup setup)
    {
        var used = setup.Pieces.Where(piece => !piece.IsEmpty).Select(piece => piece.Cell.X).ToList();
        if (used.Count == 0) return;
        var middle = (used.Min() + used.Max() + 1) * .5f;
        var x = (BoardConstants.Columns * .5f - middle) * BoardConstants.CellPitch;
        foreach (var part in _puzzleAreaObjects) part.Place.Position = part.Place.Position with { X = x };
    }
}
