using Ostra.Stores;
using Shared.Audio;
using SharedOutGame.Lottery;

namespace Ostra.OutGame.Lottery;

/// <summary>The raffle: what it gives, when it is drawn, and the player's tickets.</summary>
public sealed class LotteryTopRootView : SimpleRootView
{
    Image _mainImage = null!;
    CommonButton _helpButton = null!, _backButton = null!, _onceAgainButton = null!, _prizeListButton = null!;
    CommonButton _goGetItLotteryButton = null!, _confirmPrizeButton = null!, _lotteryInventoryButton = null!;
    Text _distributionTerm = null!, _resultsAnnouncementTerm = null!, _lotteryCountText = null!, _lotteryLimitText = null!;
    Node _closeAnnounceObject = null!, _ticketsObject = null!, _noTicketsObject = null!, _resultButtonsObject = null!;
    List<RewardItemThumbView> _prizeThumbs = [];
    List<LotteryView> _tickets = [];

    static LotteryStore Store => LotteryStore.Instance;

    public override void Setup()
    {
        base.Setup();
        _backButton.WhenTapped(GoBack, SoundCatalogue.Se.Close);
        if (Store.CurrentPrizeList is not { LotteryEvent: var on })
        {
            GoBack();
            return;
        }
        if (ResourceLoader.LoadLotteryBanner(on.LotteryEventId) is { } banner) _mainImage.Sprite = banner;
        _distributionTerm.Value = LocalizedText.Format("lottery-distribution-term",
            TimeUtility.FormatDateTime(on.DistributionEndAt, withZone: true));
        _resultsAnnouncementTerm.Value = LocalizedText.Format("lottery-results-announcement-term",
            TimeUtility.FormatDateTime(on.PresentationStartAt), TimeUtility.FormatDateTime(on.PresentationEndAt, withZone: true));
        var prizes = Store.ListPrizes().OrderBy(prize => prize.Prize.LotteryGrade.WinningGrade).Take(_prizeThumbs.Count);
        foreach (var (i, prize) in prizes.Index()) _prizeThumbs[i].Setup(prize.Items[0].Item, prize.Items[0].Amount);
        _goGetItLotteryButton.WhenTapped(() => EventBus.Instance.Publish(new LotteryOpenGetPopupAction()));
        _onceAgainButton.WhenTapped(() => EventBus.Instance.Publish(new LotteryReplayAnnouncementAction()));
        _prizeListButton.WhenTapped(() => EventBus.Instance.Publish(new LotteryOpenResultListAction()));
        _lotteryInventoryButton.WhenTapped(() => EventBus.Instance.Publish(new LotteryOpenInventoryAction()));
        _confirmPrizeButton.WhenTapped(() => EventBus.Instance.Publish(new LotteryOpenPrizeListAction()));
        _helpButton.WhenTapped(() => EventBus.Instance.Publish(new ShowHelpPagesAction(TutorialType.LotteryEvent)));
        Store.OnWinnerAnnouncement.Subscribe(result => Node.Run(() => WinnerAnnouncementPopup.ShowAsync(result, Node.Life))).AddTo(this);
        Store.OnPrizeList.Subscribe(prizes => AppServices.PopupProvider.Provide<LotteryPrizeListPopup>().Setup(prizes)).AddTo(this);
        Store.OnInventoryList.Subscribe(tickets => AppServices.PopupProvider.Provide<LotteryInventoryListPopup>()
            .Setup(tickets, Store.Possession!)).AddTo(this);
        Store.OnResultList.Subscribe(result => AppServices.PopupProvider.Provide<LotteryResultListPopup>().Setup(result)).AddTo(this);
        Store.OnGetPopup.Subscribe(ShowLotteryGetPopup).AddTo(this);
        Refresh();
        Node.Run(LoadAsync);
    }

    static void GoBack() => SceneNavigator.GoBack();

    /// <summary>Loads the raffle. If the player hasn't seen the results yet, the draw is shown first.</summary>
    async Task LoadAsync()
    {
        if (LotteryStore.IsUnderMaintenance)
        {
            Leave("lottery_maintenance");
            return;
        }
        await EventBus.Instance.PublishAsync(new LotteryLoadAction(), Node.Life);
        Refresh();
    }

    static void Leave(string text) =>
        Notices.TellWithClose(PopupTexts.Confirm, CommonTexts.GetText(text), LocalizedText.Get("const-button-back")).OnClose.Subscribe(_ => GoBack());

    void Refresh()
    {
        if (Store.Possession is not { } held) return;
        var isGiving = Store.IsDistributionLotteryTerm;
        var isDrawn = Store.IsPresentationLotteryTerm;
        _lotteryCountText.Value = $"{held.PossessionLotteries.Count}";
        _lotteryLimitText.Value = $"/{held.PublishLimit.LimitValue}";
        _goGetItLotteryButton.Node.Active = isGiving;
        _resultButtonsObject.Active = isDrawn && !isGiving;
        _closeAnnounceObject.Active = isDrawn;
        _ticketsObject.Active = !isDrawn;
        _noTicketsObject.Active = !isDrawn && held.PossessionLotteries.Count == 0;
        var tickets = Store.ListTickets();
        _tickets.Fill(tickets, (view, held) => view.Show(held.Ticket));
    }

    // Getting more tickets

    void ShowLotteryGetPopup(PossessionListInfo held)
    {
        var popup = AppServices.PopupProvider.Provide<LotteryGetPopup>();
        popup.Setup(held);
        WhileOn(popup.MissionButtonInput,
            () => SceneNavigator.ChangeScene(new MissionSceneContext(MissionCategory.Limited, 0)));
        WhileOn(popup.ShopButtonInput,
            () => SceneNavigator.ChangeScene(new ShopSceneContext(ShopCategory.Other, 0, false)));
        WhileOn(popup.CmButtonInput, () => popup.Node.Run(() => WatchAsync(popup, needsAd: true)));
        WhileOn(popup.CmSkipButtonInput, () => popup.Node.Run(() => WatchAsync(popup, needsAd: false)));
        VipPassStore.Instance.PurchaseRegistered.Subscribe(_ =>
        {
            EventBus.Instance.Publish(new LotteryRefreshAction());
            popup.Hide();
            Refresh();
        }).AddTo(popup);

        // The time for getting tickets may have ended while the popup was open.
        void WhileOn(IButtonInput button, Action go) => button.WhenTapped(() =>
        {
            Store.UpdateTerms(TimeUtility.Now);
            if (Store.IsDistributionLotteryTerm) go();
            else Leave("lottery_presentation_term");
        });
    }

    async Task WatchAsync(LotteryGetPopup popup, bool needsAd)
    {
        if (needsAd && !await RewardedVideoAd.TryShowAsync(Node.Life)) return;
        var before = Store.Possession!.PossessionLotteries.Count;
        await EventBus.Instance.PublishAsync(new LotteryAdRewardAction(), Node.Life);
        EventBus.Instance.Publish(new LotteryRefreshAction());
        Refresh();
        popup.Hide();
        var after = Store.Possession?.PossessionLotteries.Count ?? before;
        if (after > before) AppServices.PopupProvider.Provide<LotteryAcquisitionPopup>().Setup(before, after);
        // The time for getting tickets has ended during the ad.
        else AppServices.PopupProvider.Provide<CommonRewardPopup>().Setup(RewardLookup.BuildDisplayRecord(ItemType.Lottery, 0),
            CommonConstants.GetInt("lottery_ad_reward_count"));
    }
}
