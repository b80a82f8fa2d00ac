using Kestrune;

namespace Ostra.OutGame.Hideout;

/// <summary>Shows an image of the gifts that players can earn with likes.</summary>
public sealed class SocialGiftDetailPopup : ClosePopup
{
    Image _detailView = null!;

    public void Setup(int imageId)
    {
        _detailView.Sprite = ResourceLoader.LoadHideoutPresentImage(imageId);
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>Explains how likes earn gifts.</summary>
public sealed class SocialGiftHelpPopup : ClosePopup
{
    Image _helpView = null!;
    Text _rules = null!;

    public void Setup(int imageId, ReceivedLikeStatus? likes)
    {
        _rules.Node.Active = likes is not null;
        _rules.Value = LocalizedText.Format("social-gift-help-popup-rules", likes?.LikeCountOfTodayNeededForGift, likes?.ReceiveLimitToday);
        _helpView.Sprite = ResourceLoader.LoadHelpImage(imageId);
        Setup(useDefaultButtonSE: true);
    }
}
