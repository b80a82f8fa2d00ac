
/*
 * Fills one popup layout in two ways from the same battle result: as a breakdown of the score, or
 * of the event points. Each static method gets a popup from the provider and hands it to its own
 * setup. Both setups start with Begin, which switches the rows for the chosen view, then write the
 * texts, and call Show last.
 */
namespace Ostra.InGame.View;

/// <summary>Explains the score or the points of a raid battle. Bonuses that brought no points are left out.</summary>
public sealed class RaidResultDetailPopup : ClosePopup
{
    Text _titleView = null!;
    Node _clearScoreTextGroup = null!, _maxDamageBonusTextGroup = null!, _timeBonusTextGroup = null!;
    Node _eventPointTextGroup = null!, _damageBonusTextGroup = null!, _defeatBonusTextGroup = null!, _skillDeckBonusTextGroup = null!;
    Node _videoAdBonusTextGroup = null!;
    Node _totalScoreUnit = null!;
    Text _clearScoreText = null!, _maxDamageBonusText = null!, _maxDamageBonusScore = null!, _timeBonusText = null!;
    Text _timeBonusRatio = null!;
    Text _eventPointText = null!, _damageBonusText = null!, _damageBonusPoint = null!, _defeatBonusText = null!;
    Text _skillDeckBonusText = null!, _videoAdBonusText = null!, _totalScoreText = null!;

    public static void ShowScore(RaidEventResultDto result) =>
        AppServices.PopupProvider.Provide<RaidResultDetailPopup>().SetupByScore(result);
    public static void ShowPoints(RaidEventResultDto result) =>
        AppServices.PopupProvider.Provide<RaidResultDetailPopup>().SetupByEventPoint(result);

    static string Gain(long value) => $"+{value:N0}";
    /// <summary>
    /// Completes the key with the popup's prefix: "time-bonus" becomes
    /// "raid-result-detail-popup-time-bonus".
    /// </summary>
    static string Text(string key, object value) => LocalizedText.Format("raid-result-detail-popup-" + key, value);

    void SetupByScore(RaidEventResultDto result)
    {
        Begin("score-title", isScore: true);
        // Has to come after Begin, which has just turned this row on.
        _clearScoreTextGroup.Active = result.BaseScore > 0;
        _clearScoreText.Value = $"{result.BaseScore:N0}";
        _maxDamageBonusText.Value = Text("max-damage-bonus", $"{result.MaxDamage:N0}");
        _maxDamageBonusScore.Value = Gain(result.MaxDamageBonus);
        _timeBonusText.Value = Text("time-bonus", TextFormat.FormatDecimal(result.TimeToDefeat, "G"));
        _timeBonusRatio.Value = $"x{TextFormat.FormatDecimal(result.TimeBonusRatio, "G")}";
        _totalScoreText.Value = Gain(result.Score);
        Show();
    }

    void SetupByEventPoint(RaidEventResultDto result)
    {
        Begin("point-title", isScore: false);
        _eventPointText.Value = $"{result.BasePoints:N0}";
        _damageBonusText.Value = Text("damage-bonus", $"{result.Damage:N0}");
        Line(_damageBonusTextGroup, _damageBonusPoint, result.DamageBonusPoints);
        Line(_defeatBonusTextGroup, _defeatBonusText, result.ExtraBonusPoints);
        Line(_skillDeckBonusTextGroup, _skillDeckBonusText, result.GearBonusPoints);
        Line(_videoAdBonusTextGroup, _videoAdBonusText, result.VideoAdPoints);
        // PointsGained doesn't include the ad. RaidVideoAd stores only the difference, so with 100
        // points gained and 150 with the ad, VideoAdPoints is 50 and the total here is +150.
        _totalScoreText.Value = Gain(result.PointsGained + result.VideoAdPoints);
        Show();

        static void Line(Node group, Text text, int points)
        {
            // Has to run after Begin, or Begin would turn the empty rows on again.
            group.Active = points > 0;
            text.Value = Gain(points);
        }
    }

    void Begin(string title, bool isScore)
    {
        Setup(true);
        _titleView.Value = LocalizedText.Get("raid-result-detail-popup-" + title);
        // Both sets of rows are written on each call, so that nothing from the other view stays
        // visible. The unit beside the total belongs to the points only.
        foreach (var line in new[] { _clearScoreTextGroup, _maxDamageBonusTextGroup, _timeBonusTextGroup }) line.Active = isScore;
        foreach (var line in new[] { _eventPointTextGroup, _damageBonusTextGroup, _defeatBonusTextGroup, _skillDeckBonusTextGroup,
            _videoAdBonusTextGroup, _totalScoreUnit }) line.Active = !isScore;
    }
}
