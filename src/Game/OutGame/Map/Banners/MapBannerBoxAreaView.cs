using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>The news banners, which change automatically.</summary>
public sealed class MapBannerBoxAreaView : SimpleViewBase
{
    MapBannerSlideBoxController _bannerBoxController = null!;
    readonly MapBannerSlideBoxModel _model = new();

    /// <summary>The first value is skipped, as the scene fills the store only after this.</summary>
    public override void Setup()
    {
        BannerStore.Instance.AllBannerEntities.Skip(1).Take(1).Subscribe(banners =>
        {
            Node.Active = banners.Count > 0;
            if (!Node.Active) return;
            _bannerBoxController.Init(_model);
            _model.SetBanners(banners);
        }).AddTo(this);
        AnnounceStore.Instance.AnnounceShown.Subscribe(AnnounceDetailPopup.Open).AddTo(this);
    }
}
