namespace Ostra.OutGame.Event;

/// <summary>What the places of a ranking give.</summary>
public class EventRewardListPopup : ClosePopup
{
    EventRewardListController _controller = null!;

    public void Setup(IReadOnlyList<RankRewardRowDto> rows)
    {
        _controller.Open(rows);
        Setup(useDefaultButtonSE: true);
    }
}

public sealed class MarathonEventRewardListPopup : EventRewardListPopup;

public sealed class EventRewardListController : ScrollableListView.AnimationController<RankRewardRowDto, EventRewardListCellView>
{
    float _emblemCellViewSize = 212;

    protected override float CellViewSize => 124;
    protected override float GetCellViewSize(int dataIndex) =>
        _data[dataIndex].Rewards.Any(reward => reward.Thumbnail.ItemType == ItemType.Emblem) ? _emblemCellViewSize : CellViewSize;

    protected override Cell GetCellView(int dataIndex, int cellIndex)
    {
        var cell = (EventRewardListCellView)base.GetCellView(dataIndex, cellIndex);
        cell.Paint(dataIndex);
        return cell;
    }
}

/// <summary>One bracket of ranks: its things in a row, and an emblem large above them.</summary>
public sealed class EventRewardListCellView : ScrollableListView.AnimationCellView<RankRewardRowDto>
{
    Text _title = null!;
    Node _emblemObj = null!;
    Image _emblem = null!;
    Image _bg = null!;
    Color[] _bgColors = [];
    List<RewardItemThumbView> _thumbViews = [];

    /// <summary>Gold, silver and bronze, and paper for all others.</summary>
    public void Paint(int place) => _bg.Color = _bgColors[Math.Min(place, _bgColors.Length - 1)];

    public override void SetData(RankRewardRowDto? row)
    {
        base.SetData(row);
        if (row is null) return;
        _title.Value = row.Title;
        var emblem = row.Rewards.FirstOrDefault(reward => reward.Thumbnail.ItemType == ItemType.Emblem).Thumbnail;
        _emblemObj.Active = emblem is not null;
        if (emblem is not null) PaintedName.ShowEmblem(_emblem, emblem.ItemId);
        var things = row.Rewards.Where(reward => reward.Thumbnail.ItemType != ItemType.Emblem).ToList();
        _thumbViews.Fill(things, (view, item) => view.Setup(item.Thumbnail, item.Amount));
    }
}
