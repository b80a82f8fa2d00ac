using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>Raises the levels of keepsakes with ink.</summary>
public sealed class SupportCardLevelUpgradeMainView : LevelUpgradeMainView<SupportCardUpgradeStore>
{
    SupportCardLevelUpgradeStatusView _statusView = null!;

    protected override ItemType Kind => ItemType.SupportCard;
    protected override string UpgradeLabel => "support-card-level-upgrade-main-view-button-upgrade";

    protected override void Bind()
    {
        base.Bind();
        Store.OnShowSupportCardStatus.Subscribe(shown => _statusView.Show(shown.Thumbnail, shown.Status)).AddTo(this);
    }

    protected override void PlayLevelUp() => Node.Run(_statusView.PlayLevelUp);
}
