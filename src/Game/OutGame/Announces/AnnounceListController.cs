using Ostra.Stores;

namespace Ostra.OutGame.UI.Popup;

public sealed class AnnounceListController : SelectableScrollListView.AnimationController<AnnounceDTO, AnnounceListCellView>
{
    /// <summary>The height that a row has for its title: two lines.</summary>
    const float TitleHeight = 54;

    float _cellSize = 112, _bannerCellSize = 262;

    /// <summary>An invisible text in the style of the rows' titles, to measure their height.</summary>
    Text _measure = null!;

    /// <summary>Shows the list, and keeps its position when the player comes back from a news item.</summary>
    public void SetUp(IReadOnlyList<AnnounceDTO> announces)
    {
        var isNew = _data.Count == 0;
        var position = isNew ? 0 : _scroller.Position;
        Open(announces, isNew);
        _scroller.Position = Math.Min(position, _scroller.ScrollSize);
    }

    public void ForgetPosition() => _data = [];

    protected override float GetCellViewSize(int dataIndex)
    {
        _measure.Value = _data[dataIndex].Title;
        var more = Math.Max(0, _measure.PreferredHeight(_measure.Box.Size.X) - TitleHeight);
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
        _categoryText.Value = announce.CategoryText;
        _categoryBg.Color = announce.CategoryColor;
        _title.Value = announce.Title;
        _date.Value = TimeUtility.FormatDateTime(announce.StartDate, withZone: true);
        _bannerArea.Active = HasBanner(announce);
        if (_bannerArea.Active) _banner.Sprite = ResourceLoader.LoadSpriteByPath(announce.TitleImagePath);
    }
}
