using Shared.UI;

namespace Ostra.OutGame.DataMigration;

public sealed class DataMigrationSuccessPopup : BasePopup
{
    CommonTextButton _yesButton = null!;
    CommonButton _closeButton = null!;

    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup() => base.Setup(useDefaultButtonSE: true);
}
