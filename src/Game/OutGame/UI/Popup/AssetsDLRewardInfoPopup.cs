using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>Tells what the player gets for the download of new assets.</summary>
public sealed class AssetsDLRewardInfoPopup : ChoicePopup
{
    Text _title = null!;

    public void SetUp()
    {
        _title.Value = LocalizedText.Get("assets-dl-reward-info-title");
        _closeButton.Setup(SoundCatalogue.Se.Close);
        Show();
    }
}
