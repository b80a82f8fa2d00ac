namespace Ostra.OutGame.Mission.View;

public sealed class MissionItemListController : SelectableScrollListView.AnimationController<MissionItemDto, MissionItemListCellView>
{
    float _cellSize = 108;

    protected override float CellViewSize => _cellSize;

    /// <summary>Emits each mission that comes into view.</summary>
    public Observable<MissionItemDto> OnShown => _scroller.Shown.Select(cell => ((MissionItemListCellView)cell).Mission!);
    public IEnumerable<MissionItemListCellView> VisibleCells => _scroller.VisibleCells.Cast<MissionItemListCellView>();
}
