using SharedOutGame.Lottery;

namespace Ostra.OutGame.Lottery;

/// <summary>A ticket: a courier and four digits.</summary>
public class LotteryView : Component
{
    protected Image _setView = null!;
    protected Text _numberView = null!;

    public void Show(LotteryInfo ticket)
    {
        _setView.Sprite = LotteryViewResources.SetImage(ticket.LotteryEvent, ticket.LotterySet);
        _numberView.Value = $"{ticket.LotteryNumber:D4}";
    }
}

/// <summary>The winning ticket of a prize. It only shows the parts that count for this prize.</summary>
public sealed class WinningLotteryConditionsView : LotteryView
{
    Node _setAnyView = null!, _questionView = null!;
    [States("Show")]
    ClipPlayer _viewAnimation = null!;

    public void Show(LotteryGradeInfo grade, (int Set, int Number) drawn, bool isSecret)
    {
        var condition = grade.WinningCondition;
        var countsSet = condition.CountsSet();
        _setAnyView.Active = !countsSet;
        _questionView.Active = countsSet && isSecret;
        _setView.Node.Active = countsSet && !isSecret;
        if (_setView.Node.Active) _setView.Sprite = LotteryViewResources.SetImage(grade.LotteryEvent, drawn.Set);
        _numberView.Value = condition.Write(drawn.Number, isSecret);
    }

    /// <summary>Plays the animation of a ticket that has just been drawn.</summary>
    public Task ComeIn(CancellationToken token) => _viewAnimation.PlayAsTask("Show", token);
}

/// <summary>Any number of tickets, three in a row.</summary>
public sealed class LotteryTicketListController : ScrollableListView.AnimationController<LotteryInfo[], LotteryTicketRowView>
{
    const int TicketsPerRow = 3;

    float _rowHeight = 84;

    protected override float CellViewSize => _rowHeight;

    public void SetUp(IEnumerable<LotteryInfo> tickets) => Open(tickets.Chunk(TicketsPerRow));
}

public sealed class LotteryTicketRowView : ScrollableListView.AnimationCellView<LotteryInfo[]>
{
    List<LotteryView> _tickets = [];

    public override void SetData(LotteryInfo[]? tickets)
    {
        base.SetData(tickets);
        foreach (var (i, view) in _tickets.Index())
        {
            view.Node.Active = i < tickets?.Length;
            if (view.Node.Active) view.Show(tickets![i]);
        }
    }
}

/// <summary>Shows rewards side by side, as many as fit.</summary>
public sealed class LotteryRewardsView : Component
{
    List<RewardItemThumbView> _thumbViews = [];

    public void Show(IReadOnlyList<(ThumbnailDto Item, int Amount)> items)
    {
        _thumbViews.Fill(items, (thumb, item) => thumb.Setup(item.Item, item.Amount));
    }
}
