namespace Ostra;

/// <summary>Where an offer was opened.</summary>
public enum StaminaRecoveryOrigin
{
    Header = 0, StageDetail = 1, TrainingStageDetail = 2, MarathonStageDetail = 3, Friend = 4, Hideout = 5,
    SpecialStageDetail = 6, IdleTop = 7, IdleStageDetail = 8, SkipConfirm = 9,
}

/// <param name="Count">Not a count, but the id of the event for which the offer was opened, or 0. The offer itself doesn't use it.</param>
public sealed record SpeedRecoveryOffer(int CoinCost, int CoinValidationId, int AdsWatchedToday, int AdsRemaining, int Count,
    SpendRoute Purpose, StaminaRecoveryOrigin Origin)
{
    public bool CanWatchAd => AdsRemaining > 0;
    public SpendCurrencyAction Price => new([new(ItemType.AllCoin, CoinCost)], CoinValidationId, new(Purpose));

    public static SpeedRecoveryOffer Create(int adsWatchedToday, int count, StaminaRecoveryOrigin origin) => new(
        IdleEventConstants.GetInt("recovery_speed_coin_cost"), IdleEventConstants.GetInt("recovery_speed_coin_validation_id"),
        adsWatchedToday, Math.Max(0, IdleEventConstants.GetInt("ad_reward_recovery_speed_daily_max_count") - adsWatchedToday), count,
        SpendRoute.RecoverySpeed, origin);
}

/// <param name="Count">Not a count, but the id of the event for which the offer was opened, or 0. The offer itself doesn't use it.</param>
public sealed record StageSkipOffer(int CoinCost, int CoinValidationId, int Count, SpendRoute Purpose, StaminaRecoveryOrigin Origin)
{
    public SpendCurrencyAction Price => new([new(ItemType.AllCoin, CoinCost)], CoinValidationId, new(Purpose));

    public static StageSkipOffer Create(int count) => new(
        IdleEventConstants.GetInt("stage_skip_coin_cost"), IdleEventConstants.GetInt("stage_skip_coin_validation_id"), count,
        SpendRoute.StageSkip, StaminaRecoveryOrigin.IdleTop);
}

/// <param name="Count">Not a count, but the id of the stage for which the offer was opened, or 0. The offer itself doesn't use it.</param>
public sealed record StaminaRecoveryOffer(bool CanWatchAd, bool HasEnoughCoins, int CoinCost, int CoinValidationId, int StaminaByCoins,
    int StaminaByAd, int AdsWatchedToday, int Count, SpendRoute Purpose, StaminaRecoveryOrigin Origin, TrainingStageKind TrainingStageKind)
{
    public SpendCurrencyAction Price => new([new(ItemType.AllCoin, CoinCost)], CoinValidationId, new(Purpose));

    public static StaminaRecoveryOffer Create(int coins, int adsWatchedToday, int count, StaminaRecoveryOrigin origin,
        TrainingStageKind trainingStage = TrainingStageKind.None)
    {
        var cost = CommonConstants.GetInt("recovery_stamina_coin_cost");
        return new(adsWatchedToday < CommonConstants.GetInt("ad_reward_recovery_stamina_daily_count"), coins >= cost, cost,
            CommonConstants.GetInt("recovery_stamina_coin_validation_id"), CommonConstants.GetInt("coin_recovery_stamina_value"),
            CommonConstants.GetInt("ad_reward_recovery_stamina_value"), adsWatchedToday, count, SpendRoute.RecoveryStamina, origin,
            trainingStage);
    }
}
