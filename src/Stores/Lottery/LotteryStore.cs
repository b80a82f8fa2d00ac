using Shared.Utility;

namespace Ostra.Stores;

/// <summary>What other screens may know of the raffle: whether tickets are given out just now, or the winners shown.</summary>
public sealed class LotteryStore : LazySingleton<LotteryStore>
{
    public LotteryModel Model { get; } = new();
    public bool IsDistributionLotteryTerm { get; private set; }
    public bool IsPresentationLotteryTerm { get; private set; }
    public static bool IsUnderMaintenance => CommonConstants.GetInt("lottery_enable_function") == 0;

    public void Initialize(DateTime now)
    {
        Model.Reload(now);
        UpdateTerms(now);
    }

    public void UpdateTerms(DateTime now)
    {
        var on = Model.CurrentPrizeList?.LotteryEvent;
        IsDistributionLotteryTerm = on is not null && on.DistributionStartAt <= now && now <= on.DistributionEndAt;
        IsPresentationLotteryTerm = on is not null && on.PresentationStartAt <= now && now <= on.PresentationEndAt;
    }
}
