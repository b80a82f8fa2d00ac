using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

/// <param name="Folder">Where the gacha's pictures lie.</param>
/// <param name="ArtKey">The prefix of the pictures' names.</param>
/// <param name="PickupKey">"0" for none.</param>
public sealed record GachaBannerViewData(GachaType GachaType, string Folder, string FooterPath, string ArtKey, string PickupKey,
    bool HasPaidCoinCost, string Name)
{
    public static GachaBannerViewData Of(GachaDetailViewDto shown)
    {
        var gacha = shown.Gacha;
        return new(GameEnumHelpers.ParseGachaKind(gacha.GachaType), gacha.BannerImg[..Math.Max(0, gacha.BannerImg.LastIndexOf('/'))],
            gacha.FooterImg, gacha.GachaCode, gacha.Pickup, shown.HasPaidCoinCost, gacha.Name);
    }
}

/// <summary>The layout that most gachas share: a background image, a courier, and the gacha's name above them.</summary>
public sealed class GachaTopView : Component
{
    Image? _bgImage, _charaImage;
    Image _pickupTextImage = null!;
    Image[] _footerImages = [], _logoImages = [];
    Node _paidIcon = null!;

    public void SetData(GachaBannerViewData data)
    {
        if (_bgImage is not null) _bgImage.Sprite = ResourceLoader.LoadGachaBannerBackground(data.Folder, data.ArtKey);
        if (_charaImage is not null) _charaImage.Sprite = ResourceLoader.LoadGachaBannerCharacter(data.Folder, data.ArtKey);
        _pickupTextImage.Node.Active = data.PickupKey != AppConstants.UnsetText;
        if (_pickupTextImage.Node.Active) _pickupTextImage.Sprite = ResourceLoader.LoadGachaPickupText(data.PickupKey);
        // The footer is the background of the pickup text, so it is hidden without that text.
        foreach (var image in _footerImages)
        {
            image.Sprite = ResourceLoader.LoadSpriteByPath(data.FooterPath);
            image.Node.Active = _pickupTextImage.Node.Active;
        }
        foreach (var image in _logoImages)
            PaintedName.Show(image,
                ResourceLoader.LoadGachaBannerLogo(data.Folder, data.ArtKey,
                    paid: data is { GachaType: GachaType.StepUp, HasPaidCoinCost: true }), data.Name);
        _paidIcon.Active = data.GachaType == GachaType.LimitedOnly;
    }
}
