/*
 * Shows news banners as self-advancing pages and takes the player to a tapped banner's
 * destination. SetBanners converts and sorts the stored rows, the controller passes taps to
 * Follow, and each page view keeps its remaining time current.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Map;

public sealed record MapBannerPage(MapBannerDto Banner) : ISlideBoxContent
{
    int ISlideBoxContent.Id => Banner.BannerId;
}

public sealed class MapBannerSlideBoxModel : SlideBoxModel<MapBannerPage>
{
    List<MapBannerPage> _pages = [];

    protected override bool IsAutoSlide => true;
    protected override List<MapBannerPage> CreateItems() => _pages;

    public void SetBanners(IEnumerable<BannerEntity> banners)
    {
        // The sort is stable, so banners with equal DisplayOrder keep the order in which they
        // came.
        _pages = [.. banners.Select(row => new MapBannerDto(row)).OrderBy(banner => banner.DisplayOrder)
            .Select(banner => new MapBannerPage(banner))];
        ShowItems();
    }
}

public sealed class MapBannerSlideBoxController : SlideBoxController<MapBannerSlideBoxModel, MapBannerPage, MapBannerContentView>
{
    protected override void BindModel()
    {
        base.BindModel();
        _model.OnTap.Subscribe(page => Follow(page.Banner)).AddTo(this);
    }

    static void Follow(MapBannerDto banner)
    {
        var number = NumberText.OrZero(banner.DestinationParam);
        // A destination without a case here does nothing when tapped.
        switch (banner.Destination)
        {
            case BannerDestination.GachaTopScene:
                // A parameter of 0 opens the gacha scene with 1 instead; other numbers are passed
                // on unchanged.
                SceneNavigator.ChangeScene(new GachaTopSceneContext(number == 0 ? 1 : number));
                break;
            case BannerDestination.ShopScene:
                SceneNavigator.ChangeScene(new ShopSceneContext(ShopCategory.Pack, number, false));
                break;
            case BannerDestination.Url:
                App.Open(banner.DestinationLink);
                break;
            case BannerDestination.AnnounceDetail:
                EventBus.Instance.Publish(new ShowAnnounceAction(number));
                break;
        }
    }
}

/// <summary>One banner, and how long it goes on.</summary>
public sealed class MapBannerContentView : ContentView<MapBannerPage>
{
    Image _banner = null!;
    Node _timeGroup = null!;
    Text _endDateNum = null!, _endDateUnit = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        // The refresh can run before SetData has supplied a page, which ShowTime handles by hiding
        // the time.
        this.RefreshRegularly(ShowTime);
    }

    public override void SetData(MapBannerPage page, Action? onTap)
    {
        base.SetData(page, () =>
        {
            onTap?.Invoke();
            AudioMixerOperator.PlaySe(SoundCatalogue.Se.Collect);
        });
        _banner.Sprite = ResourceLoader.LoadSpriteByPath(page.Banner.ImageName);
        ShowTime();
    }

    void ShowTime()
    {
        // An end date that is null, empty or "0" hides the time, and so does a missing page. The
        // check also guards the access to _data below.
        _timeGroup.Active = _data?.Banner.EndDate is not (null or "" or "0");
        if (_timeGroup.Active)
            (_endDateNum.Value, _endDateUnit.Value) = TimeUtility.RemainingTimePartsOrEnd(TimeUtility.SecondsUntil(_data!.Banner.EndDate));
    }
}
