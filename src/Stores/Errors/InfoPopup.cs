using Shared.UI;

namespace Ostra;

/// <summary>A notice with a picture, for maintenance or a required update.</summary>
public sealed class InfoPopup : CommonPopup
{
    CommonButton _twitterButton = null!;
    Image _image = null!;
    Sprite _maintenanceSprite = null!, _updateSprite = null!;

    /// <summary>The button for the page with the game's news, despite its name.</summary>
    public IButtonInput TwitterButtonInput => _twitterButton;

    // The picture leaves less room than other popups have.
    protected override void OnCreate()
    {
        TakesEnter = true;
        _ = new ContentHeightLimiter(_contentScrollView, _scrollbar, maxHeight: 200);
    }

    public void SetupMaintenance(string content)
    {
        Setup(ErrorPopupTexts.MaintenanceTitle, content, close: ErrorPopupTexts.CloseLabel);
        _image.Sprite = _maintenanceSprite;
    }

    public void SetupUpdate()
    {
        Setup(ErrorPopupTexts.ForceUpdateTitle, ErrorPopupTexts.ForceUpdateDescription, yes: ErrorPopupTexts.ForceUpdateYesLabel);
        _image.Sprite = _updateSprite;
        _twitterButton.Node.Active = false;
    }
}
