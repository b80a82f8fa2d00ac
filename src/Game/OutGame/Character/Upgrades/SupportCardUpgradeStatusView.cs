/*
 * Makes the view visible, then fills the numbers from the status and the picture from the
 * thumbnail's ItemId; subclasses can extend Show.
 */
namespace Ostra.OutGame.Character;

/// <summary>The keepsake that is being raised, with its numbers.</summary>
public abstract class SupportCardUpgradeStatusView : Component
{
    protected SupportCardStatusView _supportCardStatusView = null!;
    protected UpgradeThumbSupportCardView _upgradeThumbSupportCardView = null!;

    public virtual void Show(ThumbnailDto thumbnail, SupportCardStatusDto status)
    {
        Node.Active = true;
        _supportCardStatusView.Setup(status);
        _upgradeThumbSupportCardView.Setup(thumbnail.ItemId);
    }
}
