using Ostra.Stores;
using SharedOutGame.Lottery;

namespace Ostra.OutGame.Lottery;

/// <summary>The player's tickets.</summary>
public sealed class LotteryInventoryListPopup : ClosePopup
{
    Text _lotteryCountText = null!;
    Node _emptyObject = null!;
    LotteryTicketListController _controller = null!;

    public void Setup(IReadOnlyList<LotteryInventoryRow> tickets, PossessionListInfo held)
    {
        _lotteryCountText.Value = $"{held.PossessionLotteries.Count}/{held.PublishLimit.LimitValue}";
        _emptyObject.Active = tickets.Count == 0;
        _controller.SetUp(tickets.Select(row => row.Ticket));
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>Lists all prizes and the tickets that win them. The numbers are hidden until the draw.</summary>
public sealed class LotteryPrizeListPopup : ClosePopup
{
    LotteryPrizeListController _controller = null!;

    public void Setup(IReadOnlyList<LotteryPrizeRow> prizes)
    {
        _controller.Open(prizes);
        Setup(useDefaultButtonSE: true);
    }
}

public sealed class LotteryPrizeListController : ScrollableListView.AnimationController<LotteryPrizeRow, LotteryPrizeListCellView>
{
    protected override float CellViewSize => 196;
}

public sealed class LotteryPrizeListCellView : ScrollableListView.AnimationCellView<LotteryPrizeRow>
{
    Text _title = null!, _winningText = null!;
    LotteryRewardsView _rewards = null!;
    WinningLotteryConditionsView _winningLotteryConditionsView = null!;

    public override void SetData(LotteryPrizeRow? row)
    {
        base.SetData(row);
        if (row is null) return;
        var grade = row.Prize.LotteryGrade;
        _title.Value = grade.GradeName;
        _winningText.Value = grade.WinningCondition.DisplayExplain;
        _winningLotteryConditionsView.Show(grade, grade.WinningCondition.WinningNumberSet?.Numbers.FirstOrDefault() ?? default,
            !LotteryStore.Instance.IsPresentationLotteryTerm);
        _rewards.Show(row.Items);
    }
}

/// <summary>What the player has won altogether.</summary>
public sealed class LotteryResultListPopup : ClosePopup
{
    LotteryResultListController _controller = null!;
    Node _failedObject = null!;
    Text _checkThePresentsText = null!;

    public void Setup(EventWinningResult result)
    {
        var rows = LotteryResultRow.Of(result);
        _controller.Open(rows);
        _failedObject.Active = rows.Count == 0;
        _checkThePresentsText.Node.Active = rows.Count > 0;
        _checkThePresentsText.Value = CommonTexts.GetText("lottery_check_present");
        Setup(useDefaultButtonSE: true);
    }
}

public sealed class LotteryResultListController : ScrollableListView.AnimationController<LotteryResultRow, LotteryResultListCellView>
{
    protected override float CellViewSize => 156;
}

public sealed class LotteryResultListCellView : ScrollableListView.AnimationCellView<LotteryResultRow>
{
    Text _title = null!;
    LotteryRewardsView _rewards = null!;

    public override void SetData(LotteryResultRow? row)
    {
        base.SetData(row);
        if (row is null) return;
        _title.Value = CommonTexts.Format("lottery_result_cell_title", row.Grade.GradeName, row.WinningCount);
        _rewards.Show(row.Items);
    }
}
