/*
 * Holds the popups around a scratch card: confirming, playing, the result, the history, and ways
 * to more tickets. Each gets its data through its own Setup, which fills the fields and then shows
 * the popup or calls the inherited Setup. They don't use tickets or claim rewards themselves, but
 * expose buttons to which the caller subscribes. The history popup also has its list controller
 * and cell here.
 */
using Ostra.OutGame.Lottery;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Scratch;

public sealed class ScratchLotteryConfirmPopup : ChoicePopup
{
    Text _prevAmountText = null!, _afterAmountText = null!, _description = null!;

    public void Setup(RequiredItemDTO cost)
    {
        _prevAmountText.Value = $"{cost.ItemDto.Amount:N0}";
        // With 12 tickets and a cost of 1 this shows 11. The popup doesn't check that the tickets
        // suffice; the top screen enables its scratch button only if they do.
        _afterAmountText.Value = $"{cost.ItemDto.Amount - cost.RequiredCount:N0}";
        _description.Value = LocalizedText.Get("scratch-lottery-confirm-popup-description");
        _yesButton.Setup(SoundCatalogue.Se.Collect);
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>Shows the scratch card while it is played.</summary>
public sealed class ScratchLotteryPlayPopup : BasePopup
{
    ScratchResultEffectView _scratchResultEffectView = null!;

    /// <summary>
    /// There is no button to confirm or close with. The popup hides when the effect view emits
    /// OnClose.
    /// </summary>
    public override IButtonInput? YesButtonInput => null;
    public override IButtonInput? CloseButtonInput => null;

    public void Setup(ScratchResultDto result, ScratchPrizeDto? prize)
    {
        _scratchResultEffectView.Setup(result, prize);
        // Subscribed before the animation starts, so that its end can't be missed.
        _scratchResultEffectView.OnClose.Subscribe(_ => Hide()).AddTo(this);
        Show();
        Node.Run(_scratchResultEffectView.PlayAsync);
    }
}

/// <summary>
/// Tells what a finished card has brought. A null prize means that nothing was won: the panel for a
/// loss replaces the description, and the prize fields stay unset. The yes button stands for
/// playing again, so it is disabled when no tickets are left.
/// </summary>
public sealed class ScratchLotteryResultPopup : BasePopup
{
    ScratchPrizeThumb _itemThumbnail = null!;
    ScratchGradeView _prizeGrade = null!;
    Text _itemName = null!, _itemDescription = null!, _amount = null!;
    Node _descriptionPanel = null!, _descriptionPanelFailed = null!;
    CommonButton _closeButton = null!, _scratchButton = null!;

    public override IButtonInput YesButtonInput => _scratchButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(ScratchResultDto result, ScratchPrizeDto? prize)
    {
        _descriptionPanel.Active = prize is not null;
        _descriptionPanelFailed.Active = prize is null;
        if (prize is not null)
        {
            _itemThumbnail.Setup(prize);
            _prizeGrade.Setup(prize.PrizeGrade);
            _itemName.Value = prize.Name;
            _itemDescription.Value = prize.Description;
        }
        _amount.Value = $"{result.TicketsLeft:N0}";
        _scratchButton.SetInteractable(result.TicketsLeft > 0);
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>What the player has won so far, the latest first.</summary>
public sealed class ScratchLotteryHistoryPopup : ClosePopup
{
    ScratchHistoryController _controller = null!;
    Node _noneHistoryArea = null!;
    Text _attentionText = null!, _noneHistoryText = null!, _scratchLotteryCountText = null!;

    public void Setup(ScratchHistoryDto history, IReadOnlyDictionary<PrizeGrade, ScratchPrizeDto> prizes, int maxEntries)
    {
        _scratchLotteryCountText.Value = $"{history.TotalCount:N0}";
        _attentionText.Value = LocalizedText.Format("scratch-history-popup-attention-text", maxEntries);
        _noneHistoryText.Value = LocalizedText.Get("scratch-history-popup-none-history-text");
        // Entries whose grade has no prize are dropped, which also keeps the lookup from throwing.
        // The list can therefore be empty, with its notice shown, although the total count is
        // above zero.
        var shown = history.Entries.Where(result => prizes.ContainsKey(result.PrizeGrade))
            .Select(result => new ScratchWin(result, prizes[result.PrizeGrade])).ToList();
        _noneHistoryArea.Active = shown.Count == 0;
        _controller.Open(shown);
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>
/// Joins a result to the prize of its grade, so that a history cell gets the date and the prize
/// from one item.
/// </summary>
public sealed record ScratchWin(ScratchResultDto Result, ScratchPrizeDto Prize);

public sealed class ScratchHistoryController : ScrollableListView.AnimationController<ScratchWin, ScratchHistoryCellView>
{
    protected override float CellViewSize => 124;
}

public sealed class ScratchHistoryCellView : ScrollableListView.AnimationCellView<ScratchWin>
{
    ScratchPrizeThumb _thumbView = null!;
    Text _name = null!, _description = null!, _dateText = null!;

    public override void SetData(ScratchWin? win)
    {
        base.SetData(win);
        // Without data the cell leaves its own fields as they are; only the base class reacts.
        if (win is null) return;
        _thumbView.Setup(win.Prize);
        _name.Value = win.Prize.Name;
        _description.Value = win.Prize.Description;
        _dateText.Value = LocalizedText.Format("scratch-history-cell-view-date-text",
            TimeUtility.FormatDateTime(win.Result.ScratchedAt, withZone: true));
    }
}

/// <summary>Shows where to get more tickets.</summary>
public sealed class ScratchLotteryGetPopup : ClosePopup
{
    Text _scratchCountText = null!;
    CommonButton _missionButton = null!, _shopItemButton = null!, _cmButton = null!, _cmSkipButton = null!;

    public IButtonInput CmButtonInput => _cmButton;
    public IButtonInput CmSkipButtonInput => _cmSkipButton;

    public void Setup(ScratchEventDto scratch)
    {
        _scratchCountText.Value = $"{scratch.Cost.ItemDto.Amount:N0}";
        _missionButton.OnClickOnce.Subscribe(_ => SceneNavigator.ChangeScene(new MissionSceneContext(MissionCategory.Limited, scratch.LimitedMissionId)))
            .AddTo(this);
        _shopItemButton.OnClickOnce.Subscribe(_ => SceneNavigator.ChangeScene(new ShopSceneContext(ShopCategory.Other, scratch.ShopItemId, false)))
            .AddTo(this);
        // An item id of 0 means that there is no shop item to lead to.
        _shopItemButton.Node.Active = scratch.ShopItemId != 0;
        var skipsAd = VipPassStore.Instance.CanSkipAds;
        // At most one of the two buttons is shown. With an advert on offer, a player who can skip
        // ads sees only the skip button, and others only the advert button; without one, both are
        // hidden. A shown button can still be disabled, if CanWatchAdvert is false.
        foreach (var (button, isShown) in ((CommonButton, bool)[])[(_cmButton, !skipsAd), (_cmSkipButton, skipsAd)])
        {
            button.Node.Active = scratch.HasAdvert && isShown;
            button.SetInteractable(scratch.CanWatchAdvert);
        }
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>
/// Differs from the lottery popup it extends only in the key of its text.
/// </summary>
public sealed class ScratchLotteryAcquisitionPopup : LotteryAcquisitionPopup
{
    protected override string Words => "scratch-lottery-acquisition-description";
}
