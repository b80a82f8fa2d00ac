using Kestrune;

namespace Ostra.Stores;

/// <summary>Gifts that can be received now for likes of other players.</summary>
public sealed record LikeRewardState(int ReceivableCount, ReceivedLikeStatus Status);

public static class LikeRewardChecker
{
    /// <summary>Computes how many gifts today's likes have earned. Each gift takes a certain number of likes, and there is a limit per day.</summary>
    public static LikeRewardState Compute(ReceivedLikeStatus status)
    {
        var left = status.ReceiveLimitToday - status.ReceivedCountToday;
        var needed = status.LikeCountOfTodayNeededForGift;
        var earned = left < 1 || needed == 0 ? 0 : (status.LikeCountToday - status.ReceivedCountToday * needed) / needed;
        return new(Math.Min(earned, left), status);
    }

    public static async Task<bool> HasReceivableGift(CancellationToken cancellation = default) =>
        Compute((await GameApi.Instance.GetReceivedLikeInformation(cancellation)).Status).ReceivableCount > 0;
}
