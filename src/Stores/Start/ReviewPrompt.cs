namespace Ostra;

/// <summary>When the player may be asked what they think of the game.</summary>
public static class ReviewPrompt
{
    public static void SetCanReview(bool value) => StatusAPI.SetEnableReview(value);
    public static void ClearCanReview() => SetCanReview(false);
    public static bool IsEnabled() => CommonConstants.GetInt("can_review_Android") != 0;
    public static bool IsEnabledAfterUpdate() => CommonConstants.GetInt("after_update_can_review_Android") != 0;

    public static void OnAppUpdated()
    {
        if (IsEnabledAfterUpdate()) SetCanReview(true);
    }

    public static bool ShouldAsk() =>
        IsEnabled() && StatusAPI.GetEnableReview() && StageAPI.IsStageCleared(CommonConstants.GetInt("review_enable_stage_id"));
}
