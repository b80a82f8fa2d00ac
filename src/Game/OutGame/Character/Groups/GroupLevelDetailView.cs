/*
 * Spreads one GroupLevelDTO over the gauge, the possessions and two score lists, the current and
 * the next. Comparing those lists decides which of the next scores are emphasised.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Character;

public sealed class GroupLevelDetailView : Component
{
    GroupLevelGaugeView _levelGaugeView = null!;
    GroupLevelPossessionsView _possessionsView = null!;
    GroupLevelScoreUpView _currentScoreUpView = null!, _nextScoreUpView = null!;
    Text _titleText = null!;
    Image _pieceImage = null!;

    public void Setup(GroupLevelDTO group, PieceColor color)
    {
        _levelGaugeView.Setup(group.GroupLevelGaugeData);
        _possessionsView.Setup(group.GroupLevelPossessionsData, color);
        _currentScoreUpView.Setup(group.CurrentScoreUpData);
        _nextScoreUpView.Setup(group.NextScoreUpData);
        // Has to follow the Setup of the next scores, which clears the emphasis. With 20 now and
        // 30 next the score is emphasised; with 20 and 20 it stays plain. A colour in the next
        // scores must also exist in the current ones.
        foreach (var (piece, next) in group.NextScoreUpData.ByColor)
            _nextScoreUpView.ScoreTextBoldEnabled(piece, next > group.CurrentScoreUpData.ByColor[piece]);
        _pieceImage.Sprite = ResourceLoader.LoadPieceColourThumbnail((int)color);
        _titleText.Value = LocalizedText.Format("group-level-detail-view-title", GetColorText(color));
    }

    /// <summary>
    /// Shared with GroupLevelPossessionsView. Values outside the five colours throw.
    /// </summary>
    public static string GetColorText(PieceColor color) => LocalizedText.Get(color switch
    {
        PieceColor.Blue => "group-level-detail-view-color-blue",
        PieceColor.Green => "group-level-detail-view-color-green",
        PieceColor.Purple => "group-level-detail-view-color-purple",
        PieceColor.Red => "group-level-detail-view-color-red",
        PieceColor.Yellow => "group-level-detail-view-color-yellow",
        _ => throw new ArgumentOutOfRangeException(nameof(color), color, null),
    });
}
