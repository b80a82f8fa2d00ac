using System.Globalization;
using Ostra.Stores;
using Ostra.UI;
using Shared.Audio;

namespace Ostra.OutGame.Header;

/// <summary>More stamina: for gems, or for watching a film.</summary>
public sealed class StaminaRecoveryPopup : BasePopup
{
    const int TapGuard = 1000;

    CommonTextButton _closeButton = null!, _coinButton = null!, _movieButton = null!, _skipMovieButton = null!, _guidelineButton = null!;
    Node _coinBalloon = null!, _movieBalloon = null!, _skipMovieBalloon = null!;
    Text _movieDailyCountText = null!, _skipMovieDailyCountText = null!, _skipMovieButtonText = null!;
    Text _movieRecoveryValueText = null!, _coinRecoveryValueText = null!, _costFreeCoinText = null!, _costPaidCoinText = null!;
    readonly Subject<Unit> _onSpendCoin = new(), _onShowVideoAd = new();
    StaminaRecoveryOffer _offer = null!;
    bool _isPaying;

    public Observable<Unit> OnSpendCoin => _onSpendCoin;
    public Observable<Unit> OnShowVideoAd => _onShowVideoAd;
    public override IButtonInput? YesButtonInput => null;
    public override IButtonInput CloseButtonInput => _closeButton;

    /// <param name="stageId">The stage for which it is short; 0 for none.</param>
    public static StaminaRecoveryPopup Open(int adsWatchedToday, int stageId, StaminaRecoveryOrigin origin)
    {
        var popup = AppServices.PopupProvider.Provide<StaminaRecoveryPopup>(PopupPaths.StaminaRecoveryPopup);
        popup.Setup(StaminaRecoveryOffer.Create(CurrencyWalletStore.Instance.TotalCoin.CurrentValue, adsWatchedToday, stageId, origin));
        return popup;
    }

    public void Setup(StaminaRecoveryOffer offer)
    {
        _offer = offer;
        ShowOffer();
        Bind(_closeButton, PopupTexts.Close, "", Hide);
        Bind(_coinButton, $"x{offer.CoinCost}", SoundCatalogue.Se.Billing, () => Node.Run(PayAsync));
        Bind(_movieButton, LocalizedText.Get("stamina-recovery-popup-movie-button"), SoundCatalogue.Se.Collect, () => Node.Run(WatchAsync));
        Bind(_skipMovieButton, LocalizedText.Get("skip-movie-button"), SoundCatalogue.Se.Collect, GrantVideoReward);
        _guidelineButton.SetSeEnabled(false);
        Bind(_guidelineButton, "", "", () => App.Open(CommonTexts.GetText("precautions_url")));
        var wallet = CurrencyWalletStore.Instance;
        wallet.FreeCoin.Subscribe(amount => _costFreeCoinText.Value = $"{amount:N0}").AddTo(this);
        wallet.Coin.Subscribe(amount => _costPaidCoinText.Value = $"{amount:N0}").AddTo(this);
        Show();

        void Bind(CommonTextButton button, string label, string sound, Action tapped)
        {
            button.Setup(label, sound, TapGuard);
            button.OnClickDefendChattering.Subscribe(_ => tapped()).AddTo(this);
        }
    }

    void ShowOffer()
    {
        var limit = CommonConstants.GetInt("ad_reward_recovery_stamina_daily_count");
        // Where nobody has films to show, none is offered.
        var canWatch = _offer.CanWatchAd && RewardedVideoAd.IsAvailable;
        _movieDailyCountText.Value = _skipMovieDailyCountText.Value = $"{limit}";
        var left = limit - _offer.AdsWatchedToday;
        _skipMovieButtonText.Value = LocalizedText.Get("skip-movie-button")
            + (left > 0 ? string.Format(CultureInfo.CurrentCulture, LocalizedText.Get("stamina-recovery-skip-count"), left) : "");
        _movieRecoveryValueText.Value = $"+{_offer.StaminaByAd}";
        _coinRecoveryValueText.Value = $"+{_offer.StaminaByCoins}";
        _coinButton.SetInteractable(_offer.HasEnoughCoins);
        _coinBalloon.Active = _offer.HasEnoughCoins;
        _movieButton.SetInteractable(canWatch);
        _skipMovieButton.SetInteractable(_offer.CanWatchAd);
        _movieBalloon.Active = _skipMovieBalloon.Active = canWatch;
        _skipMovieButton.Node.Active = false;
    }

    async Task PayAsync()
    {
        if (_isPaying) return;
        _isPaying = true;
        try
        {
            await EventBus.Instance.PublishAsync(new SpendCurrencyAction([new(ItemType.AllCoin, _offer.CoinCost)], _offer.CoinValidationId, new(_offer.Purpose)), Node.Life);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            ErrorPopupUtility.ShowClosePopup(ErrorPopupTexts.DefaultErrorTitle, failure.Message);
            return;
        }
        finally
        {
            _isPaying = false;
        }
        _onSpendCoin.OnNext(Unit.Default);
        EventBus.Instance.Publish(new AddStaminaAction(_offer.StaminaByCoins));
        Hide();
    }

    async Task WatchAsync()
    {
        if (await RewardedVideoAd.TryShowAsync(Node.Life)) GrantVideoReward();
    }

    void GrantVideoReward()
    {
        _onShowVideoAd.OnNext(Unit.Default);
        EventBus.Instance.Publish(new SetStaminaAdCountAction(_offer.AdsWatchedToday + 1));
        EventBus.Instance.Publish(new AddStaminaAction(_offer.StaminaByAd));
        Hide();
    }
}
