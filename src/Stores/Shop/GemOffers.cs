namespace Ostra.Stores;

/// <summary>Things that popups sell for gems, and that take effect at once.</summary>
static class GemOffers
{
    /// <summary>Completes a purchase whose answer got lost, if the payment was booked.</summary>
    /// <returns>Null if the payment was for something else, or if the player can't use the goods now.</returns>
    public static Task? RecallAsync(PlayerPaymentRecord payment)
    {
        var stamina = StaminaRecoveryOffer.Create(0, 0, 0, StaminaRecoveryOrigin.Header);
        var speed = SpeedRecoveryOffer.Create(0, 0, StaminaRecoveryOrigin.IdleTop);
        var skip = StageSkipOffer.Create(0);
        if (IsFor(stamina.Price))
            return Give(stamina.Price,
                () => StaminaStore.Instance.AddStamina(stamina.StaminaByCoins, TimeUtility.NowSeconds));
        var training = Enum.GetValues<TrainingStageKind>().FirstOrDefault(type => IsFor(ChallengeRecoveryDTO.PriceOf(type)));
        if (training != TrainingStageKind.None)
        {
            if (!TrainingStageStore.Instance.CanRecover(training)) return null;
            return Give(ChallengeRecoveryDTO.PriceOf(training),
                () => TrainingStageStore.Instance.Recover(training, ChallengeRecoveryMethod.Coin));
        }
        if (!IsFor(speed.Price) && !IsFor(skip.Price)) return null;
        // Load the event again, because the one of the last visit may be over.
        var ride = IdleEventModel.Instance;
        ride.Initialize();
        if (!ride.IsOpen) return null;
        if (IsFor(speed.Price)) return Give(speed.Price, ride.FillSpeedUpStock);
        return ride.CanSkipStage ? Give(skip.Price, ride.SkipStage) : null;

        bool IsFor(SpendCurrencyAction price) => PendingPaymentAPI.IsFor(payment, price);
        Task Give(SpendCurrencyAction price, Action give) => PurchaseTransaction.BuyAsync(PurchaseTransaction.Recall(payment, price), give, []);
    }
}
