namespace Ostra.Stores;

/// <summary>When the couriers in the hideout have a present for the player, and which.</summary>
public static class CharacterPresentRules
{
    /// <summary>It is time for one, and somebody is there to give it, in whatever clothes.</summary>
    public static bool CanPublish()
    {
        var (player, here) = (DataContainers.Instance.PlayerData, HideoutLocateApi.GetCurrentLocateId());
        return ComesAt <= TimeUtility.NowSeconds && (player.GetPlayerHideoutLayoutedCharacterInLocationList(here) is { Count: > 0 }
            || player.GetPlayerHideoutLayoutedAnotherCostumeInLocationList(here) is { Count: > 0 });
    }

    /// <summary>A time that is further away than any that is drawn was noted while the clock was wrong.</summary>
    static long ComesAt
    {
        get
        {
            var (now, next, longest) = (TimeUtility.NowSeconds, TimeUtility.ToSeconds(HideoutPresentAPI.GetNextPublishTime().NextPublishAt),
                HideoutPresentAPI.GetPublishIntervals()?.Select(interval => interval.Interval).DefaultIfEmpty(TimeSpan.MaxValue).Max()
                    ?? TimeSpan.MaxValue);
            return next > now && next - now <= longest.TotalSeconds ? next : GivenTimeAPI.Begin(GivenTimeAPI.CouriersPresents, next, now);
        }
    }

    /// <summary>Belongs into the step that gives the present.</summary>
    public static void PlanNext(TimeSpan interval)
    {
        GivenTimeAPI.Note(GivenTimeAPI.CouriersPresents, ComesAt + (long)interval.TotalSeconds);
        HideoutPresentAPI.SetNextPublishTime(new(TimeUtility.Now + interval));
    }

    public static ValidatedWeightedItemEntry? DrawPresentReward(CharacterPresentPublishEntity publish) =>
        WeightedPick.PickOne(HideoutPresentAPI.GetItemPool(publish.ItemPoolSetId), entry => entry.Weight);
}
