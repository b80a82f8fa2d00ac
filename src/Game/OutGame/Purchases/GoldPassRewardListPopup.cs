namespace Ostra.OutGame.UI.Popup;

/// <summary>The rewards that come with each purchase of a pass, without the passes themselves.</summary>
public sealed class GoldPassRewardListPopup : ClosePopup
{
    GoldPassRewardListController _controller = null!;

    public void Setup(IReadOnlyList<VipPassRewardRowDto> rows)
    {
        _controller.Setup(rows, isNew: true);
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>The list of the rewards that come with each purchase of a pass. It is created again after each purchase.</summary>
public sealed class GoldPassRewardListController : Component
{
    Node _content = null!;
    Template _cell = null!;

    public void Setup(IReadOnlyList<VipPassRewardRowDto> rows, bool isNew = false)
    {
        foreach (var old in _content.Children.ToArray()) old.Destroy();
        foreach (var row in rows) _cell.Create<GoldPassRewardListCellView>(_content).SetData(row);
        if (isNew) _content.ShowInTurn(stepSeconds: .1f);
    }
}

/// <summary>A heading, what a purchase brings, or the line below which the rewards repeat.</summary>
public sealed class GoldPassRewardListCellView : Component
{
    Text _text = null!;
    Node _rewards = null!;
    Template _thumb = null!;

    public void SetData(VipPassRewardRowDto row)
    {
        _text.Value = row.RowKind switch
        {
            VipPassRowKind.Reward => LocalizedText.Format("gold-pass-reward-purchase-count", row.PurchaseCount),
            VipPassRowKind.Repeater => LocalizedText.Get("gold-pass-reward-repeat"),
            _ => $"{row.PassNames}\n{LocalizedText.Format("gold-pass-reward-list-cell-view-purchase-count", row.GroupPurchaseCount)}\n{row.Description}",
        };
        _rewards.Active = row.Rewards.Count > 0;
        foreach (var (thumbnail, amount) in row.Rewards) _thumb.Create<Ostra.UI.RewardItemThumbView>(_rewards).Setup(thumbnail, amount);
    }
}
