using Ostra.OutGame.Character;
using Ostra.OutGame.Gacha;
using Ostra.OutGame.Offers;
using Ostra.OutGame.Stage;
using Ostra.OutGame.TeamRank;
using Ostra.Stores;
using SharedOutGame.LoginBonus;

namespace Ostra.OutGame.Map;

/// <summary>
/// When the player comes to the map, hands out what is due today, and shows news and offers: one popup after another, while the map can't be touched.
/// </summary>
public sealed class AppealInformationView : SimpleViewBase
{
    public override void Setup() => MapStore.Instance.AppealTiming.Take(1).Subscribe(_ => Node.Run(ShowAsync)).AddTo(this);

    async Task ShowAsync()
    {
        // Wait until the popups of the map itself are closed, as the transparent popup below would cover them.
        await Wait.Until(() => MapStore.Instance.IsComplete, Node.Life);
        await FreeScreen.WaitAsync(Node.Life);
        var guard = AppServices.PopupProvider.Provide<CommonPopup>(PopupPaths.TransparentPopup);
        Func<Task>[] steps =
        [
            TellWebPurchasesAsync, TellRestoredDrawsAsync, CelebrateRankAsync, GiveLoginBonusAsync, GrantPassRewardsAsync, OfferPassesAsync,
            TellNewsAsync, ShowBankAsync, ShowOffersAsync, TellRestoredPurchasesAsync, LoadRaffleAsync, TellOfCountryAsync,
        ];
        try
        {
            foreach (var step in steps)
            {
                Node.Life.ThrowIfCancellationRequested();   // the player has left: the rest follows on the next visit to the map
                try
                {
                    await step();
                }
                catch (Exception failure) when (failure is not OperationCanceledException)
                {
                    // Continue with the other steps, so that the map doesn't stay blocked.
                    Log.Exception(failure);
                }
            }
        }
        finally
        {
            if (guard.IsAlive()) guard.HideImmediately();
            if (Node.IsAlive()) EventBus.Instance.Publish(new AppealsDoneAction());
        }
    }

    /// <param name="set">Sets up the popup, which also shows it.</param>
    async Task ShowAsync<T>(Action<T> set, string? path = null) where T : class, IPopupOperate
    {
        var popup = AppServices.PopupProvider.Provide<T>(path);
        var closed = popup.OnClose.FirstOrDefaultAsync(Unit.Default, Node.Life);
        set(popup);
        await closed;
        await WaitForOthersAsync();
    }

    /// <summary>Waits until the player has finished what they opened or bought from a popup.</summary>
    Task WaitForOthersAsync() => Wait.Until(() => PopupProvider.Instance.PopupCount <= 1 && !ShopStore.Instance.IsPurchasing, Node.Life);

    static Task PublishAsync<T>(T action, CancellationToken token) where T : IAsyncAction => EventBus.Instance.PublishAsync(action, token);

    // What the player has received or achieved

    async Task TellWebPurchasesAsync()
    {
        if (ExternalPaymentRewardStore.TakeNews() is not { Count: > 0 } news) return;
        var lines = news.GroupBy(item => (Type: (ItemType)item.ItemType, item.ItemId)).Select(group =>
        {
            var label = group.Key.Type switch
            {
                ItemType.FreeCoin => LocalizedText.Get("external-payment-free-coin-label") + " ",
                ItemType.Coin => LocalizedText.Get("external-payment-coin-label") + " ",
                _ => "",
            };
            return $"・{label}{RewardLookup.GetName(group.Key.Type, group.Key.ItemId)} x{group.Sum(item => item.ItemVal)}";
        });
        await ShowAsync<CommonPopup>(popup => popup.Setup(CommonTexts.GetText("external_payment_reward_popup_title"),
            CommonTexts.Format("external_payment_reward_popup_content", string.Join('\n', lines)),
            yes: CommonTexts.GetText("external_payment_reward_popup_close_label")));
    }

    /// <summary>Shows the results of interrupted draws. They come before any offer, as the player has been waiting for them.</summary>
    async Task TellRestoredDrawsAsync()
    {
        if (UnfinishedDraws.TakeRestored() is { Count: > 0 } drawn)
            await ShowAsync<ReceivedItemPopup>(popup => popup.Setup(drawn, LocalizedText.Get("gacha-restored-draw")));
    }

    /// <summary>Shows how the team's rank has risen since the last time.</summary>
    async Task CelebrateRankAsync()
    {
        var rankUp = DeckStore.Instance.RankUpResult.FirstAsync(Node.Life);
        var process = PublishAsync(new ProcessDeckRankUpAction(), Node.Life);
        // Don't wait for the whole action: after the result it also uploads the new team, which may take long.
        if (await Task.WhenAny(rankUp, process) == process) await process;
        if (rankUp is { IsCompletedSuccessfully: true, Result: { IsRankUp: true } change })
            await ShowAsync<TeamRankPopup>(popup =>
            {
                popup.SetupRankUp(change);
                popup.DeckButtonInput.WhenTapped(() => StageDeckRoute.Edit(StatusAPI.GetUseDeckId(), [], null));
            });
    }

    async Task GiveLoginBonusAsync()
    {
        var now = TimeUtility.Now;
        if (!LivedDays.IsTodayOver && LoginBonusFacade.GetDueBonuses(now).Count > 0)
            await LoginBonusFacade.ReceiveDueBonusesAsync(now, Node.Life);
    }

    /// <summary>Puts the rewards of passes into the gift box, whose badge shows them.</summary>
    async Task GrantPassRewardsAsync()
    {
        await PublishAsync(new ReceiveVipPassPurchaseRewardsAction(), Node.Life);
        await PublishAsync(new ReceiveVipPassDailyLoginBonusAction(), Node.Life);
        await PublishAsync(new ReceiveVipPassMissedLoginBonusAction(), Node.Life);
    }

    // News

    async Task TellNewsAsync()
    {
        var store = AnnounceStore.Instance;
        IReadOnlyList<AnnounceDTO> news = [];
        IReadOnlyList<(int AnnounceId, GachaResultItemDto Courier)> couriers = [];
        IReadOnlyList<(int AnnounceId, AwakeningResultDto Courier)> awakened = [];
        using (store.AppealAnnounces.Subscribe(announces => news = announces))
        using (store.GachaAppealPresentations.Subscribe(presented => couriers = presented))
        using (store.AwakeningAppealPresentations.Subscribe(presented => awakened = presented))
            EventBus.Instance.Publish(new LoadAppealAnnouncesAction());
        foreach (var (id, courier) in awakened)
            await ShowAsync<CharacterAwakeningEffectPopup>(popup =>
            {
                popup.Setup(courier);
                ReadPicture(id);
            });
        foreach (var (id, courier) in couriers)
            await ShowAsync<CloseUpAreaPopup>(popup =>
            {
                popup.SetUp(courier);
                ReadPicture(id);
            });
        foreach (var announce in news)
            await ShowAsync<AnnounceDetailPopup>(popup =>
            {
                popup.SetUp(announce);
                EventBus.Instance.Publish(new ReadAnnounceAction(announce.AnnounceId));
            });

        // If a text follows the picture, the announcement only counts as read with the text: the player may quit before it is shown.
        void ReadPicture(int id)
        {
            if (!news.Any(announce => announce.AnnounceId == id)) EventBus.Instance.Publish(new ReadAnnounceAction(id));
        }
    }

    async Task TellRestoredPurchasesAsync()
    {
        if (ShopStore.Instance.TakeRestored())
            await ShowAsync<CommonPopup>(popup => popup.Setup(CommonTexts.GetText("popup_purchase_restored_title"),
                CommonTexts.GetText("popup_purchase_restored_desc"), close: PopupTexts.Close));
    }

    Task LoadRaffleAsync() => PublishAsync(new LotteryLoadAction(), Node.Life);

    async Task TellOfCountryAsync()
    {
        var country = CountryType.NonContry;
        using (MapStore.Instance.ReNewMapNotice.Subscribe(opened => country = opened)) EventBus.Instance.Publish(new CheckReNoticeAction());
        if (country != CountryType.NonContry) await ShowAsync<CountryUnlockPopup>(popup => popup.Setup(country));
    }

    // Offers

    async Task OfferPassesAsync()
    {
        if (!StageAPI.IsStageCleared(GoldPassConstants.GetInt("unlock_appeal_gold_pass_stage_id"))) return;
        var passes = VipPassStore.Instance;
        await OfferPassAsync(passes.PlatinumAppeal, new RequestPlatinumPassAppealAction(), PopupPaths.PlatinumPassAppealPopup);
        await OfferPassAsync(passes.GoldAppeal, new RequestGoldPassAppealAction(), PopupPaths.GoldPassAppealPopup);
    }

    async Task OfferPassAsync<T>(Observable<VipPassAppealDto?> answer, T question, string path)
    {
        VipPassAppealDto? offer = null;
        using (answer.Subscribe(pass => offer = pass)) EventBus.Instance.Publish(question);
        if (offer is { IsDue: true, IsMaintenance: false }) await ShowAsync<GoldPassAppealPopup>(popup => popup.Setup(offer), path);
    }

    async Task ShowBankAsync()
    {
        if (StageAPI.IsBeginner || BankStore.Instance.View is not { IsMaintenance: false, AppealKind: not BankAppealState.None } bank)
            return;
        await ShowAsync<BankPopup>(popup =>
        {
            MapBankView.Bind(popup, bank);
            EventBus.Instance.Publish(new MarkBankAppealShownAction(bank.AppealKind));
        });
    }

    async Task ShowOffersAsync()
    {
        if (MapStore.Instance.HasOffered) return;
        foreach (var offer in ShopPackStore.Instance.AppealQueue)
        {
            await OfferPopup.ShowAsync(offer, Node.Life);
            await WaitForOthersAsync();
        }
    }
}
