using Ostra.OutGame.Header;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Event.Idle;

/// <summary>Offers to refill all speed-ups, for gems or for watching an ad. Another button leads to fuel, which refills a few.</summary>
public sealed class SpeedRecoveryPopup : RecoveryPopup
{
    CommonTextButton _gasolineButton = null!;
    Text _movieDailyCountText = null!, _skipMovieDailyCountText = null!;
    readonly Subject<Unit> _onShowGasolinePopup = new();
    SpeedRecoveryOffer _offer = null!;

    public Observable<Unit> OnShowGasolinePopup => _onShowGasolinePopup;

    protected override SpendCurrencyAction Price => _offer.Price;
    protected override bool IsOver => IdleEventModel.Instance.EndIfOver();

    public void Setup(SpeedRecoveryOffer offer)
    {
        _offer = offer;
        _movieDailyCountText.Value = _skipMovieDailyCountText.Value =
            IdleEventTexts.Format("ad_reward_recovery_speed_daily_remain_count", offer.AdsRemaining);
        Bind(_gasolineButton, "", "", () => _onShowGasolinePopup.OnNext(Unit.Default));
        Setup($"x{offer.CoinCost}", IdleEventTexts.GetText("movie_speed_recovery_button_label"), canPay: true, offer.CanWatchAd);
        _skipMovieButton.Setup(IdleEventTexts.GetText("skip_movie_speed_recovery_button_label"), SoundCatalogue.Se.Collect);
    }

    protected override Task<bool> ShowAdAsync() => RideAd.TryShowAsync(Node.Life);
    protected override void OnPaid() => IdleEventModel.Instance.FillSpeedUpStock();

    protected override void OnWatched()
    {
        EventBus.Instance.Publish(new IdleSpeedRecoveryAdCountAction());
        Hide();
    }

    public override void Hide()
    {
        EventBus.Instance.Publish(new IdleSpeedRecoveryPopupClosedAction());
        base.Hide();
    }
}

/// <summary>Offers to skip to the next stop, for gems.</summary>
public sealed class StageSkipPopup : GemOfferPopup
{
    Text _titleText = null!, _descriptionText = null!;
    StageSkipOffer _offer = null!;

    protected override SpendCurrencyAction Price => _offer.Price;
    protected override bool IsOver => IdleEventModel.Instance.EndIfOver() || IdleEventModel.Instance.ReachesStopAnyway;

    public void Setup(StageSkipOffer offer)
    {
        _offer = offer;
        _titleText.Value = IdleEventTexts.GetText("stage_skip_popup_title");
        _descriptionText.Value = IdleEventTexts.GetText("stage_skip_popup_description");
        Setup($"x{offer.CoinCost}");
    }

    protected override void OnPaid() => IdleEventModel.Instance.SkipStage();
}
