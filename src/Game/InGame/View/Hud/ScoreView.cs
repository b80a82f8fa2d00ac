using System.Globalization;

namespace Ostra.InGame.View;

/// <summary>Shows what the first removed piece of a match has scored. The number rises from the middle of the match.</summary>
public sealed class ScoreView : SimpleViewBase
{
    /// <summary>The size of a number, and the distance to the next one above it.</summary>
    const float NumberWidth = 1.1f, NumberHeight = .3f, LineHeight = .36f;

    Node _puzzleArea = null!;

    public override void Setup() => ScoreModel.Instance.MatchScored.Subscribe(Show).AddTo(this);

    void Show(MatchRecord match)
    {
        var cells = match.Pieces.OfType<PieceModel>().Select(piece => piece.Cell).ToList();
        if (cells.Count == 0) return;
        if (ResourceLoader.LoadTemplate("Prefab/Effect/InGame/Piece/Ef_Score")?.Create<ScoreEffectView>(_puzzleArea) is not { } number) return;
        var place = BoardSpace.At((float)cells.Average(cell => cell.X), (float)cells.Average(cell => cell.Y));
        // Matches that cross or lie close together can have nearly the same middle: show their numbers one above the other.
        while (_puzzleArea.Children.Any(other => other != number.Node && IsNear(other.Place.LocalPosition, place))) place.Y += LineHeight;
        number.Setup(match.Score, place);
        number.PlayAndDestroy();
    }

    static bool IsNear(Vector3 one, Vector3 other) => MathF.Abs(one.X - other.X) < NumberWidth && MathF.Abs(one.Y - other.Y) < NumberHeight;
}

/// <summary>A number over the board that destroys itself after its animation.</summary>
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
