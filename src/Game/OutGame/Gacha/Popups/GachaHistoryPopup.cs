using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

/// <summary>The results of the player's latest draws, newest first.</summary>
public sealed class GachaHistoryPopup : ClosePopup
{
    Node _listArea = null!, _loadingUI = null!;
    GachaHistoryController _controller = null!;
    Text _attentionText = null!, _noHistoryText = null!;

    public void Setup(IReadOnlyList<GachaHistoryDto> draws, int maxCount)
    {
        _loadingUI.Active = true;
        _listArea.Active = _attentionText.Node.Active = _noHistoryText.Node.Active = false;
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        OnShowAnimeEnd.Take(1).Subscribe(_ =>
        {
            _listArea.Active = _attentionText.Node.Active = draws.Count > 0;
            _noHistoryText.Node.Active = draws.Count == 0;
            _noHistoryText.Value = LocalizedText.Get("gacha-history-popup-none-history-text");
            _attentionText.Value = LocalizedText.Format("gacha-history-popup-attention-text", maxCount);
            _controller.Open(draws);
            _loadingUI.Active = false;
        }).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }
}

public sealed class GachaHistoryController : ScrollableListView.AnimationController<GachaHistoryDto, GachaHistoryCellView>
{
    protected override float CellViewSize => 112;
}

public sealed class GachaHistoryCellView : ScrollableListView.AnimationCellView<GachaHistoryDto>
{
    InventoryThumbView _thumbView = null!;
    Text _nameText = null!, _descriptionText = null!, _dateText = null!;

    public override void SetData(GachaHistoryDto? draw)
    {
        base.SetData(draw);
        if (draw is null) return;
        _thumbView.Setup(draw.Thumbnail);
        _nameText.Value = draw.ItemName;
        _descriptionText.Value = draw.GachaTitle;
        _dateText.Value = LocalizedText.Format("gacha-history-cell-view-date-text", draw.DateText);
    }
}
