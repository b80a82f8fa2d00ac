/*
 * Connects the header bar to the stores: amounts, stamina, team rank and display mode flow in
 * through subscriptions, while taps go out as actions or open popups. Setup makes these
 * connections, and they end with the view. A purchase of coins, started in the popup or requested
 * by another screen, goes through PurchaseCoin, which publishes the gain; the store then reports
 * it back, and the popup for the completed purchase opens. Popups for recovering stamina and for
 * the contents of parts boxes are opened from store events in the same way.
 */
using Ostra.OutGame.Event;
using Ostra.OutGame.Stage;
using Ostra.OutGame.TeamRank;
using Ostra.OutGame.SkillDeck;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Header;

/// <summary>
/// The header: team rank, stamina, money, menu. It also updates the stamina every second,
/// and opens popups that any screen can request, such as the one for more stamina.
/// </summary>
public sealed class HeaderView : SimpleViewBase
{
    public const string ShowAnimationKey = "Show", HideAnimationKey = "Hide";
    [States(ShowAnimationKey, HideAnimationKey)]
    ClipPlayer _animation = null!;
    Image _deckRankImage = null!;
    CommonButton _deckRankButton = null!, _staminaButton = null!, _challengeTicketButton = null!, _purchaseAllButton = null!;
    CommonButton _purchaseButton = null!;
    Text _staminaCountText = null!, _staminaIntervalText = null!, _challengeTicketCountText = null!;
    Text _allCurrencyAmountText = null!, _paidCurrencyAmountText = null!, _freeCurrencyAmountText = null!, _ostraCoinAmountText = null!;
    Node _playerLevel = null!, _playerLevelMargin = null!, _challengeTicket = null!, _stamina = null!, _coin = null!, _allDia = null!;
    Node _separateDia = null!, _menu = null!;
    int _staminaViewMaxCount;

    public override void Setup()
    {
        // Has to be read before BindStamina subscribes. Left at 0, it would turn every stamina
        // above 0 into "0+".
        _staminaViewMaxCount = CommonConstants.GetInt("stamina_view_max_count");
        // A header that was loaded during the tutorial ignores taps until it is loaded again.
        var isTutorialComplete = TutorialStore.Instance.Step.CurrentValue == TutorialStep.Complete;

        var header = HeaderStore.Instance;
        header.DisplayMode.Subscribe(ApplyDisplayMode).AddTo(this);
        header.AnimationRequested.Subscribe(_animation.Play).AddTo(this);
        // Requests from other screens are held to the same tutorial condition as the header's own
        // buttons.
        header.CurrencyPurchaseRequested.Where(_ => isTutorialComplete).Subscribe(_ => ShowPurchaseCoinPopup()).AddTo(this);
        DeckStore.Instance.CurrentDeckRank.Subscribe(rank =>
            _deckRankImage.Sprite = ResourceLoader.LoadTeamRankThumbnail(rank.DeckRankType)).AddTo(this);
        ChallengeTicketStore.Instance.TicketCount.Subscribe(count => _challengeTicketCountText.Value = $"{count}").AddTo(this);
        BindStamina();
        BindAmounts();

        Bind(_deckRankButton, "", ShowTeamRank);
        Bind(_staminaButton, "", () => EventBus.Instance.Publish(new RequestStaminaRecoveryAction(StaminaRecoveryOrigin.Header, 0)));
        Bind(_challengeTicketButton, "", ChallengeTicketPopup.Open);
        Bind(_purchaseAllButton, SoundCatalogue.Se.Popshop, ShowPurchaseCoinPopup);
        Bind(_purchaseButton, SoundCatalogue.Se.Popshop, ShowPurchaseCoinPopup);
        var shop = ShopStore.Instance;
        shop.ShopCoinRequested.Subscribe(request => PurchaseCoin(request.ShopCoinId, request.IsViaAppeal)).AddTo(this);
        // Other rewards of the purchase wait until the player closes the first popup, so the two
        // don't cover each other. Without such rewards, no second popup opens.
        shop.HeaderCoinGain.Subscribe(gain => PurchaseDiaCompletePopup.Open(gain.Coins, gain.Value).OnClose.Subscribe(_ =>
        {
            EventBus.Instance.Publish(new LoadShopCoinListAction());
            if (shop.LastPurchaseRewards.Count > 0)
                AppServices.PopupProvider.Provide<ReceivedItemPopup>()
                    .Setup([.. shop.LastPurchaseRewards.Select(GiftBoxStore.Received)], "");
        })).AddTo(this);

        // Show the contents of a parts box only after all popups about purchased or received items are closed.
        SkillDeckPartsGachaStore.Instance.BoxOpened.Subscribe(_ => Node.Run(async () =>
        {
            // Gives popups that the same event opens a frame to appear, so that the wait for a
            // free screen takes them into account.
            await Wait.Frame(Node.Life);
            await FreeScreen.WaitAsync(Node.Life);
            PartsBoxRewardListPopup.OpenLatest();
        })).AddTo(this);

        // Each button bound here gets the tutorial condition, so a new header button should be
        // bound this way too.
        void Bind(CommonButton button, string sound, Action tapped) => button.WhenTapped(tapped, sound, () => isTutorialComplete);
    }

    static void ShowTeamRank()
    {
        var popup = AppServices.PopupProvider.Provide<TeamRankPopup>();
        popup.SetupCurrentRank(DeckStore.Instance.RankWithCurrentPower);
        popup.DeckButtonInput.WhenTapped(() =>
        {
            // The popup is hidden first, so that it doesn't stay over the deck screen.
            popup.Hide();
            StageDeckRoute.Edit(StatusAPI.GetUseDeckId(), [], null);
        });
    }

    void ShowPurchaseCoinPopup()
    {
        // Asks for a fresh list, but the popup opens with the rows that the store already has.
        // CoinRowsChanged below replaces them when others arrive.
        EventBus.Instance.Publish(new LoadShopCoinListAction());
        var popup = AppServices.PopupProvider.Provide<PurchaseDiaPopup>();
        popup.Setup(ShopStore.Instance.CoinRows);
        popup.OnPurchaseShopCoin.Subscribe(id => PurchaseCoin(id, isViaAppeal: false)).AddTo(popup);
        popup.GuideLineButtonInput.WhenTapped(() => RealMoneyPurchase.ShowGuidelines());
        // Bound to the popup and not to the header. Otherwise each opening would leave behind a
        // subscription that reloads a closed popup.
        ShopStore.Instance.CoinRowsChanged.Subscribe(popup.ReloadData).AddTo(popup);
    }

    void PurchaseCoin(int shopCoinId, bool isViaAppeal) => Node.Run(async () =>
    {
        // Read before the purchase, as the wallet's total may include the new coins afterwards.
        // The gain is shown from this amount.
        var before = CurrencyWalletStore.Instance.TotalCoin.CurrentValue;
        var isBought = await RealMoneyPurchase.RunAsync(() => ShopStore.Instance.PurchaseCoinAsync(shopCoinId, isViaAppeal));
        // A purchase that wasn't completed shows no gain, nor does one that ends after the header
        // has been unloaded.
        if (isBought && !Node.Life.IsCancellationRequested)
            EventBus.Instance.Publish(new ShowHeaderCoinGainAction(shopCoinId, before));
    });

    void BindStamina()
    {
        var stamina = StaminaStore.Instance;
        // With a maximum of 999, a stamina of 999 reads "999" and 1000 reads "999+". Only the text
        // is capped, not the stamina.
        stamina.Stamina.Subscribe(count => _staminaCountText.Value = count > _staminaViewMaxCount ? $"{_staminaViewMaxCount}+" : $"{count}")
            .AddTo(this);
        // For example, 125 seconds read "02:05", 3600 read "60:00" and 0 reads "MAX".
        stamina.RecoveryRemainingSeconds.Subscribe(seconds => _staminaIntervalText.Value = FormatInterval(seconds)).AddTo(this);
        stamina.RecoveryRequested.Subscribe(request => StaminaRecoveryPopup.Open(request.AdRecoveryCountToday, request.StageId,
            request.Origin)).AddTo(this);
        // The view only gives the beat and leaves the counting to the store, whose values come
        // back through the subscriptions above. The beat stops with the view.
        Observable.Interval(TimeSpan.FromSeconds(1)).Subscribe(_ => EventBus.Instance.Publish(new StaminaTickAction())).AddTo(this);
    }

    void BindAmounts()
    {
        var wallet = CurrencyWalletStore.Instance;
        Bind(_allCurrencyAmountText, wallet.TotalCoin);
        Bind(_paidCurrencyAmountText, wallet.Coin);
        Bind(_freeCurrencyAmountText, wallet.FreeCoin);
        Bind(_ostraCoinAmountText, wallet.OstraCoin);

        // The RunningNumber is created once per call and not for each amount, so it stays with its
        // text from one change to the next.
        void Bind(Text text, Observable<int> amount) => amount.Subscribe(new RunningNumber(text).Show).AddTo(this);
    }

    /// <summary>Formats minutes and seconds, without hours. If no time is left, returns "MAX".</summary>
    public static string FormatInterval(long seconds) => seconds < 1 ? "MAX" : $"{seconds / 60:00}:{seconds % 60:00}";

    void ApplyDisplayMode(HeaderDisplayMode mode)
    {
        // Names only the groups to show. An unknown mode throws here, before any group has
        // changed.
        Node[] shown = mode switch
        {
            HeaderDisplayMode.Normal => [_playerLevel, _playerLevelMargin, _stamina, _coin, _allDia, _menu],
            HeaderDisplayMode.SeparateCoinOnly => [_separateDia],
            HeaderDisplayMode.Coin => [_coin, _separateDia],
            HeaderDisplayMode.Invisible => [],
            HeaderDisplayMode.RaidEvent => [_challengeTicket, _coin, _allDia, _menu],
            _ => throw new ArgumentOutOfRangeException(nameof(mode), mode, "no such header"),
        };
        // Goes through all eight groups, so that those of the previous mode are switched off. A
        // new group has to be added here as well as to its modes, or its visibility would never
        // change.
        foreach (var group in (ReadOnlySpan<Node>)[_playerLevel, _playerLevelMargin, _challengeTicket, _stamina, _coin, _allDia,
            _separateDia, _menu])
            group.Active = shown.Contains(group);
    }
}
