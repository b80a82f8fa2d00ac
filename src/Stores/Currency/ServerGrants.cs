namespace Ostra.Stores;

/// <summary>
/// Has the backend grant free coins and gacha tickets. A grant is first reported and then received, each under the same id,
/// and either step may have been booked without our knowing. So what is known already is passed over, and a reward is
/// neither lost nor granted twice, wherever an earlier try broke off.
/// </summary>
public static class ServerGrants
{
    /// <exception cref="DuplicateFreeCoinException">The player already has all of it, and it is given only once.</exception>
    public static async Task GrantAsync(IReadOnlyList<RewardEntry> rewards, CancellationToken cancellation)
    {
        // Two of one occasion would get the same number.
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
        await PassKnownAsync(requests, left => GameApi.Instance.TrackGetFreeCurrency(left, cancellation));
        var twice = await PassKnownAsync(requests,
            left => GameApi.Instance.ReceiveFreeCurrency([.. left.Select(request => request.RequestId)], cancellation));
        foreach (var reward in rewards) RequestCounter.CountRequest(Key(reward));
        if (twice is null) return;
        await RefreshBalanceAsync(cancellation);
        // A numbered one was received by the try before, whose answer never came.
        if (!rewards.All(reward => RequestCounter.NeedsRequestCount(Key(reward).Source))) throw twice;
    }

    /// <summary>The player has the reward, whether or not the new balance can be read just now.</summary>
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

    /// <returns>Something only when the backend knew them all.</returns>
    static async Task<DuplicateFreeCoinException?> PassKnownAsync(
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
        var validateId = reward.ValidateId != 0 ? reward.ValidateId
            : type == ItemType.FreeCoin ? OutgameRewardValueMasterAPI.GetRewardIdByValue(amount) : GachaRewardValueMasterAPI.GetRewardIdByValue(amount);
        return (RequestCounter.BuildRequestKey(Key(reward)), amount, validateId, NumberText.OrZero(option), reward.RouteKey.RouteText);
    }

    static RewardKey Key(RewardEntry reward) =>
        reward.RewardKey ?? throw new InvalidOperationException($"{reward.Item} has no key for the backend");
}
