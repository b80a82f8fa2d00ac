/*
 * Holds two texts for each colour, a plain one and an emphasised one, and shows one of the two.
 * Setup writes the scores and resets the emphasis, so ScoreTextBoldEnabled has to be called after
 * it.
 */
namespace Ostra.OutGame.Character;

/// <summary>The score bonus of a group's couriers for each colour. Values that are about to rise are emphasised.</summary>
public sealed class GroupLevelScoreUpView : Component
{
    Text _redScoreText = null!, _blueScoreText = null!, _greenScoreText = null!, _yellowScoreText = null!, _purpleScoreText = null!;
    Text _redUpScoreText = null!, _blueUpScoreText = null!, _greenUpScoreText = null!, _yellowUpScoreText = null!;
    Text _purpleUpScoreText = null!;

    public void Setup(GroupScoreUpDto scores)
    {
        foreach (var (color, score) in scores.ByColor)
        {
            var (plain, rising) = TextsOf(color);
            // Both texts get the same value, so the emphasis can switch later without knowing the
            // score. A score of 5 becomes "+5", while 0 stays "0".
            plain.Value = rising.Value = score > 0 ? $"+{score}" : $"{score}";
            ScoreTextBoldEnabled(color, false);
        }
    }

    /// <summary>
    /// Swaps the visible node and leaves the values alone.
    /// </summary>
    public void ScoreTextBoldEnabled(PieceColor colorType, bool isBold)
    {
        var (plain, rising) = TextsOf(colorType);
        plain.Node.Active = !isBold;
        rising.Node.Active = isBold;
    }

    (Text Plain, Text Rising) TextsOf(PieceColor colorType) => colorType switch
    {
        PieceColor.Red => (_redScoreText, _redUpScoreText),
        PieceColor.Blue => (_blueScoreText, _blueUpScoreText),
        PieceColor.Green => (_greenScoreText, _greenUpScoreText),
        PieceColor.Yellow => (_yellowScoreText, _yellowUpScoreText),
        PieceColor.Purple => (_purpleScoreText, _purpleUpScoreText),
        _ => throw new ArgumentOutOfRangeException(nameof(colorType), colorType, null),
    };
}
