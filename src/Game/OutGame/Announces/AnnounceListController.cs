using Ostra.Stores;

namespace Ostra.OutGame.UI.Popup;

public sealed class AnnounceListController : SelectableScrollListView.AnimationController<AnnounceDTO, AnnounceListCellView>
{
    /// <summary>Two lines of a title fit into a row.</summary>
    const float TitleRoom = 54;

    float _cellSize = 112, _bannerCellSize = 262;

    /// <summary>Never seen: it has the look of the rows' titles, to tell how high one gets.</summary>
    Text _measure = null!;

    /// <summary>Whoever comes back from a piece of news finds the list as they left it.</summary>
    public void SetUp(IReadOnlyList<AnnounceDTO> announces)
    {
        var (isNew, position) = (_data.Count == 0, _data.Count == 0 ? 0 : _scroller.Position);
        Open(announces, isNew);
        _scroller.Position = Math.Min(position, _scroller.ScrollSize);
    }

    public void ForgetPosition() => _data = [];

    protected override float GetCellViewSize(int dataIndex)
    {
        _measure.Value = _data[dataIndex].Title;
        var more = Math.Max(0, _measure.PreferredHeight(_measure.Box.Size.X) - TitleRoom);
        return more + (AnnounceListCellView.HasBanner(_data[dataIndex]) ? _bannerCellSize : _cellSize);
    }
}

public sealed class AnnounceListCellView : SelectableScrollListView.AnimationCellView<AnnounceDTO, AnnounceListCellView>
{
    Text _categoryText = null!, _title = null!, _date = null!;
    Image _categoryBg = null!, _banner = null!;
    Node _newIcon = null!, _bannerArea = null!;

    public static bool HasBanner(AnnounceDTO announce) => announce.TitleImagePath is not ("" or AppConstants.UnsetText);

    public override void SetData(AnnounceDTO? announce)
    {
        base.SetData(announce);
        if (announce is null) return;
        _newIcon.Active = announce.IsNew;
        (_categoryText.Value, _categoryBg.Color) = (announce.CategoryText, announce.CategoryColor);
        _title.Value = announce.Title;
        _date.Value = TimeUtility.FormatDateTime(announce.StartDate, withZone: true);
        _bannerArea.Active = HasBanner(announce);
        if (_bannerArea.Active) _banner.Sprite = ResourceLoader.LoadSpriteByPath(announce.TitleImagePath);
    }
}
