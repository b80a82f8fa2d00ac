namespace Ostra.OutGame.Event;

/// <summary>Lists the rewards for the ranks of an event.</summary>
public class EventRewardListPopup : ClosePopup
{
    EventRewardListController _controller = null!;

    public void Setup(EventKind kind, IReadOnlyList<RankRewardRowDto> rows)
    {
        _controller.Kind = kind;
        _controller.Open(rows);
        Setup(useDefaultButtonSE: true);
    }
}

public sealed class MarathonEventRewardListPopup : EventRewardListPopup;

public sealed class EventRewardListController : ScrollableListView.AnimationController<RankRewardRowDto, EventRewardListCellView>
{
    float _emblemCellViewSize = 212;
    Sprite[] _eventEmblems = [];

    public EventKind Kind { private get; set; }

    protected override float CellViewSize => 124;
    protected override float GetCellViewSize(int dataIndex) =>
        EmblemOf(_data[dataIndex]) is not null ? _emblemCellViewSize : CellViewSize;

    protected override Cell GetCellView(int dataIndex, int cellIndex)
    {
        var cell = (EventRewardListCellView)base.GetCellView(dataIndex, cellIndex);
        cell.Paint(dataIndex, _eventEmblems[(int)Kind - 1]);
        return cell;
    }

    public static ThumbnailDto? EmblemOf(RankRewardRowDto row) =>
        row.Rewards.FirstOrDefault(reward => reward.Thumbnail.ItemType == ItemType.Emblem).Thumbnail;
}

/// <summary>The rewards for a range of ranks: the items in a row, with the emblem's plate above them and its large picture beside them.</summary>
public sealed class EventRewardListCellView : ScrollableListView.AnimationCellView<RankRewardRowDto>
{
    const float PaleEmblemAlpha = .2f;

    Text _title = null!;
    Node _emblemObj = null!;
    Image _emblem = null!;
    Image _bg = null!, _burst = null!, _emblemPicture = null!;
    Color[] _bgColors = [];
    List<RewardItemThumbView> _thumbViews = [];
    Sprite? _rewardedEmblem;

    /// <summary>Colours the row: gold, silver and bronze for the first three, paper for all others.</summary>
    /// <param name="eventEmblem">The picture for rows that give no emblem. It is faded, except in the first row.</param>
    public void Paint(int place, Sprite eventEmblem)
    {
        _bg.Color = _bgColors[Math.Min(place, _bgColors.Length - 1)];
        _burst.Node.Active = place == 0;
        _emblemPicture.Sprite = _rewardedEmblem ?? eventEmblem;
        var isPale = _rewardedEmblem is null && place != 0;
        _emblemPicture.Color = Color.White.WithAlpha(isPale ? PaleEmblemAlpha : 1);
    }

    public override void SetData(RankRewardRowDto? row)
    {
        base.SetData(row);
        if (row is null) return;
        _title.Value = row.Title;
        var emblem = EventRewardListController.EmblemOf(row);
        _emblemObj.Active = emblem is not null;
        _rewardedEmblem = emblem is null ? null : ResourceLoader.LoadEmblemSprite(emblem.ItemId, "_picture");
        if (emblem is not null) PaintedName.ShowEmblem(_emblem, emblem.ItemId);
        var rewards = row.Rewards.Where(reward => reward.Thumbnail.ItemType != ItemType.Emblem).ToList();
        _thumbViews.Fill(rewards, (view, item) => view.Setup(item.Thumbnail, item.Amount));
    }
}
