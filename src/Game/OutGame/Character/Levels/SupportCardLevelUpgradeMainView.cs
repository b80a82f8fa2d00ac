using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>Keepsakes are told more of with ink, and more levels come by that.</summary>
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
