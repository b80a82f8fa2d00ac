/*
 * Adds the courier's status and the awakening button to the shared level-up flow of
 * LevelUpgradeMainView, with CharacterStore as its store.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>Raises the levels of couriers with noodles.</summary>
public sealed class CharacterLevelUpgradeMainView : LevelUpgradeMainView<CharacterStore>
{
    CommonButton _awakeningConditionButton = null!;
    CharacterLevelUpgradeStatusView _statusView = null!;

    protected override ItemType Kind => ItemType.Character;
    protected override string UpgradeLabel => "character-level-upgrade-main-view-button-upgrade";

    protected override void Bind()
    {
        base.Bind();
        BindAwakening(_awakeningConditionButton);
        Store.OnShowCharacterStatus.Subscribe(shown =>
        {
            // Decided anew with each status, so the button disappears once the courier cannot
            // awaken further.
            _awakeningConditionButton.Node.Active = shown.Status.CanAwakenFurther;
            _statusView.Show(shown.UniqId, shown.Status);
        }).AddTo(this);
    }

    /// <summary>
    /// The base class calls this when a confirmed upgrade raised the level.
    /// </summary>
    protected override void PlayLevelUp() => Node.Run(_statusView.PlayLevelUp);
}
