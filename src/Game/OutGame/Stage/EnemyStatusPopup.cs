/*
 * Hands each enemy to an EnemyStatusView, prepares the close button and then shows itself, so a
 * caller needs nothing but Setup. The popup asks no question, which is why YesButtonInput is null.
 */
namespace Ostra.OutGame.Stage;

/// <summary>Shows the pieces and skills of one or several enemies.</summary>
public sealed class EnemyStatusPopup : BasePopup
{
    CommonTextButton _closeButton = null!;
    EnemyStatusView[] _enemyStatusViews = [];

    public override IButtonInput? YesButtonInput => null;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(params IReadOnlyList<StageEnemyDto> enemies)
    {
        _enemyStatusViews.Fill(enemies, (view, enemy) => view.Setup(enemy));
        _closeButton.Setup(PopupTexts.Close, "");
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        Show();
    }
}
