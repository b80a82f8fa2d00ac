namespace Ostra.OutGame.Gacha;

/// <param name="Index">The index in the list of gachas.</param>
/// <param name="EndDate">"0" or empty if the gacha doesn't end.</param>
public sealed record GachaBannerItem(int Index, int GachaId, string ImagePath, string EndDate) : ISlideBoxContent
{
    int ISlideBoxContent.Id => GachaId;
}

public sealed class GachaBannerBox : SlideBoxModel<GachaBannerItem>
{
    List<GachaBannerItem> _items = [];

    protected override List<GachaBannerItem> CreateItems() => _items;

    public void SetGachas(IEnumerable<GachaBaseEntity> gachas)
    {
        _items = [.. gachas.Select((gacha, index) => new GachaBannerItem(index, gacha.GachaId, gacha.BannerImg, gacha.EndDate))];
        ShowItems();
    }

    /// <summary>Moves to a gacha. Nothing happens if it isn't in the list.</summary>
    public void Focus(int gachaId) => MoveTo(DisplayItems.FindIndex(item => item.GachaId == gachaId), immediate: true);
}

public sealed class BannerSlideBoxController : SlideBoxController<GachaBannerBox, GachaBannerItem, BannerContentView>;

/// <summary>A gacha's banner, with its closing date.</summary>
public sealed class BannerContentView : ContentView<GachaBannerItem>
{
    Image _bannerImage = null!;
    Node _endDateObject = null!;
    Text _endDateText = null!;

    public override void SetData(GachaBannerItem item, Action? onTap)
    {
        base.SetData(item, onTap);
        _bannerImage.Sprite = ResourceLoader.LoadSpriteByPath(item.ImagePath);
        _endDateObject.Active = item.EndDate is not ("" or "0");
        if (_endDateObject.Active)
            _endDateText.Value = LocalizedText.Format("banner-content-view-end-date", TimeUtility.FormatMonthDayTime(item.EndDate));
    }
}
