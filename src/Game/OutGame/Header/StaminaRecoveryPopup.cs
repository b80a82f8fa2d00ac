using Ostra.Stores;

namespace Ostra.OutGame.Header;

/// <summary>Offers stamina for gems or for watching a video ad.</summary>
public sealed class StaminaRecoveryPopup : RecoveryPopup
{
    Text _movieDailyCountText = null!, _skipMovieDailyCountText = null!, _skipMovieButtonText = null!, _movieRecoveryValueText = null!;
    Text _coinRecoveryValueText = null!;
    StaminaRecoveryOffer _offer = null!;

    protected override SpendCurrencyAction Price => _offer.Price;

    /// <param name="stageId">The stage that the player lacks stamina for; 0 if there is none.</param>
    public static StaminaRecoveryPopup Open(int adsWatchedToday, int stageId, StaminaRecoveryOrigin origin)
    {
        var popup = AppServices.PopupProvider.Provide<StaminaRecoveryPopup>();
        popup.Setup(StaminaRecoveryOffer.Create(CurrencyWalletStore.Instance.TotalCoin.CurrentValue, adsWatchedToday, stageId, origin));
        return popup;
    }

    public void Setup(StaminaRecoveryOffer offer)
    {
        _offer = offer;
        Setup($"x{offer.CoinCost}", LocalizedText.Get("stamina-recovery-popup-movie-button"), offer.HasEnoughCoins, offer.CanWatchAd);
        var limit = CommonConstants.GetInt("ad_reward_recovery_stamina_daily_count");
        _movieDailyCountText.Value = _skipMovieDailyCountText.Value = $"{limit}";
        var left = limit - offer.AdsWatchedToday;
        _skipMovieButtonText.Value = LocalizedText.Get("skip-movie-button")
            + (left > 0 ? LocalizedText.Format("stamina-recovery-skip-count", left) : "");
        _movieRecoveryValueText.Value = $"+{offer.StaminaByAd}";
        _coinRecoveryValueText.Value = $"+{offer.StaminaByCoins}";
    }

    protected override void OnPaid() => EventBus.Instance.Publish(new AddStaminaAction(_offer.StaminaByCoins));

    protected override void OnWatched()
    {
        StaminaStore.AddStaminaForAd(_offer.StaminaByAd);
        Hide();
    }
}
