namespace Ostra.Stores;

/// <summary>What popups sell for gems and give at once.</summary>
static class GemOffers
{
    /// <summary>Gives what was paid without an answer, if it was booked.</summary>
    /// <returns>Nothing for a payment that wasn't made for one of these, and while nobody can use it.</returns>
    public static Task? RecallAsync(PlayerPaymentRecord payment)
    {
        var (stamina, speed, skip) = (StaminaRecoveryOffer.Create(0, 0, 0, StaminaRecoveryOrigin.Header),
            SpeedRecoveryOffer.Create(0, 0, StaminaRecoveryOrigin.IdleTop), StageSkipOffer.Create(0));
        if (IsFor(stamina.Price))
            return Give(stamina.Price,
                () => StaminaStore.Instance.AddStamina(stamina.StaminaByCoins, TimeUtility.NowSeconds));
        if (Enum.GetValues<TrainingStageKind>().FirstOrDefault(type => IsFor(ChallengeRecoveryDTO.PriceOf(type))) is not TrainingStageKind.None and var type)
            return TrainingStageStore.Instance.CanRecover(type)
                ? Give(ChallengeRecoveryDTO.PriceOf(type), () => TrainingStageStore.Instance.Recover(type, ChallengeRecoveryMethod.Coin)) : null;
        if (!IsFor(speed.Price) && !IsFor(skip.Price)) return null;
        // The ride of the last visit may be over.
        var ride = IdleEventModel.Instance;
        ride.Initialize();
        if (!ride.IsOpen) return null;
        if (IsFor(speed.Price)) return Give(speed.Price, ride.FillSpeedUpStock);
        return ride.CanSkipStage ? Give(skip.Price, ride.SkipStage) : null;

        bool IsFor(SpendCurrencyAction price) => payment.Purpose == PaymentAPI.PurposeOf(price);
        Task Give(SpendCurrencyAction price, Action give) => PaidGoods.BuyAsync(PaidGoods.Recall(payment, price), give, []);
    }
}
