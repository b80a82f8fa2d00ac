namespace Ostra.OutGame.Character;

public sealed class SupportCardLevelUpgradeStatusView : SupportCardUpgradeStatusView
{
    public Task PlayLevelUp()
    {
        _supportCardStatusView.LevelView.PlayLevelGaugeLevelUp();
        return _upgradeThumbSupportCardView.PlayLevelUp();
    }
}
