/*
 * Drives the scratch card screen by publishing actions on the event bus and reacting to what
 * ScratchStore emits. Setup makes all subscriptions, and Refresh draws each new state of the
 * event. A play runs from AskToScratch to ScratchAsync; its result returns through the store to
 * PlayResultAsync, which shows the card and the result and then either plays again or reloads the
 * screen. _isBusy spans that whole round and keeps the block panel up, while _top holds the latest
 * data for the handlers. The cells and views for prizes follow at the end.
 */
using Ostra.OutGame.Stage;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Scratch;

public sealed class ScratchTopRootView : SimpleRootView
{
    ScratchTopBaseView _baseView = null!;

    public void UnloadSceneAnimation() => _baseView.UnloadSceneAnimation();
}

/// <summary>The screen of the scratch cards: the prizes, the player's tickets, and playing a card.</summary>
public sealed class ScratchTopBaseView : SimpleViewBase
{
    CommonButton _backButton = null!, _doScratchButton = null!, _gatherButton = null!, _helpButton = null!, _historyButton = null!;
    Text _titleText = null!, _startDateText = null!, _endDateText = null!, _scratchCountText = null!;
    Noti _scratchNoti = null!;
    Image _headerImage = null!;
    Node _termObject = null!, _closeAreaObject = null!, _mainButtonAreaObject = null!, _blockPanelObject = null!;
    ScratchTopPrizeController _prizeController = null!;
    [States("Show", "Hide")]
    ClipPlayer _buttonsAnimation = null!;
    /// <summary>
    /// Set from the start of a play until its result popup has closed or it has failed.
    /// </summary>
    bool _isBusy;
    /// <summary>
    /// Null until the first data arrives. The handlers use it without a check, relying on the block
    /// panel that Setup puts up and Refresh takes away.
    /// </summary>
    ScratchTopDto? _top;

    static ScratchStore Store => ScratchStore.Instance;

    public override void Setup()
    {
        Block(true);
        // Start with empty values, as the real ones never arrive if the event is closed.
        _titleText.Value = "";
        _termObject.Active = false;
        ShowTickets(0);
        _doScratchButton.SetInteractable(false);
        _backButton.Setup(SoundCatalogue.Se.Close);
        Bind(_backButton, GoToMap);
        Bind(_doScratchButton, AskToScratch);
        Bind(_gatherButton, ShowWaysToTickets);
        Bind(_helpButton, () => EventBus.Instance.Publish(new ShowHelpPagesAction(TutorialType.Scratch)));
        Bind(_historyButton, () => EventBus.Instance.Publish(new RequestScratchHistoryAction()));
        Store.TopData.Subscribe(Refresh).AddTo(this);
        Store.EntryFailure.Subscribe(TellFailure).AddTo(this);
        // A refused play gives no result, so the busy state from ScratchAsync has to be ended
        // here.
        Store.ScratchFailure.Subscribe(reason =>
        {
            SetBusy(false);
            TellFailure(reason);
        }).AddTo(this);
        Store.DrawResult.Subscribe(result => Node.Run(() => PlayResultAsync(result))).AddTo(this);
        Store.History.Subscribe(page => AppServices.PopupProvider.Provide<ScratchLotteryHistoryPopup>()
            .Setup(page.History, page.Prizes, CommonConstants.GetInt("scratch_history_show_max_count"))).AddTo(this);
        Store.AdRewardTickets.Subscribe(tickets => AppServices.PopupProvider.Provide<ScratchLotteryAcquisitionPopup>()
            .Setup(tickets.Before, tickets.After)).AddTo(this);

        // The buttons share one chattering group with the detail buttons of the prize cells, so
        // the guard against rapid taps covers them together.
        void Bind(CommonButton button, Action tapped) =>
            button.OnClickDefendChattering.GroupDefendChattering(ChatteringGroups.Scratch).Subscribe(_ => tapped()).AddTo(this);
    }

    public void UnloadSceneAnimation() => _buttonsAnimation.Play("Hide");

    void Block(bool isBlocked) => _blockPanelObject.Active = isBlocked;

    void SetBusy(bool isBusy)
    {
        _isBusy = isBusy;
        Block(isBusy);
    }

    /// <summary>
    /// Draws data from the store, and also the copy with fewer tickets that PlayResultAsync makes.
    /// The entrance animations run only the first time, which must be determined before _top is
    /// set.
    /// </summary>
    void Refresh(ScratchTopDto top)
    {
        var isFirst = _top is null;
        if (isFirst) _buttonsAnimation.Play("Show");
        _top = top;
        var scratch = top.Event;
        var isOpen = top.Event.State == ScratchState.Open;
        _titleText.Value = scratch.Title;
        _startDateText.Value = TimeUtility.FormatDateTime(scratch.StartDate);
        _endDateText.Value = TimeUtility.FormatDateTime(scratch.EndDate, withZone: true);
        // An end date that is far off counts as no end, so the term is hidden.
        _termObject.Active = !TimeUtility.IsFarOff(TimeUtility.SecondsUntil(scratch.EndDate));
        ShowTickets(scratch.Cost.ItemDto.Amount);
        _doScratchButton.SetInteractable(isOpen && scratch.Cost.IsEnough);
        if (ResourceLoader.LoadScratchLotteryBanner(scratch.TopImageName) is { } banner) _headerImage.Sprite = banner;
        _closeAreaObject.Active = !isOpen;
        _mainButtonAreaObject.Active = isOpen;
        _prizeController.Open(top.Prizes, isFirst);
        // Data can arrive in the middle of a play, and must not free the screen then.
        if (!_isBusy) Block(false);
    }

    void ShowTickets(int count)
    {
        _scratchCountText.Value = $"{count:N0}";
        _scratchNoti.SetNoti(count);
    }

    // Scratching a ticket

    void AskToScratch()
    {
        var popup = AppServices.PopupProvider.Provide<ScratchLotteryConfirmPopup>();
        popup.Setup(_top!.Event.Cost);
        popup.YesButtonInput.OnClickOnce.Subscribe(_ => Node.Run(ScratchAsync)).AddTo(popup);
    }

    /// <summary>
    /// Starts a play but doesn't show its outcome: that arrives through DrawResult or
    /// ScratchFailure, and the busy state is ended there. So after a successful publish the screen
    /// stays blocked.
    /// </summary>
    async Task ScratchAsync()
    {
        // Drops a second start while a play is running.
        if (_isBusy) return;
        SetBusy(true);
        try
        {
            if (await StageGate.IsGameOpenAsync()) await EventBus.Instance.PublishAsync(new DoScratchAction(), Node.Life);
            else SetBusy(false);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // The busy state stays, as this message leads back to the title. A cancellation isn't
            // reported, since it comes when the screen goes.
            TellError(failure);
            throw;
        }
    }

    /// <summary>Shows the result. The ticket has been used and the prize is the player's, so nothing is lost if this is interrupted.</summary>
    async Task PlayResultAsync(ScratchResultDto result)
    {
        // Null if no prize has this grade, which the popups show as a loss.
        var prize = _top!.Prizes.FirstOrDefault(prize => prize.PrizeGrade == result.PrizeGrade);
        var play = AppServices.PopupProvider.Provide<ScratchLotteryPlayPopup>();
        // The wait for closing begins before Setup starts the animation, so that the close can't
        // be missed.
        var played = play.OnClose.FirstAsync(Node.Life);
        play.Setup(result, prize);
        await played;
        // The next confirmation shows how many tickets are left now.
        var cost = _top.Event.Cost;
        // Worked out here without asking the server: with 3 tickets left and a cost of 2 another
        // play is possible, with 1 left it isn't. _isBusy is still set, so this Refresh doesn't
        // lift the block.
        var left = new RequiredItemDTO(cost.ItemDto with { Amount = result.TicketsLeft }, cost.RequiredCount, result.TicketsLeft >= cost.RequiredCount);
        Refresh(_top with { Event = _top.Event with { Cost = left } });
        var popup = AppServices.PopupProvider.Provide<ScratchLotteryResultPopup>();
        var closed = popup.OnClose.FirstAsync(Node.Life);
        // The tap only records the choice; it is acted upon once the popup has closed.
        var goesOn = false;
        popup.YesButtonInput.OnClickOnce.Subscribe(_ => goesOn = true).AddTo(popup);
        popup.Setup(result, prize);
        await closed;
        // Only the flag is cleared, as ScratchAsync would return at once if it were set. The block
        // panel stays up, either for the next play or until the reloaded data reaches Refresh.
        // Playing again skips the confirmation popup.
        _isBusy = false;
        if (goesOn) await ScratchAsync();
        else await EventBus.Instance.PublishAsync(new OpenScratchTopAction(), Node.Life);
    }

    // Getting more tickets

    /// <summary>Whether the event is still on, so that more tickets are of use. If not, tells the player.</summary>
    bool IsStillOpen()
    {
        if (TimeUtility.SecondsUntil(_top!.Event.EndDate) >= 0) return true;
        TellFailure(ScratchEventState.DoScratchTermEnded);
        return false;
    }

    void ShowWaysToTickets()
    {
        if (!IsStillOpen()) return;
        var popup = AppServices.PopupProvider.Provide<ScratchLotteryGetPopup>();
        // Both buttons claim the same reward and differ only in whether a video comes first.
        popup.CmButtonInput.WhenTapped(() => popup.Node.Run(() => TakeAdRewardAsync(popup, needsAd: true)));
        popup.CmSkipButtonInput.WhenTapped(() => popup.Node.Run(() => TakeAdRewardAsync(popup, needsAd: false)));
        popup.Setup(_top!.Event);
    }

    async Task TakeAdRewardAsync(ScratchLotteryGetPopup popup, bool needsAd)
    {
        // Checked again, because the event may have ended while the popup was open.
        if (!IsStillOpen())
        {
            popup.Hide();
            return;
        }
        // If this gives false, nothing is claimed and the popup stays open for another try.
        if (needsAd && !await RewardedVideoAd.TryShowAsync(Node.Life)) return;
        popup.Hide();
        // The reward is claimed before the screen is reloaded, so that the new data can include
        // the added tickets.
        await EventBus.Instance.PublishAsync(new ReceiveScratchAdRewardAction(), Node.Life);
        await EventBus.Instance.PublishAsync(new OpenScratchTopAction(), Node.Life);
    }

    // Error messages, and where they lead

    void GoToMap()
    {
        // Keeps further taps away while the scene changes.
        Block(true);
        SceneNavigator.GoBack();
    }

    /// <summary>
    /// Maps a reason to the end of a text key and to what happens on closing: Maintenance gives the
    /// key ending in "for-maintenance" and then leads to the map, while an ended term reloads the
    /// screen. Other reasons have no text and become the unknown error, which leads to the title.
    /// </summary>
    void TellFailure(ScratchEventState reason)
    {
        var (text, goOn) = reason switch
        {
            ScratchEventState.ScratchEventStateNone => ("event-state-none", GoToMap),
            ScratchEventState.Maintenance => ("maintenance", GoToMap),
            ScratchEventState.DoScratchTermEnded =>
                ("do-scratch-term-ended", () => Node.Run(() => EventBus.Instance.PublishAsync(new OpenScratchTopAction(), Node.Life))),
            _ => ("", (Action)(() => { })),
        };
        if (text.Length == 0) TellError(null);
        else Notices.TellWithClose(LocalizedText.Get("scratch-failure-reason-popup-title"),
            LocalizedText.Get("scratch-failure-reason-popup-description-for-" + text)).OnClose.Subscribe(_ => goOn());
    }

    /// <summary>Shows a failure, and leads back to the title.</summary>
    internal static void TellError(Exception? failure)
    {
        // This exception brings its own title and message; anything else, null included, gets the
        // general text.
        if (failure is ScratchGotoTitleException known) ErrorPopupUtility.ShowGoToTitlePopup(known.Title, known.Message);
        else
        {
            ErrorPopupUtility.ShowGoToTitlePopup(LocalizedText.Get("scratch-error-popup-unknown-error-title"),
                LocalizedText.Get("scratch-error-popup-unknown-error-description"));
        }
    }
}

public sealed class ScratchTopPrizeController : ScrollableListView.AnimationController<ScratchPrizeDto, ScratchTopPrizeCellView>
{
    protected override float CellViewSize => 97;
}

/// <summary>A prize, and how many of it are left.</summary>
public sealed class ScratchTopPrizeCellView : ScrollableListView.AnimationCellView<ScratchPrizeDto>
{
    const float SoldAlpha = .5f;

    CommonButton _detailButton = null!;
    Text _itemName = null!, _winningNum = null!;
    ScratchPrizeThumb _thumb = null!;
    ScratchGradeView _prizeGrade = null!;
    Node _topObject = null!;
    CanvasGroup _content = null!;
    ScratchPrizeDto? _prize;

    /// <summary>
    /// Wired once per cell, whereas SetData may give the cell another prize later. The handler
    /// reads _prize at the tap and so shows the current one.
    /// </summary>
    protected override void OnCreate() => _detailButton.OnClickDefendChattering.GroupDefendChattering(ChatteringGroups.Scratch)
        .Subscribe(_ =>
        Notices.TellWithClose(LocalizedText.Get("scratch-prize-detail-popup-title"), DetailOf(_prize!))).AddTo(this);

    /// <summary>Prizes without a text of their own show their name and description.</summary>
    static string DetailOf(ScratchPrizeDto prize) =>
        prize.Detail is "" or AppConstants.UnsetText ? $"{prize.Name}\n\n{prize.Description}" : prize.Detail;

    public override void SetData(ScratchPrizeDto? prize)
    {
        _prize = prize;
        base.SetData(prize);
        if (prize is null) return;
        _thumb.Setup(prize);
        _prizeGrade.Setup(prize.PrizeGrade);
        _itemName.Value = prize.Name;
        // With 10 to win and 12 winners this gives 0, not -2, and the cell is dimmed. A maximum of
        // 0 means that no number is shown; such a prize has 0 left too, so the dimming below
        // checks the maximum as well.
        var left = Math.Max(0, prize.MaxWinningNum - prize.WinnerCount);
        _winningNum.Node.Active = prize.MaxWinningNum > 0;
        _winningNum.Value = LocalizedText.Format("scratch-top-prize-winning-num", left, prize.MaxWinningNum);
        _topObject.Active = prize.PrizeGrade == PrizeGrade.A;
        _content.Alpha = prize.MaxWinningNum > 0 && left == 0 ? SoldAlpha : 1;
    }
}

/// <summary>The label of a grade, such as "Grade A", on a tape in its colour.</summary>
public sealed class ScratchGradeView : Component
{
    Text _text = null!;
    /// <summary>One tape per grade. The last one is also for all grades after it.</summary>
    List<Node> _tapes = [];

    public void Setup(PrizeGrade grade)
    {
        _text.Value = LocalizedText.Format("scratch-prize-grade-text", grade);
        // With 5 tapes, grade value 1 lights index 0 and value 7 lights min(7, 5) - 1 = 4. Value 0
        // gives -1, so no tape is lit.
        foreach (var (i, tape) in _tapes.Index()) tape.Active = i == Math.Min((int)grade, _tapes.Count) - 1;
    }
}

/// <summary>The thumbnail of a prize. Those that come by post have pictures of their own.</summary>
public sealed class ScratchPrizeThumb : RewardItemThumbView
{
    public void Setup(ScratchPrizeDto prize)
    {
        var item = prize.ItemDto;
        // The usual thumbnail is set first and remains if a real item has no picture that can be
        // loaded.
        Setup(RewardLookup.BuildDisplayRecord(item.Type, item.Id), item.Amount);
        if (prize.IsRealItem && ResourceLoader.LoadScratchLotteryItem(prize.RealItemImageName) is { } picture)
            _thumb.SetupPicture(picture, ThumbFrame.Rainbow);
    }
}
