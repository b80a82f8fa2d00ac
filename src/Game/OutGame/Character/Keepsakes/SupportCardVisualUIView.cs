/*
 * Toggles the back button with the arrow, and leaves the full picture through
 * SupportCardDetailUIControlView.
 */
using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>The buttons over a keepsake's full picture. The arrow button hides the back button.</summary>
public sealed class SupportCardVisualUIView : SimpleViewBase
{
    CommonButton _arrowButton = null!, _backButton = null!;
    Node _hideImage = null!, _showImage = null!;
    SupportCardDetailUIControlView _uiControlView = null!;

    public override void Setup()
    {
        // The back button's own active state is the memory of the toggle, and ShowButtons keeps
        // both arrow images in step with it.
        _arrowButton.OnClick.Subscribe(_ => ShowButtons(!_backButton.Node.Active)).AddTo(this);
        _backButton.WhenTapped(() => _uiControlView.ShowCardDetailUI(), SoundCatalogue.Se.Close);
        ShowButtons(true);
    }

    void ShowButtons(bool isShown)
    {
        _backButton.Node.Active = isShown;
        _hideImage.Active = isShown;
        _showImage.Active = !isShown;
    }
}
