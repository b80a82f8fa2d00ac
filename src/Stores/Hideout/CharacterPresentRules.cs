namespace Ostra.Stores;

/// <summary>Decides when the couriers in the hideout have a present for the player, and which one.</summary>
public static class CharacterPresentRules
{
    /// <summary>Whether a present is due and there is a courier in the room to give it.</summary>
    public static bool CanPublish()
    {
        if (NextPresentAt > TimeUtility.NowSeconds) return false;
        var player = DataContainers.Instance.PlayerData;
        var here = HideoutLocateApi.GetCurrentLocateId();
        return player.GetPlayerHideoutLayoutedCharacterInLocationList(here) is { Count: > 0 }
            || player.GetPlayerHideoutLayoutedAnotherCostumeInLocationList(here) is { Count: > 0 };
    }

    /// <summary>
    /// When the next present is due. A stored time further ahead than the longest interval was saved while the clock was wrong, and is ignored.
    /// </summary>
    static long NextPresentAt
    {
        get
        {
            var now = TimeUtility.NowSeconds;
            var next = TimeUtility.ToSeconds(HideoutPresentAPI.GetNextPublishTime().NextPublishAt);
            var intervals = HideoutPresentAPI.GetPublishIntervals()?.Select(interval => interval.Interval) ?? [];
            var longest = intervals.DefaultIfEmpty(TimeSpan.MaxValue).Max();
            var isPlanned = next > now && next - now <= longest.TotalSeconds;
            return isPlanned ? next : GivenTimeAPI.Begin(GivenTimeAPI.CouriersPresents, next, now);
        }
    }

    /// <summary>Sets the time of the next present. Call it in the transaction that gives the present.</summary>
    public static void PlanNext(TimeSpan interval)
    {
        GivenTimeAPI.MarkGiven(GivenTimeAPI.CouriersPresents, NextPresentAt + (long)interval.TotalSeconds);
        HideoutPresentAPI.SetNextPublishTime(new(TimeUtility.Now + interval));
    }

    public static ValidatedWeightedItemEntry? DrawPresentReward(CharacterPresentPublishEntity publish) =>
        WeightedPick.PickOne(HideoutPresentAPI.GetItemPool(publish.ItemPoolSetId), entry => entry.Weight);
}
