using System.Globalization;

namespace Ostra.InGame.View;

/// <summary>What a match has scored rises from the middle of it.</summary>
public sealed class ScoreView : SimpleViewBase
{
    Node _puzzleArea = null!;

    public override void Setup() => ScoreModel.Instance.MatchScored.Subscribe(Show).AddTo(this);

    void Show(MatchRecord match)
    {
        var cells = match.Pieces.OfType<PieceModel>().Select(piece => piece.Cell).ToList();
        if (cells.Count == 0
            || ResourceLoader.LoadTemplate("Prefab/Effect/InGame/Piece/Ef_Score")?.Create<ScoreEffectView>(_puzzleArea) is not { } number) return;
        number.Setup(match.Score, BoardSpace.At((float)cells.Average(cell => cell.X), (float)cells.Average(cell => cell.Y)));
        number.PlayAndDestroy();
    }
}

/// <summary>A number over the board that goes by itself.</summary>
public sealed class ScoreEffectView : Component
{
    WorldText _scoreText = null!;
    [States("Show")]
    ClipPlayer _anim = null!;

    public void Setup(long score, Vector3 localPosition)
    {
        Place.LocalPosition = localPosition;
        _scoreText.Value = score.ToString(CultureInfo.InvariantCulture);
    }

    public void PlayAndDestroy() => _anim.Play("Show", Node.Destroy);
}
