using System.Globalization;
using Ostra.Stores;

namespace Ostra.OutGame.Event.Idle;

// What helps the ride along: company, speed-ups, fuel, and a way to skip some of the road.
partial class IdleEventTopUIView
{
    void SetupOffers()
    {
        _boostTimeButtonBalloonText.Value =
            LocalizedText.Format("idle-event-top-ui-view-set-boost-time-button-boost-time-button-balloon-text",
            IdleEventConstants.GetInt("boost_time_add_reward_daily_max_count"));
        Ride.CanWatchForBoost.Subscribe(can =>
        {
            _boostTimeButton.SetInteractable(can);
            _boostTimeButtonBalloon.Active = can;
        }).AddTo(this);
        _boostTimeButton.WhenTapped(OfferBoost);
        GasolineStore.Instance.Gasoline.Subscribe(cans => _gasolineButtonNoti.Active = cans > 0).AddTo(this);
        _gasolineButton.WhenTapped(OfferFuel);
        Ride.SpeedRecoveryPopupRequested.Subscribe(OfferSpeedUps).AddTo(this);
        _stageSkipButton.WhenTapped(OfferSkip);
        Ride.StageReached.Subscribe(_ => ShowSkipButton()).AddTo(this);
        ShowSkipButton();
    }

    /// <summary>Shows the button from the second lap on, except while the bike stops for something.</summary>
    void ShowSkipButton()
    {
        var lap = Ride.CourseType == IdleContentKind.Normal ? Ride.PlayerIdle!.MileageNormalLap : Ride.PlayerIdle!.MileageLimitedLap;
        var stopsForStage = State is IdleCharacterState.StartStopBikeForStageEvent or IdleCharacterState.StopBikeForStageEvent
            or IdleCharacterState.EndStopBikeForStageEvent;
        var stopsForWash = State is IdleCharacterState.StartStopBikeWash or IdleCharacterState.StopBikeWash
            or IdleCharacterState.CompleteBikeWash;
        _stageSkipButton.Node.Active = lap > 1 && Ride.CanSkipStage && !stopsForStage && !stopsForWash;
    }

    /// <summary>Pauses the ride while the player decides: nobody should pay to skip a distance that the bike has covered meanwhile.</summary>
    static void OfferSkip()
    {
        if (Ride.EndIfOver() || !Ride.CanSkipStage) return;
        Publish(new IdleDrivePauseAction());
        var popup = AppServices.PopupProvider.Provide<StageSkipPopup>();
        popup.OnClose.Subscribe(_ => Publish(new IdleDriveResumeAction())).AddTo(popup);
        popup.Setup(StageSkipOffer.Create(Ride.EventId));
    }

    static void OfferBoost()
    {
        if (Ride.EndIfOver()) return;
        var popup = AppServices.PopupProvider.Provide<BoostTimePopup>();
        popup.OnSuccessShowAd.Subscribe(_ => Publish(new IdleBoostTimeAdRewardAction())).AddTo(popup);
        popup.Setup(Ride.BoostAdsLeftToday, IdleEventConstants.GetInt("boost_time_add_reward_daily_max_count"));
    }

    static void OfferSpeedUps(SpeedRecoveryOffer offer)
    {
        if (Ride.EndIfOver()) return;
        var popup = AppServices.PopupProvider.Provide<SpeedRecoveryPopup>();
        popup.OnShowGasolinePopup.Subscribe(_ => OfferFuel()).AddTo(popup);
        popup.Setup(offer);
    }

    static void OfferFuel()
    {
        if (Ride.EndIfOver()) return;
        var cans = GasolineStore.Instance.Gasoline.CurrentValue;
        if (cans < 1)
        {
            Notices.TellWithClose(IdleEventTexts.GetText("do_not_have_gasoline"), IdleEventTexts.GetText("not_gasoline_popup_description"));
            return;
        }
        var popup = AppServices.PopupProvider.Provide<UseItemConfirmPopup>();
        popup.Setup(new(PopupTexts.Confirm, new(ItemType.Gasoline, cans, Ride.EventId.ToString(CultureInfo.InvariantCulture)), cans,
            Ride.SpeedUpStock.CurrentValue, IdleEventConstants.GetInt("gasoline_recovery_value")));
        popup.YesButtonInput.OnClickOnce.Subscribe(_ => Publish(new IdleSpeedItemRecoverAction(popup.UseCount))).AddTo(popup);
    }
}
