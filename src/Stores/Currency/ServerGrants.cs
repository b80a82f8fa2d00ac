namespace Ostra.Stores;

/// <summary>
/// Makes the backend grant free gems and gacha tickets. Each grant is first reported and then received, under
/// the same id. Either step may have succeeded without an answer reaching the game, so requests that the backend
/// already knows are skipped. A reward is neither lost nor granted twice, wherever an earlier attempt failed.
/// </summary>
public static class ServerGrants
{
    /// <exception cref="DuplicateFreeCoinException">The player already has all of it, and it is given only once.</exception>
    public static async Task GrantAsync(IReadOnlyList<RewardEntry> rewards, CancellationToken cancellation)
    {
        // Numbered and dated rewards are requested one by one: together, two from the same source would get the same number.
        if (!rewards.Any(reward => RequestCounter.NeedsRequestCount(Key(reward).Source)
            || RequestCounter.NeedsRequestDate(Key(reward).Source)))
        {
            await GrantTogetherAsync(rewards, cancellation);
            return;
        }
        foreach (var reward in rewards) await GrantTogetherAsync([reward], cancellation);
    }

    static async Task GrantTogetherAsync(IReadOnlyList<RewardEntry> rewards, CancellationToken cancellation)
    {
        var requests = rewards.Select(ToRequest).ToList();
        await SkipKnownAsync(requests, left => GameApi.Instance.TrackGetFreeCurrency(left, cancellation));
        var twice = await SkipKnownAsync(requests,
            left => GameApi.Instance.ReceiveFreeCurrency([.. left.Select(request => request.RequestId)], cancellation));
        foreach (var reward in rewards) RequestCounter.CountRequest(Key(reward));
        if (twice is null) return;
        await RefreshBalanceAsync(cancellation);
        // Numbered rewards were received by an earlier attempt whose answer was lost. Other rewards are
        // given only once, or once a day, so tell the caller that the player already has them.
        if (!rewards.All(reward => RequestCounter.NeedsRequestCount(Key(reward).Source))) throw twice;
    }

    /// <summary>Updates the balance. Backend errors are only logged, because the player has the reward anyway.</summary>
    static async Task RefreshBalanceAsync(CancellationToken cancellation)
    {
        try
        {
            await GameApi.Instance.FetchUserInformation(cancellation);
        }
        catch (GameException unread)
        {
            Log.Warning($"balance not read: {unread.Message}");
        }
    }

    /// <returns>The backend's error if it already knew all requests, otherwise null.</returns>
    static async Task<DuplicateFreeCoinException?> SkipKnownAsync(
        List<(string RequestId, int Amount, int ValidateId, int OptionId, string RouteId)> requests,
        Func<List<(string RequestId, int Amount, int ValidateId, int OptionId, string RouteId)>, Task> send)
    {
        try
        {
            await send(requests);
            return null;
        }
        catch (DuplicateFreeCoinException twice)
        {
            var known = twice.DuplicateFreeGems.Select(gem => gem.Id).ToHashSet();
            var left = requests.FindAll(request => !known.Contains(request.RequestId));
            if (left.Count == requests.Count) throw;
            if (left.Count == 0) return twice;
            await send(left);
            return null;
        }
    }

    static (string RequestId, int Amount, int ValidateId, int OptionId, string RouteId) ToRequest(RewardEntry reward)
    {
        var (type, amount, option) = reward.Item;
        var validateId = reward.ValidateId;
        if (validateId == 0)
            validateId = type == ItemType.FreeCoin ? OutgameRewardValueMasterAPI.GetRewardIdByValue(amount)
                : GachaRewardValueMasterAPI.GetRewardIdByValue(amount);
        return (RequestCounter.BuildRequestKey(Key(reward)), amount, validateId, NumberText.OrZero(option), reward.RouteKey.RouteText);
    }

    static RewardKey Key(RewardEntry reward) =>
        reward.RewardKey ?? throw new InvalidOperationException($"{reward.Item} has no key for the backend");
}
