using Ostra.Data;
using Shared.Audio;
using Shared.UI;

namespace Ostra.OutGame.UI.Popup;

/// <summary>Tells what the player gets for the download of new assets.</summary>
public sealed class AssetsDLRewardInfoPopup : BasePopup
{
    Text _title = null!;
    CommonButton _yesButton = null!, _closeButton = null!;

    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void SetUp()
    {
        _title.Value = LocalizedText.Get("assets-dl-reward-info-title");
        _closeButton.Setup(SoundCatalogue.Se.Close);
        Show();
    }
}
