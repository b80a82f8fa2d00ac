/*
 * Starts the gauge's animation without waiting, and returns the thumbnail's as the task.
 */
namespace Ostra.OutGame.Character;

public sealed class CharacterLevelUpgradeStatusView : CharacterUpgradeStatusView
{
    public Task PlayLevelUp()
    {
        _characterStatusView.LevelView.PlayLevelGaugeLevelUp();
        return _upgradeThumbCharaView.PlayLevelUp();
    }
}
