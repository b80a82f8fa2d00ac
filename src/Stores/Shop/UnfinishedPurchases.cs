namespace Ostra.Stores;

/// <summary>
/// Completes purchases whose answer got lost, whenever the player comes to the map. If they were paid, the player
/// gets the goods; otherwise nothing happens. Until then, buying the same again delivers it without another payment.
/// </summary>
public static class UnfinishedPurchases
{
    public static async Task FinishAsync()
    {
        foreach (var payment in PendingPaymentAPI.GetAll().Where(payment => payment.GachaId == 0).ToList())
        {
            Task? purchase = null;
            try
            {
                purchase = ShopPackStore.RecallAsync(payment) ?? EventPassStore.RecallAsync(payment) ?? RecallGemOfferAsync(payment);
                if ((purchase ?? SocialActions.RecallAsync(payment)) is { } finishing) await finishing;
            }
            catch (BackendErrorException refused) when (refused.IsRefused)
            {
                // The payment was never booked.
            }
            catch (GiftBoxFallbackException)
            {
                // The purchase is complete, but some of the goods are still in the gift box.
            }
            catch (Exception failure) when (failure is not (BackendErrorException or OperationCanceledException))
            {
                // The payment stays open for the next time. Continue with the others.
                Log.Exception(failure);
            }
            if (purchase is not null && PendingPaymentAPI.IsSettled(payment)) ShopStore.Instance.NoteRestored();
        }
        await ShopStore.Instance.FinishPurchasesAsync();
    }

    /// <summary>Completes a purchase of something that popups sell for gems and that takes effect at once, such as stamina.</summary>
    /// <returns>Null if the payment was for something else, or if the player can't use the goods now.</returns>
    static Task? RecallGemOfferAsync(PlayerPaymentRecord payment)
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
        Task Give(SpendCurrencyAction price, Action give) =>
            PurchaseTransaction.BuyAsync(PurchaseTransaction.Recall(payment, price), give, []);
    }
}
