using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.UI;

public enum OfficialSiteBannerKind { None = 0, NormalBanner = 1, TransparentBanner = 2, TextBanner = 3, DiaSaleBanner = 4 }

/// <summary>The banner that leads to the game's shop on the web, from the day on which that opens.</summary>
public sealed class OfficialSiteBannerView : Component
{
    CommonButton _btn = null!;
    Image _banner = null!;

    public void Setup(OfficialSiteBannerKind kind)
    {
        if (Open() is { } site) _banner.Sprite = kind switch
        {
            OfficialSiteBannerKind.NormalBanner => site.BannerSprite,
            OfficialSiteBannerKind.TransparentBanner => site.BannerTransparentSprite,
            OfficialSiteBannerKind.TextBanner => site.BannerTextSprite,
            _ => null,
        };
    }

    /// <summary>Shows the banner in the offer of a product, with the product's image for it or a general one.</summary>
    public void Setup(ShopAppealModel product)
    {
        if (Open() is null) return;
        var general = product.IsSale ? "bnr_ui_appeal_sale" : "bnr_ui_appeal_store";
        _banner.Sprite = ResourceLoader.LoadAppPaySprite(product.StoreBannerName != AppConstants.UnsetText ? product.StoreBannerName : general);
    }

    OapBannerDto? Open()
    {
        var site = OfficialSiteBannerStore.Instance.CurrentBanner;
        Node.Active = site is not null && TimeUtility.NowSeconds >= CommonConstants.GetLong("official_site_banner_enable_start_date");
        if (!Node.Active) return null;
        _btn.WhenTapped(() => App.Open(site!.Url), SoundCatalogue.Se.Collect);
        return site;
    }
}
