namespace Ostra.OutGame.Hideout;

/// <summary>What likes can bring.</summary>
public sealed class SocialGiftDetailPopup : BasePopup
{
    Image _detailView = null!;
    CommonButton _closeButton = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(int imageId)
    {
        _detailView.Sprite = ResourceLoader.LoadHideoutPresentImage(imageId);
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>How likes become gifts.</summary>
public sealed class SocialGiftHelpPopup : BasePopup
{
    Image _helpView = null!;
    CommonButton _closeButton = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(int imageId)
    {
        _helpView.Sprite = ResourceLoader.LoadHelpImage(imageId);
        Setup(useDefaultButtonSE: true);
    }
}
