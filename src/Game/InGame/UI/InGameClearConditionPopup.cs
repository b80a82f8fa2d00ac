/*
 * Lists what each enemy still requires, then closes by itself after a given time or earlier on a
 * tap. The popup fills one area for each enemy, and each area one view for each target. Tap and
 * timer both end in Hide, which has to cope with being called twice.
 */
namespace Ostra.InGame.UI;

/// <summary>Shows each enemy's clear condition for a moment at the start. A tap anywhere closes the popup.</summary>
public sealed class InGameClearConditionPopup : ClosePopup
{
    List<ClearConditionEnemyAreaView> _conditionEnemyAreaViews = [];
    readonly OneShotTimer _timer = new();
    /// <summary>
    /// Set by the first Hide, so that a tap and the timer together close the popup once.
    /// </summary>
    bool _isHidden;

    public void Setup(IReadOnlyList<EnemyModel> enemies, float closeAfter)
    {
        _conditionEnemyAreaViews.Fill(enemies, (view, enemy) => view.Setup(enemy));
        _closeButton.SetSeEnabled(false);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        Show();
        _timer.Start(closeAfter, Hide);
    }

    public override void Hide()
    {
        // Stopped before the check, so a tap also cancels the pending timer.
        _timer.Stop();
        if (_isHidden) return;
        _isHidden = true;
        base.Hide();
    }

    /// <summary>
    /// Keeps the timer from calling Hide on a popup that was destroyed without being hidden.
    /// </summary>
    protected override void OnDestroy() => _timer.Stop();
}

public sealed class ClearConditionEnemyAreaView : Component
{
    Image _charaThumbnail = null!;
    List<ClearConditionTargetView> _targetViews = [];

    public void Setup(EnemyModel enemy)
    {
        if (ResourceLoader.LoadCharacterThumbSprite(enemy.CharacterUniqId, "default") is { } face) _charaThumbnail.Sprite = face;
        _targetViews.Fill(enemy.Targets, (view, target) => view.Setup(target));
    }
}

public sealed class ClearConditionTargetView : Component
{
    Image _pieceThumbnail = null!;
    Text _count = null!, _instructionsText = null!;

    public void Setup(StageTargetModel target)
    {
        _pieceThumbnail.Sprite = ResourceLoader.LoadPieceThumbSprite(new(target.Color, target.Type), target.GimmickType,
            target.PieceStatusType);
        // Read once, so the number doesn't follow later changes.
        _count.Value = target.Remaining.CurrentValue.ToString();
        // Fall pieces have their own instruction; the other types share the default one.
        var kind = target.Type == PieceType.Fall ? "fall" : "default";
        _instructionsText.Value = LocalizedText.Get("clear-condition-target-view-instructions-" + kind);
    }
}
