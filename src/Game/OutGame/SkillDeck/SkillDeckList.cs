namespace Ostra.OutGame.SkillDeck;

/// <summary>A part in the list. It keeps its thumbnail, so that scrolling only changes what it shows.</summary>
public sealed class SkillDeckListRowCellView
    : SelectableScrollGridListView.AnimationRowCellView<SkillDeckPartCellData, SkillDeckListRowCellView>
{
    SelectSkillDeckThumbnailView _thumbnail = null!;

    public override void SetData(SkillDeckPartCellData? data)
    {
        base.SetData(data);
        if (data is not null) _thumbnail.Setup(data);
    }
}

public sealed class SkillDeckListCellView : SelectableScrollGridListView.AnimationCellView<SkillDeckPartCellData, SkillDeckListRowCellView>;

public sealed class SkillDeckListController
    : SelectableScrollGridListView.AnimationController<SkillDeckPartCellData, SkillDeckListCellView, SkillDeckListRowCellView>
{
    float _cellViewSize = 130;

    protected override float CellViewSize => _cellViewSize;
    protected override int NumberOfCellsPerRow => 5;

    public void Setup(IEnumerable<SkillDeckPartCellData> cells, bool animate)
    {
        _useAnimation = animate;
        Setup(cells);
    }

    public void ReloadData(IEnumerable<SkillDeckPartCellData> cells, bool keepsPlace)
    {
        _data = [.. cells];
        _scroller.Reload(keepsPlace && _scroller.ScrollSize > 0 ? _scroller.Position / _scroller.ScrollSize : 0);
    }
}
