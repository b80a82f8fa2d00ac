namespace SharedOutGame.Lottery;

/// <summary>Chooses the numbers of new tickets at random from those that the player doesn't have yet.</summary>
public static class LotteryPublisher
{
    /// <summary>Returns as many numbers as requested, or as the player's limit still allows.</summary>
    /// <param name="held">The player's tickets of the event.</param>
    public static IReadOnlyList<(LotterySet Set, LotteryNumber Number)> Publish(LotteryEvent publishEvent, int publishRequestCount,
        IReadOnlyCollection<Lottery> held, PublishLimitConfig config)
    {
        var limit = config.PublishLimit.LimitValue;
        var count = Math.Min(publishRequestCount, limit - held.Count);
        if (count < publishRequestCount)
            Log.Info("publish count is over publish limit. fix publish count. "
                + $"publishCount:{publishRequestCount} -> {count}, publishLimit:{limit}");
        if (count < 1)
        {
            Log.Info($"publish count is 0. publishCount:{publishRequestCount}, publishedCount:{count}");
            return [];
        }
        var taken = held.Select(ticket => ticket.EncodedNumber).ToHashSet();
        var sets = publishEvent.MaximumLimit.MaxSetValue;
        var numbers = publishEvent.MaximumLimit.MaxNumberValue;
        if (sets * numbers - taken.Count < count)
            throw new LotteryDataMismatchException("publish count is over lottery cache count. "
                + "Check whether publish limit count exceeds the multiplication of maxSet and maxNumber in event."
                + "Check whether publish limit count exceeds LotteryPublishLimitMax in event."
                + $"lotteryEventId : {publishEvent.LotteryEventId},publishLimitConfigId:{config.PublishLimitConfigId}");

        var drawn = new List<(LotterySet Set, LotteryNumber Number)>(count);
        // There are up to ten million numbers, of which a player has a few hundred, so a random one is hardly ever taken.
        while (drawn.Count < count)
        {
            if (taken.Count < sets * numbers / 2)
            {
                Take(Lottery.Encode(Random.Shared.Next(sets) + 1, Random.Shared.Next(numbers) + 1));
                continue;
            }
            var all = from set in Enumerable.Range(1, sets)
                      from number in Enumerable.Range(1, numbers)
                      select Lottery.Encode(set, number);
            var free = all.Where(number => !taken.Contains(number)).ToArray();
            Take(free[Random.Shared.Next(free.Length)]);
        }
        Log.Info($"publish lottery. ids:{string.Join('/', drawn.Select(ticket => $"{ticket.Set.Value}_{ticket.Number.Value}"))}");
        return drawn;

        void Take(int encoded)
        {
            if (taken.Add(encoded)) drawn.Add(Lottery.Decode(encoded));
        }
    }
}
